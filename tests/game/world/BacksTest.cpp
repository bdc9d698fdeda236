#include "engine/render/Model.h"
#include "engine/render/Renderer.h"
#include "engine/render/WorldPicture.h"
#include "game/world/HQ_Stages.h"
#include <filesystem>
#include <gtest/gtest.h>

namespace {

// The share of a thing's picture where its inside is nearer than its outside: there the player sees through it.
float OpenShare(const DrawList& things, float yaw, float tilt)
{
    constexpr int Side = 64; // of the picture, in pixels
    constexpr float Far = 1e9f;
    const Quaternion toView = glm::conjugate(Math::Euler(tilt, yaw, 0));
    std::vector<Vector3> corners;
    Vector3 low(Far), high(-Far);
    for (const auto& thing : things.m_Things)
        for (const auto& corner : thing.mesh->m_Corners) {
            corners.push_back(toView * Math::TransformPoint(thing.place, corner.position));
            low = glm::min(low, corners.back());
            high = glm::max(high, corners.back());
        }
    float scale = (Side - 1) / std::max(high.x - low.x, high.y - low.y);
    for (Vector3& corner : corners)
        corner = (corner - low) * scale;

    std::vector<float> outside(Side * Side, Far), inside = outside; // how far away
    for (size_t i = 0; i < corners.size(); i += 3) {
        const Vector3 &a = corners[i], &b = corners[i + 1], &c = corners[i + 2];
        Vector3 normal = glm::cross(b - a, c - a), from = glm::min(glm::min(a, b), c), to = glm::max(glm::max(a, b), c);
        if (normal.z == 0)
            continue; // seen along its plane
        auto& nearest = normal.z < 0 ? outside : inside;
        for (float y = std::ceil(from.y); y <= to.y; ++y)
            for (float x = std::ceil(from.x); x <= to.x; ++x) {
                auto isWithin = [&](const Vector3& p, const Vector3& q) {
                    return ((q.x - p.x) * (y - p.y) - (q.y - p.y) * (x - p.x)) * normal.z >= 0;
                };
                float& pixel = nearest[size_t(y) * Side + size_t(x)];
                if (isWithin(a, b) && isWithin(b, c) && isWithin(c, a))
                    pixel = std::min(pixel, a.z - (normal.x * (x - a.x) + normal.y * (y - a.y)) / normal.z);
            }
    }
    int covered = 0, open = 0;
    for (size_t i = 0; i < outside.size(); ++i) {
        constexpr float Touching = 0.1f;
        covered += std::min(outside[i], inside[i]) < Far;
        open += inside[i] < outside[i] - Touching;
    }
    return float(open) / float(covered);
}

void ExpectClosed(const std::string& name, const DrawList& things, bool flies = false)
{
    float worst = 0, side = 0, height = 0;
    for (float tilt : { -30.0f, 10.0f, 45.0f, 80.0f }) // the camera's; from below it sees only what flies
        for (float yaw = 0; yaw < 360 && (tilt > 0 || flies); yaw += 45)
            if (float share = OpenShare(things, yaw, tilt); share > worst)
                worst = share, side = yaw, height = tilt;
    EXPECT_LE(worst, 0.05f) << name << " at yaw " << side << ", tilt " << height;
}

TEST(BacksTest, NoModelShowsItsInsideFromAnySide)
{
    World world;
    const struct {
        const char *name, *carrier;
        float size = 1; // of the carrier
    } hung[] = { { "Tree ", "Tree" }, { "Pine ", "Pine" }, { "Bush ", "Bush" }, { "nest garland", "Lookout" },
        { "jetty string", "Port" }, { "wall garland", "HQ, level 100" }, { "Star 3 foot", "SMOL house", 2 } };

    for (const auto& file : std::filesystem::directory_iterator(Assets::Folder() / "Models")) {
        std::string name = file.path().stem();
        auto model = Assets::Load<Model>("Models/" + name);
        if (!model || name.starts_with("Zim "))
            continue; // he wears it: see below
        DrawList things;
        things.Add(*model->m_Whole, Matrix(1));
        for (const auto& [part, carrier, size] : hung)
            if (name.find(part) != name.npos)
                things.Add(*Assets::Load<Model>("Models/" + std::string(carrier))->m_Whole,
                    Math::Place(Vector3(0), Math::Euler(0, 0, 0), Vector3(size)));
        ExpectClosed(name, things, model->m_Way == Way::Air || model->m_Way == Way::Mixed);
    }
    for (int level : { 1, 10, 25, 50, 100 })
        ExpectClosed(fmt::format("HQ at level {}", level), HQ_Stages::ThingsAt(level));

    const Matrix zim = Math::Place({ 0, 0.6f, 0 }, Math::Euler(0, 180, 0), Vector3(1)); // at level 100
    for (const auto& season : Assets::Load<SceneObject>("World/Seasons/Worn")->Children()) {
        auto things = HQ_Stages::ThingsAt(100);
        for (const auto& worn : season->GetAllInChildren<Renderer>())
            things.Add(*worn->Mesh(), zim * worn->Object().WorldMatrix());
        ExpectClosed("Zim at " + season->Name(), things);
    }
    for (std::string skin : { "Zim yukata", "Zim scarf", "Zim horns" }) {
        auto things = HQ_Stages::ThingsAt(100);
        things.Add(*Assets::Load<Model>("Models/" + skin)->m_Whole, zim);
        ExpectClosed(skin, things);
    }
}

}
