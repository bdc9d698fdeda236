#pragma once
#include "game/tools/UI_DataEditorScript.h"

// The panel of a placed building.
class UI_BuildingDataEditorScript : public UI_DataEditorScript {
public:
    void InitializeWithInformation(SceneObject& building); // anything else is ignored
};
