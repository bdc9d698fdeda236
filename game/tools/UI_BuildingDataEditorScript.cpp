#include "game/tools/UI_BuildingDataEditorScript.h"
#include "game/world/Building_DataScript.h"

COMPONENT(UI_BuildingDataEditorScript);

void UI_BuildingDataEditorScript::InitializeWithInformation(SceneObject& building)
{
    if (building.Has<Building_DataScript>())
        Select(building);
}
