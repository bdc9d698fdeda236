#include "engine/render/Model.h"
#include "tests/engine/EngineTest.h"

namespace {

class ModelTest : public EngineTest {
protected:
    Ref<Model> Make(const std::string& solids, const std::string& more = "")
    {
        Write("Models/Thing.data", "ModelData { " + more + " m_Solids: [ " + solids + " ] }");
        Assets::Clear();
        return Assets::Load<Model>("Models/Thing");
    }
};

// Six times what the triangles enclose: positive when they look outwards.
float Volume(const ModelMesh& mesh)
{
    float volume = 0;
    for (size_t i = 0; i < mesh.m_Corners.size(); i += 3)
        volume += glm::dot(
            mesh.m_Corners[i].position, glm::cross(mesh.m_Corners[i + 1].position, mesh.m_Corners[i + 2].position));
    return volume;
}

TEST_F(ModelTest, EverySolidIsClosedAndLooksOutwards)
{
    const struct {
        const char* solid;
        int triangles;
        float volume; // six times
    } cases[] = {
        { R"({ box: [1 2 3] colours: ["#FFFFFF"] top: "#FFFFFF" bottom: "#FFFFFF" })", 12, 36 },
        { R"({ box: [2 2 2] bevel: 0.5 corner: 0.5 colours: ["#FFFFFF"] top: "#FFFFFF" bottom: "#FFFFFF" })", 44, 0 },
        { R"({ turned: [[0.7071068 0] [0.7071068 1]] sides: 4 turn: 45 colours: ["#FFFFFF"]
            top: "#FFFFFF" bottom: "#FFFFFF" })",
            12, 6 },
        { R"({ turned: [[1 0] [0 1]] sides: 6 colours: ["#FFFFFF"] bottom: "#FFFFFF" })", 10, 0 }, // ends in a point
        { R"({ drawn: [[0 0] [0 1] [1 1] [1 0]] depth: 1 face: "#FFFFFF" edge: "#FFFFFF"
            side: "#FFFFFF" })",
            12, 6 }, // listed the other way round
        { R"({ drawn: [[0 0] [2 0] [2 2] [1 0.5] [0 2]] depth: 1 face: "#FFFFFF" edge: "#FFFFFF"
            side: "#FFFFFF" })",
            16, 15 }, // with a notch
        { R"({ loft: [[[0 0 1] [1 0 1] [1 0 0] [0 0 0]] [[0 1 1] [1 1 1] [1 1 0] [0 1 0]]] colours: ["#FFFFFF"]
            top: "#FFFFFF" bottom: "#FFFFFF" })",
            12, 6 },
    };
    for (const auto& [solid, triangles, volume] : cases) {
        SCOPED_TRACE(solid);
        auto model = Make(solid);
        ASSERT_TRUE(model);
        EXPECT_EQ(model->m_Whole->TriangleCount(), triangles);
        EXPECT_GT(Volume(*model->m_Whole), 0);
        if (volume > 0)
            EXPECT_NEAR(Volume(*model->m_Whole), volume, 1e-3);
        for (const auto& corner : model->m_Whole->m_Corners)
            EXPECT_NEAR(glm::length(Vector3(corner.normal)), 1, 1e-2);
    }
}

TEST_F(ModelTest, AWindowLooksOutOfItsWallHoweverItIsTurned)
{
    for (int turn = -60; turn <= 60; turn += 5) {
        SCOPED_TRACE(turn);
        const char* ring = "[[0.04 0.03 0] [0.02 0.03 0.036] [-0.02 0.03 0.036] [-0.04 0.03 0]]";
        auto model = Make(fmt::format(
            R"({{ loft: [{0} {0}] colours: ["#FFE38A"] top: "#FFE38A" rotation: [{1} 90 0] }})", ring, turn));
        ASSERT_EQ(model->m_Whole->TriangleCount(), 2);
        EXPECT_GT(Vector3(model->m_Whole->m_Corners.front().normal).z, 0.4f);
    }
}

TEST_F(ModelTest, PartsThatMoveStandAtTheirPivotAndOthersKeepStill)
{
    auto model = Make(R"({ box: [1 1 1] colours: ["#FFFFFF"] }
        { part: "wheel" box: [1 1 1] colours: ["#FFFFFF"] at: [0 5 0] }
        { part: "hat" box: [1 1 1] colours: ["#FFFFFF"] })",
        R"(m_Motions: [ { part: "wheel" at: [0 5 0] turn: 3 } ])");
    ASSERT_EQ(model->m_Parts.size(), 2u); // a hat without a motion is no part
    const auto* wheel = model->FindPart("wheel");
    EXPECT_EQ(wheel->pivot, Vector3(0, 5, 0));
    EXPECT_FLOAT_EQ(wheel->mesh->m_High.y, 1);
    EXPECT_FLOAT_EQ(wheel->motions.at(0).turn, 3);
    EXPECT_FLOAT_EQ(model->m_Whole->m_High.y, 6);
}

}
