#pragma once
#include "engine/scene/Component.h"

class UI_BuildingDataEditorScript;
class UI_TileDataEditorScript;

// While it is on, a press on a tile or house of the island opens its panel.
class EditorSelection : public Component {
public:
    void Toggle();

private:
    Fields Bound() override;
    void OnUpdate() override;

    bool m_IsOn = false;
    Ref<UI_TileDataEditorScript> m_TilePanel;
    Ref<UI_BuildingDataEditorScript> m_BuildingPanel;
};
