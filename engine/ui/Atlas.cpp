/*
 * Packs glyphs, icons and shapes into texture pages and remembers where each lies. Glyph, Icon and
 * ShapeOf build a key, look it up, and on a miss hand freshly made pixels to Add, which finds room
 * on a shelf or adds a page. When the pages would grow too large together Add clears everything,
 * so the references returned here last only until the next Clear.
 */
#include "engine/ui/Atlas.h"
#include <bit>
#include <cstring>

namespace {

constexpr int LongestSides = 16 * 1024; // of all pages together
constexpr int Gap = 1; // of nothing around each picture, so that neighbours don't shine through
constexpr int WhiteSize = 4; // a corner of each page

// The bits go into the key, so sizes that differ in the last digit are separate entries.
void AddToKey(std::vector<uint32_t>& key, float value)
{
    key.push_back(std::bit_cast<uint32_t>(value));
}

// Each pixel becomes the mean of those that it covers, so fine lines keep their weight.
std::vector<uint8_t> Resize(const Sprite::Pixels& from, int width, int height)
{
    std::vector<uint8_t> to(size_t(width) * height * 4);
    auto spread = [](int count, int length) { // for each new row the old ones and how much of them
        std::vector<std::vector<std::pair<int, float>>> parts(static_cast<size_t>(length));
        // Old pixels per new one. Shrinking 3 to 2 gives 1.5: the first new pixel takes old 0 by
        // 2/3 and old 1 by 1/3.
        double step = double(count) / length;
        for (int i = 0; i < length; ++i) {
            double low = i * step, high = (i + 1) * step;
            if (step < 1) { // enlarged: between the two nearest
                // Enlarging 2 to 4, new pixel 1 has its middle at 0.25 and takes old 0 by 0.75 and
                // old 1 by 0.25. The clamp keeps the outer pixels within the picture.
                double middle = std::clamp((low + high) / 2 - 0.5, 0.0, count - 1.0);
                int first = int(middle), second = std::min(first + 1, count - 1);
                parts[size_t(i)] = { { first, float(1 - (middle - first)) }, { second, float(middle - first) } };
                continue;
            }
            for (int j = int(low); j < std::min(int(std::ceil(high)), count); ++j)
                parts[size_t(i)].push_back(
                    { j, float((std::min(high, j + 1.0) - std::max(low, double(j))) / (high - low)) });
        }
        return parts;
    };
    auto columns = spread(from.width, width), rows = spread(from.height, height);
    // The width is resized first, into floats, so rounding happens just once, at the end.
    std::vector<Vector4> narrow(size_t(width) * from.height); // colours times opacity
    for (int y = 0; y < from.height; ++y)
        for (int x = 0; x < width; ++x) {
            Vector4 sum(0);
            for (auto [column, weight] : columns[size_t(x)]) {
                const uint8_t* pixel = &from.data[(size_t(y) * from.width + column) * 4];
                float alpha = pixel[3] * weight;
                // Weighted by opacity, so the colour of a transparent pixel doesn't bleed into its
                // neighbours.
                sum += Vector4(pixel[0], pixel[1], pixel[2], 255) * (alpha / 255);
            }
            narrow[size_t(y) * width + x] = sum;
        }
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            Vector4 sum(0);
            for (auto [row, weight] : rows[size_t(y)])
                sum += narrow[size_t(row) * width + x] * weight;
            for (int channel = 0; channel < 4; ++channel)
                to[(size_t(y) * width + x) * 4 + channel] = uint8_t(std::min(sum[channel] + 0.5f, 255.0f));
        }
    return to;
}

}

size_t Atlas::HashKey::operator()(const Key& key) const
{
    return std::hash<std::string_view>()({ reinterpret_cast<const char*>(key.data()), key.size() * sizeof(uint32_t) });
}

// Spots name pages by index, so they go together with the pages; the new m_Generation shows that
// earlier ones no longer hold.
void Atlas::Clear()
{
    m_Pages.clear();
    m_Glyphs.clear();
    m_Icons.clear();
    m_Shapes.clear();
    m_Generation = ++s_Generations;
}

// ---- Room

void Atlas::AddPage(int size)
{
    // Cleared in strips, which for a side of 1024 takes a buffer of 256 KiB instead of 4 MiB. The
    // side must be a multiple of 64, or the last strip would run over the edge.
    constexpr int Strip = 64;
    std::vector<uint8_t> nothing(size_t(size) * Strip * 4);
    Sheet page { std::make_unique<GlTexture>(size, size), size, {}, 0 };
    for (int y = 0; y < size; y += Strip)
        page.texture->Write(0, y, size, Strip, nothing.data());
    std::vector<uint8_t> white(WhiteSize * WhiteSize * 4, 255);
    page.texture->Write(0, 0, WhiteSize, WhiteSize, white.data());
    page.used = WhiteSize + Gap;
    // The room to the right of the white corner serves as a first, very low shelf.
    page.shelves.push_back({ 0, page.used, page.used });
    m_Pages.push_back(std::move(page));
}

bool Atlas::FindRoom(Sheet& page, int width, int height, int& x, int& y)
{
    Shelf* best = nullptr;
    // The lowest shelf that fits, but none much too high: for a height of 20 those from 20 to 29
    // will do.
    for (Shelf& shelf : page.shelves)
        if (shelf.height >= height && shelf.height <= height + height / 4 + 4 && shelf.used + width <= page.size
            && (!best || shelf.height < best->height))
            best = &shelf;
    if (!best) {
        // False leaves the page as it was, and Add tries the next.
        if (width > page.size || page.used + height > page.size)
            return false;
        page.shelves.push_back({ page.used, height, 0 });
        page.used += height;
        best = &page.shelves.back();
    }
    x = std::exchange(best->used, best->used + width);
    y = best->y;
    return true;
}

Atlas::Spot Atlas::Add(int width, int height, const std::vector<uint8_t>& pixels)
{
    // The smallest side that holds it with the gap and the white corner: 100 by 100 needs 106,
    // which becomes 128 unless PageSize is larger.
    int size = std::max(width, height + WhiteSize + Gap) + Gap;
    if (width <= 0 || height <= 0 || size > LargestPageSize)
        return {};
    int x = 0, y = 0, page = 0;
    while (page < int(m_Pages.size()) && !FindRoom(m_Pages[size_t(page)], width + Gap, height + Gap, x, y))
        ++page;
    if (page == int(m_Pages.size())) {
        int side = std::max(PageSize, int(std::bit_ceil(unsigned(size)))), sides = side;
        for (const Sheet& known : m_Pages)
            sides += known.size;
        if (sides > LongestSides)
            Clear(), page = 0; // the painter begins again
        AddPage(side);
        // This finds room, as the new side is at least `size`.
        FindRoom(m_Pages.back(), width + Gap, height + Gap, x, y);
    }
    m_Pages[size_t(page)].texture->Write(x, y, width, height, pixels.data());
    float length = float(m_Pages[size_t(page)].size);
    return { page, Vector2(x, y) / length, Vector2(x + width, y + height) / length };
}

// ---- What is in it

const Atlas::GlyphSpot& Atlas::Glyph(int face, unsigned glyph, const Fonts::Look& look)
{
    Key key { uint32_t(face), glyph };
    for (float value : { look.size, look.outline, look.drop, look.shift })
        AddToKey(key, value);
    auto found = m_Glyphs.find(key);
    if (found != m_Glyphs.end())
        return found->second;
    Fonts::Picture picture = Fonts::Draw(face, glyph, look);
    std::vector<uint8_t> pixels(picture.pixels.size() * 4);
    for (size_t i = 0; i < picture.pixels.size(); ++i)
        memset(&pixels[i * 4], picture.pixels[i], 4); // white, times opacity
    GlyphSpot spot { Add(picture.width, picture.height, pixels), picture.left, picture.top, picture.width,
        picture.height };
    // Stored only now, because Add may have emptied m_Glyphs through Clear.
    return m_Glyphs[key] = spot;
}

const Atlas::Spot& Atlas::Icon(const Sprite& sprite, int width, int height)
{
    Key key { sprite.Id(), uint32_t(width), uint32_t(height) };
    auto found = m_Icons.find(key);
    if (found != m_Icons.end())
        return found->second;
    Sprite::Pixels pixels = sprite.GetPixels();
    // A sprite without pixels is remembered with an empty Spot, so it isn't asked again until
    // Clear.
    Spot spot = pixels.data.empty() ? Spot() : Add(width, height, Resize(pixels, width, height));
    return m_Icons[key] = spot;
}

const Atlas::ShapeSpot& Atlas::ShapeOf(const Sprite& sprite, Vector2 size, float scale, float press)
{
    const Shape& shape = *sprite.GetShape();
    Shape::Request request { size, scale, sprite.Palette(), press };
    // Made on each call, since the key needs it; a hit spares only the drawing. `size` counts just
    // through the plan, so sizes that lead to the same key share a picture.
    Shape::Plan plan = shape.MakePlan(request);
    Key key { sprite.Id(), uint32_t(plan.width), uint32_t(plan.height), plan.layers, plan.repeats };
    key.insert(key.end(), std::begin(plan.fixed), std::end(plan.fixed)); // rounder corners may take the same room
    AddToKey(key, scale);
    AddToKey(key, press);
    auto found = m_Shapes.find(key);
    if (found != m_Shapes.end())
        return found->second;
    ShapeSpot spot { Add(plan.FullWidth(), plan.FullHeight(), shape.Draw(request, plan)), plan };
    return m_Shapes[key] = spot;
}
