/*
 * Turns presses into global events and does not change the building itself. What can be pressed is
 * worked out anew from the building that BuildingPlacement holds as selected, on enabling and
 * whenever one is moved or selected. While the bar is enabled, an optional view button sits higher
 * by m_BarRise.
 */
#include "game/ui/UI_BuildingEdit.h"
#include "game/core/GlobalEvents/Buildings.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Swell.h"
#include "game/world/BuildingPlacement.h"
#include "game/world/Building_DataScript.h"
#include "game/world/UnconfirmedBuildingComponent.h"

COMPONENT(UI_BuildingEdit);

Fields UI_BuildingEdit::Bound()
{
    return { FIELD(m_ConfirmButton), FIELD(m_RotateButton), FIELD(m_RemoveButton), FIELD(m_ConfirmButtonText),
        FIELD(m_RotateButtonText), FIELD(m_RemoveButtonText), OPTIONAL(m_ViewButton), FIELD(m_BarRise),
        FIELD(originalTextColor) };
}

void UI_BuildingEdit::OnEnable()
{
    Listen<&UI_BuildingEdit::HandleBuildingConfirmed>(m_ConfirmButton->Clicked);
    Listen<&UI_BuildingEdit::HandleBuildingRotate>(m_RotateButton->Clicked);
    Listen<&UI_BuildingEdit::HandleBuildingRemoved>(m_RemoveButton->Clicked);
    Listen<&UI_BuildingEdit::UpdateButtonsInteractability>(GlobalEvents::OnBuildingMoved);
    Listen<&UI_BuildingEdit::UpdateButtonsInteractability>(GlobalEvents::OnSelectBuilding);
    // The events tell only of later changes, so what is already selected is read once here.
    UpdateButtonsInteractability();
    if (m_ViewButton)
        m_ViewButton->SetPosition(m_ViewButton->Position() + Vector2(0, m_BarRise));
}

void UI_BuildingEdit::OnDisable()
{
    // Has to take back exactly what OnEnable added. Both shift the current position, so a changed
    // m_BarRise in between, or one without the other, would leave the button displaced.
    if (m_ViewButton)
        m_ViewButton->SetPosition(m_ViewButton->Position() - Vector2(0, m_BarRise));
}

void UI_BuildingEdit::UpdateButtonsInteractability()
{
    auto building = BuildingPlacement::Instance()->GetSelectedInstanceBuilding();
    // Without a selection both are false, and the && keeps the components from being looked up on
    // nothing.
    bool fits = building && building->Get<Building_DataScript>()->IsBuildingProperlyPlaced(),
         isNew = building && building->Get<UnconfirmedBuildingComponent>();
    // A building that still has its UnconfirmedBuildingComponent can be confirmed or turned, but
    // not removed.
    const std::tuple<Ref<UI_Button>, Ref<Text>, bool> buttons[] = {
        { m_ConfirmButton, m_ConfirmButtonText, bool(building) }, // where it doesn't fit, a press says so
        { m_RotateButton, m_RotateButtonText, bool(building) },
        { m_RemoveButton, m_RemoveButtonText, building && !isNew },
    };
    for (const auto& [button, name, isUsable] : buttons) {
        button->SetInteractable(isUsable);
        name->SetColour(isUsable ? originalTextColor : Colour(0, 0, 0));
    }
    // With nothing selected the button is already not interactable, so it isn't darkened as well.
    // A selected building on a bad spot darkens it but leaves it pressable.
    m_ConfirmButton->SetAffordable(fits || !building);
    m_ConfirmButton->Object().Get<UI_Swell>()->SetEnabled(fits);
}

void UI_BuildingEdit::HandleBuildingConfirmed()
{
    auto building = BuildingPlacement::Instance()->GetSelectedInstanceBuilding();
    // The button can be pressed on a bad spot, so the refusal has to come here, before the sound
    // and the events.
    if (building && !building->Get<Building_DataScript>()->IsBuildingProperlyPlaced())
        return PlayerUIManager::Refuse("BUILD_PLACEMENT_NOROOM");
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    // Listeners choose the stage before, at or after the confirmation, so the order of the three
    // must stay.
    GlobalEvents::SendPreConfirmBuildingEvent();
    GlobalEvents::SendConfirmBuildingEvent();
    GlobalEvents::SendConfirmBuildingCompleteEvent();
}

void UI_BuildingEdit::HandleBuildingRotate()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
    GlobalEvents::SendRotateBuildingEvent();
}

void UI_BuildingEdit::HandleBuildingRemoved()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIBack);
    GlobalEvents::SendRemoveBuildingEvent();
}
