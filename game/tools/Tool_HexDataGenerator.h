#pragma once
#include "engine/scene/Component.h"
#include "game/world/PrebakedHexData.h"

class UI_FloatingBuildingPanel_BaseScript;

// Works out a hex grid of any size, sets it out with the number of its neighbours on each tile, and writes its tables
// as source text. Tables that were written before are never overwritten: then it does nothing at all.
class Tool_HexDataGenerator : public Component {
public:
    static std::string WritePositions(const PrebakedHexData::Grid& grid);
    static std::string WriteLinks(const PrebakedHexData::Grid& grid);

private:
    Fields Bound() override;
    void OnStart() override;
    void SetOut(const PrebakedHexData::Grid& grid);

    int m_NumberOfRings = 10;
    std::string m_GeneratedFileName = "HexDataFile", m_GeneratedLinkFileName = "HexLinkFile";
    Ref<SceneObject> m_TilePrefab;
    Ref<UI_FloatingBuildingPanel_BaseScript> m_Label; // copied for each tile
};
