#pragma once
#include "game/ui/UI_FloatingBuildingPanel_BaseScript.h"

class InputField;
class Text;

// A panel beside a selected thing of the island: shows its name, and puts it as high as is typed.
class UI_DataEditorScript : public UI_FloatingBuildingPanel_BaseScript {
public:
    UI_DataEditorScript() { m_StartInactive = false; }

    void UpdateHeight(); // the thing alone moves: what is stored of it stays
    void Deactivate() { Object().SetActive(false); }

protected:
    Fields Bound() override;
    void Select(SceneObject& selected);

private:
    void OnUpdate() override;

    Ref<Text> m_TileDataText; // the name
    Ref<InputField> m_HeightField;
};
