#pragma once
#include "engine/scene/Component.h"

class ModelMesh;

// Finds out which tiles the model that it stands below covers, and marks them where they are several.
class BuildingTilePositionGeneratorScript : public Component {
public:
    void GeneratePositions();

    // In the model's space: of the tile that it is put on, and of the two rings around.
    std::vector<Vector3> m_PositionsToCheck, m_PossibleTilePositions;
    std::vector<bool> m_IsPartOfBuilding; // one for each to check

private:
    Fields Bound() override { return { OPTIONAL(m_Mark) }; }
    void OnStart() override;
    static bool Covers(const ModelMesh& mesh, const Vector3& place); // seen from above

    Ref<SceneObject> m_Mark; // its template
};
