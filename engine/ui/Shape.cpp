/*
 * Draws panels and buttons by distance: how far a pixel's middle lies from a layer's edge decides
 * how much of the pixel is covered. MakePlan comes first and finds a small picture that can be
 * stretched or repeated to the wanted size. Draw then fills that picture, later layers over
 * earlier ones, and needs the request that the plan was made from. Both place a layer through
 * PlacedLayer, which turns its canvas units into pixels, while ColourOf picks its colour from
 * Style, the palette and the press.
 */
#include "engine/ui/Shape.h"
#include "engine/assets/Style.h"
#include <cstring>

DATA_ASSET(Shape);

namespace {

// Where the clouds' circles stand along an edge, again and again.
struct Puff {
    float at, radius;
};
// Neighbours overlap, across the seam too: the last circle covers 160 to 212, and the first one of
// the next period begins at 190.
constexpr Puff Puffs[] = { { 0, 26 }, { 42, 40 }, { 98, 52 }, { 150, 34 }, { 186, 26 } };
// LargestPuff has to match the largest radius above, since Reach reserves room by it and a larger
// circle would be cut off.
constexpr float PuffPeriod = 216, LargestPuff = 52;
constexpr float PeriodsInPicture = 5;

// A layer in pixels, y downwards from the top of the rectangle.
struct PlacedLayer {
    // Not owned: it points to a layer of the shape, which has to outlive this.
    const ShapeLayer* layer;
    Vector2 low, high; // upper left and lower right
    float corner, grown, scale;
    // Empty for a box. DistanceToEdge goes by this, not by the kind.
    std::vector<Vector2> points;

    PlacedLayer(const ShapeLayer& l, Vector2 size, const Shape::Request& request);
    float Distance(Vector2 at) const // to its edge, negative inside
    {
        float distance = DistanceToEdge(at);
        // With a rim of 2 pixels, a point 1 inside the edge gives max(-1, 1 - 2) = -1 and is
        // drawn; one 3 inside gives max(-3, 3 - 2) = 1 and is left out.
        return layer->m_Rim > 0 ? std::max(distance, -distance - std::round(layer->m_Rim * scale)) : distance;
    }
    float DistanceToEdge(Vector2 at) const;
    float CloudDistance(Vector2 at) const;
    float Reach() const // beyond its edges
    {
        return grown + layer->m_Flare * scale
            + (layer->m_Cloud == ShapeLayer::Cloud::None ? 0 : LargestPuff * layer->m_CloudScale * scale);
    }
    // Softens the edge over one pixel: a middle right on the edge is half covered, one that lies
    // 0.5 inside is covered fully.
    float Cover(Vector2 at) const { return Math::Clamp01(0.5f - Distance(at)); }
};

PlacedLayer::PlacedLayer(const ShapeLayer& l, Vector2 size, const Shape::Request& request)
    : layer(&l)
    , scale(request.scale)
{
    if (l.m_Spot.z > 0) {
        low = glm::round(Vector2(l.m_Spot.x, l.m_Spot.y) * scale);
        high = low + glm::max(glm::round(Vector2(l.m_Spot.z, l.m_Spot.w) * scale), Vector2(1));
    } else {
        Vector4 edges = glm::round((l.m_Edges + l.m_PressedEdges * request.press) * scale);
        // The order is left, bottom, right, top while y runs downwards, so the top edge, w,
        // belongs to low and the bottom edge, y, to high.
        low = { edges.x, edges.w };
        high = size - Vector2(edges.z, edges.y);
        if (l.m_Tall > 0)
            high.y = low.y + std::max(std::round(l.m_Tall * scale), 1.0f);
    }
    Vector2 half = glm::max((high - low) * 0.5f, Vector2(0));
    // The whole height counts, not that of the picture in which the middle is left out.
    float most = std::round(request.size.y * scale) - size.y + half.y * 2;
    // A box 100 pixels high with a part of 0.3 may have corners of 30. Drawn in a picture 63 high,
    // `most` is still 100 - 63 + 63 = 100, so plan and picture get the same radius.
    corner = std::min({ l.m_Corner * scale, half.x, half.y, most * l.m_CornerPart });
    grown = l.m_Grown * scale;
    if (l.m_Kind != ShapeLayer::Kind::Polygon)
        return;
    // The polygon lies inside by the radius of its corners, and is grown by it again.
    auto count = l.m_Points.size();
    for (size_t i = 0; i < count; ++i) {
        auto point = [&](size_t index) {
            Vector2 part = l.m_Points[index % count];
            return low + Vector2(part.x, part.y) * (high - low);
        };
        Vector2 at = point(i), before = Math::Normalize(at - point(i + count - 1)),
                after = Math::Normalize(point(i + 1) - at);
        Vector2 inwards = Math::Normalize(after - before);
        float sine = std::abs(before.x * inwards.y - before.y * inwards.x);
        // Moves the point along the line that halves its angle until it is one radius away from
        // both sides. At a right angle the sine is 0.707, so a radius of 10 moves it by 14.1. The
        // lower bound of 0.1 keeps a very sharp tip from moving more than ten radii.
        points.push_back(at + inwards * (l.m_Corner * scale / std::max(sine, 0.1f)));
    }
    corner = l.m_Corner * scale;
}

float PlacedLayer::CloudDistance(Vector2 at) const
{
    float unit = layer->m_CloudScale * scale, nearest = 1e9f;
    float edge = layer->m_Cloud == ShapeLayer::Cloud::Below ? high.y : low.y;
    float period = std::floor((at.x - low.x) / (PuffPeriod * unit));
    // Circles of the neighbouring periods reach into this one, so those are measured as well.
    for (float p = period - 1; p <= period + 1; ++p)
        for (const Puff& puff : Puffs) {
            Vector2 middle { low.x + (p * PuffPeriod + puff.at) * unit, edge };
            nearest = std::min(nearest, glm::distance(at, middle) - puff.radius * unit);
        }
    return nearest;
}

float PlacedLayer::DistanceToEdge(Vector2 at) const
{
    if (!points.empty()) {
        float nearest = 1e9f, sign = 1;
        for (size_t i = 0, j = points.size() - 1; i < points.size(); j = i++) {
            Vector2 edge = points[j] - points[i], way = at - points[i];
            // Clamping keeps the nearest place between the two ends of the side. The lower bound
            // avoids a division by zero where two points are equal.
            Vector2 off = way - edge * Math::Clamp01(glm::dot(way, edge) / std::max(glm::dot(edge, edge), 1e-6f));
            nearest = std::min(nearest, glm::dot(off, off));
            bool above = at.y >= points[i].y, below = at.y < points[j].y;
            bool left = edge.x * way.y > edge.y * way.x;
            // The sign turns with each side that a level ray from the point crosses. An odd number
            // of crossings means inside, whichever way round the points run.
            if ((above && below && left) || (!above && !below && !left))
                sign = -sign;
        }
        return sign * std::sqrt(nearest) - corner - grown;
    }
    Vector2 middle = (low + high) * 0.5f, half = (high - low) * 0.5f;
    bool isSquare = at.y > middle.y ? layer->m_SquareBelow : layer->m_SquareAbove;
    float radius = isSquare ? 0 : corner;
    Vector2 off = glm::abs(at - middle) - half + radius;
    // With half = (50, 20) and a radius of 8, a point 50 beside the middle has off = (8, -12) and
    // gives 8 + 0 - 8 = 0, on the edge. The tip at (50, 20) has off = (8, 8) and gives 11.3 - 8 =
    // 3.3, outside the rounding.
    float distance = glm::length(glm::max(off, Vector2(0))) + std::min(std::max(off.x, off.y), 0.0f) - radius;
    if (layer->m_Cloud != ShapeLayer::Cloud::None)
        distance = std::min(distance, CloudDistance(at));
    if (float flare = layer->m_Flare * scale; flare > 0) {
        // A square beside the corner without the circle that stands in it.
        float side = std::abs(at.x - middle.x) - half.x, edge = layer->m_SquareBelow ? high.y - at.y : at.y - low.y;
        // The square starts one pixel inside the box, so no gap shows between the two. For a flare
        // of 10, the point 5 out and 5 from the edge is 7.1 from the circle's middle and gives 10
        // - 7.1 = 2.9, outside; at 1 and 1 the larger value is -1, inside.
        float square = std::max({ side - flare, -side - 1, edge - flare, -edge });
        distance = std::min(distance, std::max(square, flare - glm::distance(Vector2(side, edge), Vector2(flare))));
    }
    return distance - grown;
}

Colour ColourOf(const ShapeLayer& layer, const Shape::Request& request)
{
    auto named = [&](std::string_view name) -> Colour {
        if (name.starts_with('#'))
            return Colour::Parse(name).value_or(Colour());
        std::string key = name == "face" ? request.palette
            : name == "light"            ? request.palette + "Light"
            : name == "dark"             ? request.palette + "Dark"
                                         : std::string(name);
        if (auto colour = Style::FindColour(key))
            return *colour;
        Log::Error("A shape needs the colour {}, which Style.data does not have", key);
        return Colour();
    };
    Colour colour = named(layer.m_Colour);
    // This takes the palette's dark even where the layer has a colour of its own, so such a layer
    // needs a palette in Style.data.
    if (layer.m_PressedDark > 0 && request.press > 0)
        colour = Math::Lerp(colour, named("dark"), layer.m_PressedDark * request.press);
    // It fades in the first half of the press: 0.25 leaves half of it, 0.5 nothing.
    float opacity = layer.m_Opacity * (layer.m_GoesWhenPressed ? 1 - Math::Clamp01(request.press * 2) : 1);
    return colour.WithAlpha(colour.a * opacity);
}

}

Fields ShapeLayer::Bound()
{
    return { FIELD(m_Kind), FIELD(m_Colour), FIELD(m_Opacity), FIELD(m_Edges), FIELD(m_PressedEdges), FIELD(m_Spot),
        FIELD(m_Corner), FIELD(m_CornerPart), FIELD(m_Rim), FIELD(m_Tall), FIELD(m_SquareBelow), FIELD(m_Flare),
        FIELD(m_SquareAbove), FIELD(m_Points), FIELD(m_Cloud), FIELD(m_CloudScale), FIELD(m_Grown), FIELD(m_Within),
        FIELD(m_PressedDark), FIELD(m_GoesWhenPressed), FIELD(m_FromHeight) };
}

Fields Shape::Bound()
{
    return { FIELD(m_Size), FIELD(m_Layers) };
}

// Measures the layers at the real size, then leaves out the middle that can be stretched. Sizes
// that differ only in that middle get equal plans, and so can share a picture.
Shape::Plan Shape::MakePlan(const Request& request) const
{
    Plan plan;
    Vector2 size = glm::max(glm::round(request.size * request.scale), Vector2(1));
    // What every layer needs on the left, below, on the right and above; the rest may be stretched.
    float need[4] = {};
    bool fixed[2] = {};
    bool isBank = true; // nothing but clouds
    float period = 0;
    for (size_t i = 0; i < m_Layers.size(); ++i) {
        const ShapeLayer& layer = m_Layers[i];
        if (request.size.y < layer.m_FromHeight)
            continue;
        // The number of the layer is its bit, so a shape can't have more layers than an unsigned
        // has bits.
        plan.layers |= 1u << i;
        PlacedLayer placed(layer, size, request);
        float reach = placed.Reach();
        float edges[4] = { placed.low.x, size.y - placed.high.y, size.x - placed.high.x, placed.low.y };
        bool isSpot = layer.m_Spot.z > 0;
        bool isCloud = layer.m_Cloud != ShapeLayer::Cloud::None;
        for (int side = 0; side < 4; ++side) {
            // A spot hangs on the upper left corner, so its distance from the right and bottom
            // edges says nothing about what they need. The left and top borders are widened below
            // to hold all of it.
            if (!isSpot || side == 0 || side == 3)
                need[side] = std::max(need[side], edges[side] + placed.corner + reach);
            bool isCut = isCloud && (side == 0 || side == 2); // clouds end with their rectangle
            // A layer that is cut by another adds no room of its own. One that is grown by 6
            // pixels but starts 2 inside the rectangle needs 4 around it.
            if (layer.m_Within < 0 && !isCut)
                plan.around[side] = std::max(plan.around[side], int(std::ceil(reach - edges[side])));
        }
        if (isSpot) {
            need[0] = std::max(need[0], placed.high.x);
            need[3] = std::max(need[3], placed.high.y);
        }
        // Stretching would distort a polygon in both directions, but clouds only sideways.
        fixed[0] |= !placed.points.empty() || isCloud;
        fixed[1] |= !placed.points.empty();
        isBank &= isCloud;
        // A whole number of periods, so that the right end of the picture fits its left end when
        // it is repeated.
        period = std::round(PeriodsInPicture * PuffPeriod * layer.m_CloudScale * request.scale);
    }
    plan.repeats = isBank && size.x > period;
    if (plan.repeats)
        size.x = period;
    int* lengths[2] = { &plan.width, &plan.height };
    for (int axis = 0; axis < 2; ++axis) {
        // Sides 0 and 2 are left and right, 1 and 3 bottom and top. If both ends need 20, they get
        // 21 each and one pixel between them is stretched: 43 in all for a length of 200 or 300. A
        // length of 43 or less is drawn whole, with the second border 0.
        int low = int(std::ceil(need[axis])) + 1, high = int(std::ceil(need[axis + 2])) + 1, all = int(size[axis]);
        bool stretches = !fixed[axis] && low + high + 1 < all;
        *lengths[axis] = stretches ? low + high + 1 : all;
        plan.fixed[axis] = stretches ? low : all;
        plan.fixed[axis + 2] = stretches ? high : 0;
    }
    return plan;
}

std::vector<uint8_t> Shape::Draw(const Request& request, const Plan& plan) const
{
    int width = plan.FullWidth(), height = plan.FullHeight();
    std::vector<Vector4> picture(size_t(width) * height, Vector4(0));
    // The rectangle begins at `corner` in the picture; what reaches over its left and upper edges
    // lies before that.
    Vector2 size { plan.width, plan.height }, corner { plan.around[0], plan.around[3] };
    for (size_t i = 0; i < m_Layers.size(); ++i) {
        if (!(plan.layers & 1u << i))
            continue;
        const ShapeLayer& layer = m_Layers[i];
        PlacedLayer placed(layer, size, request);
        std::optional<PlacedLayer> within;
        // The cutting layer counts by its form alone, not its colour or opacity, and also where
        // the plan leaves it out for its height. A number out of range cuts nothing.
        if (layer.m_Within >= 0 && layer.m_Within < int(m_Layers.size()))
            within.emplace(m_Layers[size_t(layer.m_Within)], size, request);
        Colour colour = ColourOf(layer, request);
        Vector4 ink = Vector4(colour.r, colour.g, colour.b, 1) * colour.a;
        // One pixel more, for the soft edge and the rounding of the bounds.
        float reach = placed.Reach() + 1;
        int left = std::max(0, int(placed.low.x + corner.x - reach)),
            right = std::min(width, int(std::ceil(placed.high.x + corner.x + reach))),
            top = std::max(0, int(placed.low.y + corner.y - reach)),
            bottom = std::min(height, int(std::ceil(placed.high.y + corner.y + reach)));
        for (int y = top; y < bottom; ++y)
            for (int x = left; x < right; ++x) {
                Vector2 at = Vector2(x, y) + 0.5f - corner;
                float cover = placed.Cover(at);
                if (cover > 0 && within)
                    cover *= within->Cover(at);
                if (cover > 0) {
                    Vector4& pixel = picture[size_t(y) * width + x];
                    // Both sides are already multiplied by their opacity. A red of opacity 0.5
                    // that covers half of an empty pixel leaves (0.25, 0, 0, 0.25).
                    pixel = pixel * (1 - colour.a * cover) + ink * cover;
                }
            }
    }
    std::vector<uint8_t> pixels(picture.size() * 4);
    for (size_t i = 0; i < picture.size(); ++i)
        for (int channel = 0; channel < 4; ++channel)
            pixels[i * 4 + channel] = uint8_t(picture[i][channel] * 255 + 0.5f);
    return pixels;
}
