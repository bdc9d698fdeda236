#include "game/tools/UI_DataEditorScript.h"
#include "engine/base/Strings.h"
#include "engine/ui/Input.h"
#include "engine/ui/InputField.h"

Fields UI_DataEditorScript::Bound()
{
    return UI_FloatingBuildingPanel_BaseScript::Bound()
        + Fields { FIELD(m_TileDataText), FIELD(m_HeightField), ACTION(UpdateHeight), ACTION(Deactivate) };
}

void UI_DataEditorScript::Select(SceneObject& selected)
{
    m_CurrentWorldSpaceAnchor = &selected;
    m_TileDataText->SetText(selected.Name());
    m_HeightField->SetText(fmt::format("{}", selected.Position().y));
    Object().SetActive(true);
}

void UI_DataEditorScript::OnUpdate()
{
    if (Input::IsKeyHeld(Input::EnterKey))
        UpdateHeight();
}

void UI_DataEditorScript::UpdateHeight()
{
    auto height = ToNumber<float>(m_HeightField->GetText());
    auto selected = m_CurrentWorldSpaceAnchor;
    if (selected && height && std::isfinite(*height))
        selected->SetPosition({ selected->Position().x, *height, selected->Position().z });
}
