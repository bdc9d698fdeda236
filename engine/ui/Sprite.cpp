/*
 * Finds the picture behind a path and hands out its pixels. LoadAsset tries shapes, files, names
 * from SpriteNames and the added sources, in that order, and mostly notes only size and origin.
 * The pixels come later through GetPixels: read from the file, copied from memory, or unpacked
 * from what a delayed sprite made. Such a sprite is made by IsReady, which shares one allowance of
 * pixels a frame among all of them.
 */
#include "engine/ui/Sprite.h"
#include "engine/ui/Shape.h"
#include "engine/ui/SpriteNames.h"
#include <charconv>
#include <zlib.h>
#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#include <stb/stb_image.h>
#pragma clang diagnostic pop

namespace {

std::vector<Sprite::Source>& Sources()
{
    // Made at the first call, so a source can be added while other files' globals are still being
    // set up.
    static std::vector<Sprite::Source> sources;
    return sources;
}

std::vector<uint8_t> Pack(const std::vector<uint8_t>& pixels)
{
    uLongf size = compressBound(pixels.size());
    std::vector<uint8_t> packed(size);
    compress2(packed.data(), &size, pixels.data(), pixels.size(), Z_BEST_SPEED);
    // The buffer has room for the worst case; only the part that was filled is kept.
    return { packed.begin(), packed.begin() + long(size) };
}

// The size that a drawing's first tag gives.
Vector2 SizeOfSvg(const std::string& text)
{
    Vector2 size(100);
    std::string_view tag = std::string_view(text).substr(0, text.find('>'));
    for (int axis = 0; axis < 2; ++axis) {
        // The space in front keeps "stroke-width" from matching. A value of "24px" gives 24, and a
        // missing one leaves 100.
        size_t at = tag.find(axis == 0 ? " width=\"" : " height=\"");
        if (at != tag.npos) {
            at = tag.find('"', at) + 1;
            std::from_chars(tag.data() + at, tag.data() + tag.size(), size[axis]);
        }
    }
    return size;
}

}

std::unique_ptr<Sprite> Sprite::LoadAsset(const std::string& path)
{
    std::unique_ptr<Sprite> sprite(new Sprite);
    constexpr std::string_view shapes = "Shapes/";
    if (path.starts_with(shapes)) {
        size_t dot = path.find('.');
        // "Shapes/Button.green" loads "Widgets/Shapes/Button" with the palette "green"; without a
        // dot the whole path is the name and the palette is empty.
        sprite->m_Shape = Assets::Load<Shape>("Widgets/" + path.substr(0, dot));
        if (!sprite->m_Shape)
            return nullptr;
        sprite->m_Palette = dot == path.npos ? "" : path.substr(dot + 1);
        sprite->m_Size = sprite->m_Shape->m_Size;
        return sprite;
    }
    auto file = Assets::FindFile(path, { ".svg", ".png" });
    if (file.extension() == ".svg") {
        sprite->m_File = Assets::FindFile(path, { ".png" }); // the build made it
        // The size comes from the drawing and the pixels from the PNG, so the PNG may have more
        // pixels than the sprite has units.
        sprite->m_Size = SizeOfSvg(Assets::ReadFile(file));
        return sprite;
    }
    if (!file.empty()) {
        sprite->m_File = file;
        int width = 0, height = 0, channels = 0;
        // Reads the size without decoding the picture.
        stbi_info(file.c_str(), &width, &height, &channels);
        sprite->m_Size = { width, height };
        return sprite;
    }
    if (auto names = Assets::Load<SpriteNames>("Icons/Names"))
        if (std::string icon = names->Find(path); !icon.empty() && icon != path)
            return LoadAsset(icon);
    // The first source that returns a picture wins, in the order in which they were added.
    for (Source source : Sources())
        if (auto made = source(path))
            return made;
    return nullptr;
}

void Sprite::AddSource(Source source)
{
    Sources().push_back(source);
}

std::unique_ptr<Sprite> Sprite::FromPixels(int width, int height, std::vector<uint8_t> pixels)
{
    std::unique_ptr<Sprite> sprite(new Sprite);
    sprite->m_Size = { width, height };
    sprite->m_Pixels = { width, height, std::move(pixels) };
    return sprite;
}

std::unique_ptr<Sprite> Sprite::Later(int width, int height, std::function<std::vector<uint8_t>()> make)
{
    auto sprite = FromPixels(width, height, {});
    sprite->m_Make = std::move(make);
    return sprite;
}

bool Sprite::IsReady() const
{
    constexpr int MostPixels = 240'000; // in a frame: without a graphics card they take half of its time
    static int s_Frame = -1, s_Made = 0; // pixels in it
    if (!m_Make)
        return true;
    if (std::exchange(s_Frame, Time::Frame()) != Time::Frame())
        s_Made = 0;
    int pixels = m_Pixels.width * m_Pixels.height;
    // The first call only marks the sprite as awaited. Later ones wait while the frame's allowance
    // is used up: of pictures with 200 by 200 pixels six fit, the seventh waits. The first in a
    // frame is made whatever its size, or one above the allowance would never appear.
    if (!std::exchange(m_IsAwaited, true) || (s_Made > 0 && s_Made + pixels > MostPixels))
        return false;
    s_Made += pixels;
    // Emptying m_Make marks the sprite as ready and frees what the function held.
    m_Packed = Pack(std::exchange(m_Make, nullptr)());
    return true;
}

std::unique_ptr<Sprite> Sprite::FromFile(std::string_view bytes)
{
    int width = 0, height = 0, channels = 0;
    constexpr int LongestSide = 4096; // a small file can hold a picture that no memory has room for
    auto* data = reinterpret_cast<const uint8_t*>(bytes.data());
    // Checks the size before anything is decoded: at the limit, 4096 by 4096 pixels of four bytes
    // already take 64 MiB.
    if (!stbi_info_from_memory(data, int(bytes.size()), &width, &height, &channels)
        || std::max(width, height) > LongestSide)
        return nullptr;
    // The 4 asks for RGBA whatever the file has, which the size of the copy below relies on.
    uint8_t* decoded = stbi_load_from_memory(data, int(bytes.size()), &width, &height, &channels, 4);
    if (!decoded)
        return nullptr;
    std::vector<uint8_t> pixels(decoded, decoded + size_t(width) * height * 4);
    stbi_image_free(decoded);
    return FromPixels(width, height, std::move(pixels));
}

Ref<Sprite> Sprite::Inline(int index)
{
    auto names = Assets::Load<SpriteNames>("Icons/Names");
    return names ? Assets::Load<Sprite>(names->Inline(index)) : nullptr;
}

Sprite::Pixels Sprite::GetPixels() const
{
    if (!m_File.empty()) {
        auto read = FromFile(Assets::ReadFile(m_File));
        return read ? std::move(read->m_Pixels) : Pixels();
    }
    Pixels pixels = m_Pixels;
    if (!m_Packed.empty()) {
        // The packed data doesn't hold its own length, so the function given to Later has to
        // return exactly width * height * 4 bytes.
        uLongf size = uLongf(pixels.width) * uLongf(pixels.height) * 4;
        pixels.data.resize(size);
        uncompress(pixels.data.data(), &size, m_Packed.data(), m_Packed.size());
    }
    return pixels;
}
