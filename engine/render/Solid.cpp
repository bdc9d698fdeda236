#include "engine/render/Solid.h"

namespace {
using Ring = std::vector<Vector3>;

// Collects the faces of one solid, so that corners can share a smooth normal.
class SolidBuilder {
public:
    SolidBuilder(const Solid& solid, const Matrix& place)
        : m_Solid(solid)
        , m_Place(place)
        , m_Mirrored(glm::determinant(glm::mat3(place)) < 0)
    {
    }

    void Triangle(Vector3 a, Vector3 b, Vector3 c, const Colour& ca, const Colour& cb, const Colour& cc)
    {
        m_Volume += glm::dot(a, glm::cross(b, c));
        if (ca.a == 0)
            return; // an open end
        m_LooksUp += glm::cross(b - a, c - a).y;
        a = Math::TransformPoint(m_Place, a);
        b = Math::TransformPoint(m_Place, b);
        c = Math::TransformPoint(m_Place, c);
        Vector3 across = glm::cross(b - a, c - a);
        if (glm::dot(across, across) < 1e-14f)
            return; // a band may close to a point or an edge
        Vector3 normal = Math::Normalize(m_Mirrored ? -across : across);
        m_Corners.push_back({ a, normal, ca });
        m_Corners.push_back({ b, normal, cb });
        m_Corners.push_back({ c, normal, cc });
        if (m_Mirrored)
            std::swap(m_Corners.end()[-1], m_Corners.end()[-2]);
    }

    // Between two rings; `closed` joins their ends.
    void Band(const Ring& lower, const Ring& upper, size_t band, bool closed = true)
    {
        size_t count = std::min(lower.size(), upper.size());
        BandColour all;
        if (!m_Solid.colours.empty())
            all = m_Solid.colours[std::min(band, m_Solid.colours.size() - 1)];
        for (size_t i = 0; i < (closed ? count : count - 1); ++i) {
            size_t next = (i + 1) % count;
            BandColour own = i < m_Solid.around.size() && m_Solid.around[i].lower.a > 0 ? m_Solid.around[i] : all;
            Triangle(lower[i], upper[i], upper[next], own.lower, own.upper, own.upper);
            Triangle(lower[i], upper[next], lower[next], own.lower, own.upper, own.lower);
        }
    }

    void Face(const Ring& ring, const Colour& colour, bool turned)
    {
        for (size_t i = 1; i + 1 < ring.size(); ++i)
            turned ? Triangle(ring[0], ring[i], ring[i + 1], colour, colour, colour)
                   : Triangle(ring[0], ring[i + 1], ring[i], colour, colour, colour);
    }

    // Rings may be listed in either direction. What is flat looks up, before it is turned to its place.
    void TurnOutwards()
    {
        constexpr float Flat = 1e-7f;
        if (m_Volume > Flat || (m_Volume > -Flat && m_LooksUp >= 0))
            return;
        for (size_t i = 0; i < m_Corners.size(); i += 3) {
            std::swap(m_Corners[i], m_Corners[i + 1]);
            for (size_t corner = i; corner < i + 3; ++corner)
                m_Corners[corner].normal = -m_Corners[corner].normal;
        }
    }

    void Finish(ModelMesh& mesh)
    {
        if (m_Solid.soft > 0)
            MixInSmoothNormals();
        for (size_t i = 0, count = m_Solid.both ? m_Corners.size() : 0; i < count; i += 3)
            for (size_t corner : { i + 1, i, i + 2 })
                m_Corners.push_back(Corner(m_Corners[corner]));
        for (const auto& [position, normal, c] : m_Corners)
            mesh.m_Corners.push_back({ .position = position,
                .normal = normal,
                .colourAndGlow = { ToByte(c.r), ToByte(c.g), ToByte(c.b), ToByte(m_Solid.glow) } });
    }

private:
    struct Corner {
        Vector3 position, normal;
        Colour colour;
    };

    void MixInSmoothNormals()
    {
        auto key = [](const Vector3& p) {
            return std::array { std::lround(p.x * 2000), std::lround(p.y * 2000), std::lround(p.z * 2000) };
        };
        std::map<std::array<long, 3>, Vector3> smooth;
        for (size_t i = 0; i < m_Corners.size(); i += 3)
            for (size_t corner = i; corner < i + 3; ++corner) {
                // Weighed by the angle at the corner, so that the cut of a face into triangles does not matter.
                const Vector3& here = m_Corners[corner].position;
                const Vector3& next = m_Corners[i + (corner - i + 1) % 3].position;
                const Vector3& last = m_Corners[i + (corner - i + 2) % 3].position;
                smooth[key(here)] += m_Corners[corner].normal * Math::Angle(next - here, last - here);
            }
        for (auto& corner : m_Corners) {
            Vector3 normal = Math::Normalize(smooth[key(corner.position)]);
            corner.normal = Math::Normalize(glm::mix(corner.normal, normal, m_Solid.soft));
        }
    }

    const Solid& m_Solid;
    Matrix m_Place;
    bool m_Mirrored;
    float m_Volume = 0; // six times; negative when all faces look inwards
    float m_LooksUp = 0; // negative when most of them look down
    std::vector<Corner> m_Corners;
};

float Area(const std::vector<Vector2>& outline)
{
    float area = 0;
    for (size_t i = 0; i < outline.size(); ++i) {
        const Vector2 &a = outline[i], &b = outline[(i + 1) % outline.size()];
        area += a.x * b.y - b.x * a.y;
    }
    return area / 2;
}

// Moves each edge of a counter-clockwise outline inwards.
std::vector<Vector2> Inset(const std::vector<Vector2>& outline, float distance)
{
    std::vector<Vector2> inner;
    for (size_t i = 0, count = outline.size(); i < count; ++i) {
        const Vector2 &last = outline[(i + count - 1) % count], &here = outline[i], &next = outline[(i + 1) % count];
        Vector2 in = Math::Normalize(here - last), out = Math::Normalize(next - here);
        Vector2 inNormal { -in.y, in.x }, outNormal { -out.y, out.x };
        Vector2 middle = inNormal + outNormal;
        float along = glm::dot(middle, inNormal);
        inner.push_back(here + middle * (distance / std::max(along, 0.2f)));
    }
    return inner;
}

// Cuts a counter-clockwise outline into triangles, ear by ear.
std::vector<std::array<int, 3>> CutUp(const std::vector<Vector2>& outline)
{
    auto side = [](const Vector2& a, const Vector2& b, const Vector2& c) {
        return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
    };
    std::vector<int> left(outline.size());
    for (size_t i = 0; i < left.size(); ++i)
        left[i] = int(i);
    std::vector<std::array<int, 3>> triangles;
    while (left.size() > 3) {
        bool cut = false;
        for (size_t i = 0; i < left.size() && !cut; ++i) {
            int a = left[(i + left.size() - 1) % left.size()], b = left[i], c = left[(i + 1) % left.size()];
            bool ear = side(outline[a], outline[b], outline[c]) > 1e-9f;
            for (int other : left)
                if (ear && other != a && other != b && other != c)
                    ear = side(outline[a], outline[b], outline[other]) < 0
                        || side(outline[b], outline[c], outline[other]) < 0
                        || side(outline[c], outline[a], outline[other]) < 0;
            if (ear) {
                triangles.push_back({ a, b, c });
                left.erase(left.begin() + long(i));
                cut = true;
            }
        }
        if (!cut)
            left.erase(left.begin()); // a corner on a straight edge
    }
    if (left.size() == 3)
        triangles.push_back({ left[0], left[1], left[2] });
    return triangles;
}

void BuildTurned(SolidBuilder& builder, const Solid& solid)
{
    std::vector<Ring> rings;
    for (const Vector2& turned : solid.turned) {
        Ring ring;
        for (int i = 0; i < solid.sides; ++i) {
            float angle = (solid.turn + 360.0f * float(i) / float(solid.sides)) * Math::DegreesToRadians;
            ring.push_back(
                { std::cos(angle) * turned.x * solid.oval.x, turned.y, std::sin(angle) * turned.x * solid.oval.y });
        }
        rings.push_back(std::move(ring));
    }
    for (size_t i = 0; i + 1 < rings.size(); ++i)
        builder.Band(rings[i], rings[i + 1], i);
    builder.Face(rings.back(), solid.top, false);
    builder.Face(rings.front(), solid.bottom, true);
    builder.TurnOutwards();
}

void BuildLoft(SolidBuilder& builder, const Solid& solid)
{
    for (size_t i = 0; i + 1 < solid.loft.size(); ++i)
        builder.Band(solid.loft[i], solid.loft[i + 1], i);
    builder.Face(solid.loft.back(), solid.top, false);
    builder.Face(solid.loft.front(), solid.bottom, true);
    builder.TurnOutwards();
}

void BuildBox(SolidBuilder& builder, const Solid& solid)
{
    auto ring = [](float halfX, float y, float halfZ, float corner) {
        if (corner <= 0)
            return Ring { { halfX, y, halfZ }, { -halfX, y, halfZ }, { -halfX, y, -halfZ }, { halfX, y, -halfZ } };
        float x = halfX - corner, z = halfZ - corner;
        return Ring { { halfX, y, z }, { x, y, halfZ }, { -x, y, halfZ }, { -halfX, y, z }, { -halfX, y, -z },
            { -x, y, -halfZ }, { x, y, -halfZ }, { halfX, y, -z } };
    };
    Vector3 half = solid.box / 2.0f;
    float shoulder = solid.box.y - solid.bevel;
    std::vector<Ring> rings { ring(half.x, 0, half.z, solid.corner),
        ring(half.x * solid.taper, shoulder, half.z * solid.taper, solid.corner) };
    if (solid.bevel > 0)
        rings.push_back(ring(half.x * solid.taper - solid.bevel, solid.box.y, half.z * solid.taper - solid.bevel,
            std::max(solid.corner - 0.6f * solid.bevel, 0.0f)));
    for (size_t i = 0; i + 1 < rings.size(); ++i)
        builder.Band(rings[i], rings[i + 1], i);
    builder.Face(rings.back(), solid.top, false);
    builder.Face(rings.front(), solid.bottom, true);
}

void BuildDrawn(SolidBuilder& builder, const Solid& solid)
{
    std::vector<Vector2> outline = solid.drawn;
    if (Area(outline) < 0)
        std::reverse(outline.begin(), outline.end());
    std::vector<Vector2> inner = solid.bevel > 0 ? Inset(outline, solid.bevel) : outline;
    auto triangles = CutUp(inner);
    auto ring = [](const std::vector<Vector2>& points, float z) {
        Ring made;
        for (const Vector2& point : points)
            made.push_back({ point, z });
        return made;
    };
    auto band = [&](const Ring& behind, const Ring& front, const Colour& colour) {
        for (size_t i = 0; i < front.size(); ++i) {
            size_t next = (i + 1) % front.size();
            builder.Triangle(behind[i], front[next], front[i], colour, colour, colour);
            builder.Triangle(behind[i], behind[next], front[next], colour, colour, colour);
        }
    };
    auto face = [&](const Ring& ring, bool front) {
        for (auto [a, b, c] : triangles)
            front ? builder.Triangle(ring[a], ring[b], ring[c], solid.face, solid.face, solid.face)
                  : builder.Triangle(ring[a], ring[c], ring[b], solid.face, solid.face, solid.face);
    };
    float half = solid.depth / 2;
    Ring shoulder = ring(outline, half - solid.bevel), front = ring(inner, half);
    if (solid.bevel > 0)
        band(shoulder, front, solid.edge);
    face(front, true);
    if (solid.side.a == 0)
        return;
    Ring shoulderBehind = ring(outline, solid.bevel - half), behind = ring(inner, -half);
    band(shoulderBehind, shoulder, solid.side);
    if (solid.bevel > 0)
        band(behind, shoulderBehind, solid.edge);
    face(behind, false);
}
}

bool ColourSwap::FromText(std::string_view text)
{
    auto middle = text.find('>');
    auto first = Colour::Parse(text.substr(0, middle));
    auto second = Colour::Parse(middle == text.npos ? "" : text.substr(middle + 1));
    from = first.value_or(Solid::None);
    to = second.value_or(Solid::None);
    return first && second;
}

bool BandColour::FromText(std::string_view text)
{
    ColourSwap both;
    if (both.FromText(text)) {
        lower = both.from;
        upper = both.to;
        return true;
    }
    auto one = text == "none" ? std::optional(Solid::None) : Colour::Parse(text);
    lower = upper = one.value_or(Solid::None);
    return one.has_value();
}

Fields Solid::Bound()
{
    return { FIELD(turned), FIELD(drawn), FIELD(box), FIELD(loft), FIELD(sides), FIELD(turn), FIELD(oval),
        FIELD(corner), FIELD(bevel), FIELD(taper), FIELD(depth), FIELD(colours), FIELD(around), FIELD(top),
        FIELD(bottom), FIELD(face), FIELD(edge), FIELD(side), FIELD(soft), FIELD(glow), FIELD(at), FIELD(rotation),
        FIELD(scale), FIELD(part), FIELD(both), FIELD(gold) };
}

void Solid::Swap(std::span<const ColourSwap> swaps)
{
    ForAllColours([&](Colour& colour) {
        for (const auto& swap : swaps)
            if (swap.from == colour) {
                colour = swap.to;
                return;
            }
    });
}

void Solid::SwapAll(const Colour& colour)
{
    ForAllColours([&](Colour& old) {
        if (old.a > 0)
            old = colour;
    });
}

Matrix Solid::Place() const
{
    return Math::Place(at, Math::Euler(rotation.y, rotation.x, rotation.z), scale);
}

void Solid::Build(ModelMesh& mesh, const Matrix& place) const
{
    SolidBuilder builder(*this, place * Place());
    if (!turned.empty())
        BuildTurned(builder, *this);
    else if (!loft.empty())
        BuildLoft(builder, *this);
    else if (!drawn.empty())
        BuildDrawn(builder, *this);
    else
        BuildBox(builder, *this);
    builder.Finish(mesh);
}
