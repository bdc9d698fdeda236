#include "game/tools/BuildingTilePositionGeneratorScript.h"
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"
#include "game/presentation/UnitTemplates.h"
#include "game/world/PrebakedHexData.h"

COMPONENT(BuildingTilePositionGeneratorScript);

void BuildingTilePositionGeneratorScript::OnStart()
{
    GeneratePositions();
    if (!m_Mark || m_PossibleTilePositions.size() < 2)
        return;
    float scale = Object().GetInParents<Renderer>()->GetModel()->m_Scale;
    for (const Vector3& place : m_PossibleTilePositions) {
        auto mark = Create(m_Mark, &Object());
        mark->SetLocalPosition(place);
        mark->SetLocalScale(Vector3(1 / scale));
    }
}

void BuildingTilePositionGeneratorScript::GeneratePositions()
{
    m_PositionsToCheck.clear();
    m_PossibleTilePositions.clear();
    m_IsPartOfBuilding.clear();
    auto renderer = Object().GetInParents<Renderer>();
    if (!renderer || !renderer->GetModel())
        return;
    const Model& model = *renderer->GetModel();
    Vector3 first = UnitTemplates::FirstTileOn(model, renderer->Object().Name());
    for (const Vector3& tile : PrebakedHexData::Grid(2).positions) {
        Vector3 place = first + tile / model.m_Scale;
        bool isCovered = Covers(*model.m_Whole, place);
        m_PositionsToCheck.push_back(place);
        m_IsPartOfBuilding.push_back(isCovered);
        if (isCovered)
            m_PossibleTilePositions.push_back(place);
    }
}

bool BuildingTilePositionGeneratorScript::Covers(const ModelMesh& mesh, const Vector3& place)
{
    auto sideOf = [&](const Vector3& a, const Vector3& b) {
        return (b.x - a.x) * (place.z - a.z) - (b.z - a.z) * (place.x - a.x);
    };
    for (size_t i = 0; i + 2 < mesh.m_Corners.size(); i += 3) {
        const Vector3 &a = mesh.m_Corners[i].position, &b = mesh.m_Corners[i + 1].position,
                      &c = mesh.m_Corners[i + 2].position;
        auto [least, most] = std::minmax({ sideOf(a, b), sideOf(b, c), sideOf(c, a) });
        if (least > 0 || most < 0)
            return true;
    }
    return false;
}
