#include "engine/render/Openness.h"
#include <atomic>
#include <bit>
#include <fstream>
#include <thread>

namespace {
using Corner = ModelMesh::Corner;
constexpr int Rays = 64;
constexpr float ReachOfModels = 0.5f, LiftOfModels = 0.004f;
constexpr float LiftOfLand = 0.045f; // so that its small steps hardly matter

struct Directions {
    alignas(64) float x[Rays], y[Rays], z[Rays];
};

// Spread evenly over the half sphere round z, denser where light counts for more.
const Directions& HalfSphere()
{
    static const Directions directions = [] {
        Directions made;
        for (int i = 0; i < Rays; ++i) {
            float part = (float(i) + 0.5f) / Rays, angle = float(i) * 2.3999632f;
            float width = std::sqrt(part);
            made.x[i] = std::cos(angle) * width;
            made.y[i] = std::sin(angle) * width;
            made.z[i] = std::sqrt(1 - part);
        }
        return made;
    }();
    return directions;
}

Directions Turned(const Vector3& normal)
{
    Vector3 side = std::abs(normal.y) < 0.9f ? Vector3(0, 1, 0) : Vector3(1, 0, 0);
    Vector3 right = Math::Normalize(glm::cross(side, normal)), up = glm::cross(normal, right);
    const Directions& from = HalfSphere();
    Directions to;
    for (int i = 0; i < Rays; ++i) {
        to.x[i] = right.x * from.x[i] + up.x * from.y[i] + normal.x * from.z[i];
        to.y[i] = right.y * from.x[i] + up.y * from.y[i] + normal.y * from.z[i];
        to.z[i] = right.z * from.x[i] + up.z * from.y[i] + normal.z * from.z[i];
    }
    return to;
}

// Shortens `nearest` where a ray from `origin` meets the triangle. All rays share their origin, so most of the
// intersection is the same for all and the rest runs over them in step.
void Meet(const Corner* triangle, const Vector3& origin, const Directions& rays, float* nearest)
{
    Vector3 first = triangle[1].position - triangle[0].position, second = triangle[2].position - triangle[0].position;
    Vector3 from = origin - triangle[0].position;
    Vector3 n = glm::cross(second, first), u = glm::cross(second, from), v = glm::cross(from, first);
    float distance = glm::dot(second, v);
    for (int i = 0; i < Rays; ++i) {
        float scale = 1 / (rays.x[i] * n.x + rays.y[i] * n.y + rays.z[i] * n.z);
        float along = (rays.x[i] * u.x + rays.y[i] * u.y + rays.z[i] * u.z) * scale;
        float across = (rays.x[i] * v.x + rays.y[i] * v.y + rays.z[i] * v.z) * scale;
        float hit = distance * scale;
        bool meets = (along >= 0) & (across >= 0) & (along + across <= 1) & (hit > 0) & (hit < nearest[i]);
        nearest[i] = meets ? hit : nearest[i];
    }
}

// Triangles by the square of ground they stand over.
class Ground {
public:
    // `lift` is how far above a corner its rays begin.
    Ground(std::span<const Corner> corners, float reach, float lift)
        : m_Corners(corners)
        , m_Reach(reach)
        , m_Lift(lift)
    {
        for (size_t i = 0; i + 2 < corners.size(); i += 3) {
            Vector3 low = glm::min(glm::min(corners[i].position, corners[i + 1].position), corners[i + 2].position);
            Vector3 high = glm::max(glm::max(corners[i].position, corners[i + 1].position), corners[i + 2].position);
            for (int x = Square(low.x - reach); x <= Square(high.x + reach); ++x)
                for (int z = Square(low.z - reach); z <= Square(high.z + reach); ++z)
                    m_Squares[{ x, z }].push_back({ int(i), (low + high) / 2.0f, glm::distance(low, high) / 2 });
        }
    }

    float OpenAt(const Vector3& position, const Vector3& normal) const
    {
        auto square = m_Squares.find({ Square(position.x), Square(position.z) });
        if (square == m_Squares.end())
            return 1;
        Directions rays = Turned(normal);
        Vector3 origin = position + normal * m_Lift;
        alignas(64) float nearest[Rays];
        std::fill_n(nearest, Rays, m_Reach);
        for (const auto& triangle : square->second) {
            Vector3 way = triangle.middle - origin;
            float most = m_Reach + triangle.radius;
            bool isBehind = glm::dot(way, normal) < -triangle.radius; // where no ray goes
            if (!isBehind && glm::dot(way, way) < most * most)
                Meet(&m_Corners[size_t(triangle.first)], origin, rays, nearest);
        }
        float closed = 0;
        for (float hit : nearest)
            closed += std::sqrt(1 - hit / m_Reach);
        return 1 - closed / Rays;
    }

private:
    int Square(float along) const { return int(std::floor(along / m_Reach)); }

    struct Triangle {
        int first;
        Vector3 middle;
        float radius;
    };
    std::span<const Corner> m_Corners;
    float m_Reach, m_Lift;
    std::map<std::pair<int, int>, std::vector<Triangle>> m_Squares;
};

// Corners at one place with the sum of their normals.
struct Meeting {
    Vector3 position { 0 }, normal { 0 };
    std::vector<int> corners;
};

std::vector<Meeting> MeetingsOf(std::span<const Corner> corners)
{
    std::vector<Meeting> meetings;
    std::map<std::array<long, 3>, size_t> places;
    for (size_t i = 0; i < corners.size(); ++i) {
        const Vector3& p = corners[i].position;
        auto [place, isNew] = places.emplace(
            std::array { std::lround(p.x * 1000), std::lround(p.y * 1000), std::lround(p.z * 1000) }, meetings.size());
        if (isNew)
            meetings.push_back({ .position = p });
        meetings[place->second].normal += Vector3(corners[i].normal);
        meetings[place->second].corners.push_back(int(i));
    }
    return meetings;
}

void BakeSome(std::span<Corner> corners, const Ground& ground, std::span<const Meeting> meetings)
{
    for (const Meeting& meeting : meetings) {
        Vector3 normal = Math::Normalize(meeting.normal);
        uint8_t open = ToByte(ground.OpenAt(meeting.position, normal == Vector3(0) ? Vector3(0, 1, 0) : normal));
        for (int corner : meeting.corners)
            corners[size_t(corner)].open = open;
    }
}

// What was baked before, a byte for each corner, by their shape and reach: whatever has changed since is not found.
using Baked = std::unordered_map<uint64_t, std::string>;

struct BakedHeader {
    uint64_t shape, size;
};

Baked ReadBaked()
{
    Baked baked;
    std::string file = Assets::ReadFile(Assets::FindFile("Openness", { ".baked" }));
    BakedHeader header;
    for (size_t at = 0; at + sizeof(header) <= file.size(); at += header.size) {
        memcpy(&header, &file[at], sizeof(header));
        at += sizeof(header);
        baked[header.shape] = file.substr(at, header.size);
    }
    return baked;
}

Baked& Known()
{
    static Baked baked = ReadBaked();
    return baked;
}

uint64_t ShapeOf(std::span<const Corner> corners, float reach)
{
    uint64_t shape = std::bit_cast<uint32_t>(reach);
    for (const Corner& corner : corners)
        for (const Vector3& part : { corner.position, Vector3(corner.normal) })
            for (int i = 0; i < 3; ++i)
                shape = std::rotl((shape ^ std::bit_cast<uint32_t>(part[i])) * 0x9E3779B97F4A7C15, 29);
    return shape;
}

bool Restore(std::span<Corner> corners, float reach)
{
    auto found = Known().find(ShapeOf(corners, reach));
    if (found == Known().end() || found->second.size() != corners.size())
        return false;
    for (size_t i = 0; i < corners.size(); ++i)
        corners[i].open = uint8_t(found->second[i]);
    return true;
}

void Keep(std::span<const Corner> corners, float reach)
{
    std::string& open = Known()[ShapeOf(corners, reach)];
    open.clear();
    for (const Corner& corner : corners)
        open += char(corner.open);
}

template <class Work> void OnAllCores(size_t count, Work work)
{
    std::atomic<size_t> next = 0;
    auto run = [&] {
        for (size_t i; (i = next++) < count;)
            work(i);
    };
    std::vector<std::jthread> helpers;
    for (size_t i = 1; i < std::min<size_t>(count, std::thread::hardware_concurrency()); ++i)
        helpers.emplace_back(run);
    run();
}
}

void Openness::Bake(std::span<ModelMesh* const> meshes)
{
    std::vector<std::span<Corner>> fresh;
    for (ModelMesh* mesh : meshes)
        if (!Restore(mesh->m_Corners, ReachOfModels))
            fresh.push_back(mesh->m_Corners);
    OnAllCores(fresh.size(), [&](size_t i) {
        auto meetings = MeetingsOf(fresh[i]);
        BakeSome(fresh[i], Ground(fresh[i], ReachOfModels, LiftOfModels), meetings);
    });
    for (const auto& corners : fresh)
        Keep(corners, ReachOfModels);
}

void Openness::Bake(std::span<Corner> corners, float reach)
{
    if (Restore(corners, reach))
        return;
    constexpr size_t Share = 256;
    auto meetings = MeetingsOf(corners);
    Ground ground(corners, reach, LiftOfLand);
    OnAllCores((meetings.size() + Share - 1) / Share, [&](size_t i) {
        BakeSome(corners, ground, std::span(meetings).subspan(i * Share, std::min(Share, meetings.size() - i * Share)));
    });
    Keep(corners, reach);
}

bool Openness::Save(const std::string& file)
{
    std::ofstream out(file, std::ios::binary);
    for (const auto& [shape, open] : Known()) {
        BakedHeader header { shape, open.size() };
        out.write(reinterpret_cast<const char*>(&header), sizeof(header)) << open;
    }
    return bool(out.flush());
}
