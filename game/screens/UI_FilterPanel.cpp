#include "game/screens/UI_FilterPanel.h"
#include "engine/ui/Input.h"
#include "game/core/GlobalEvents/Buildings.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/core/GlobalEvents/Troops.h"
#include "game/core/GlobalEvents/Tutorial.h"
#include "game/player/PlayerPreference.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/screens/UI_Buildings.h"
#include "game/screens/UI_Troops.h"
#include "game/ui/PlayerUIManager.h"

COMPONENT(UI_FilterPanel);
COMPONENT(UI_FilterButtons);

Fields UI_FilterPanel::Bound()
{
    return { FIELD(m_TroopTypeFilter), FIELD(m_BuildingTypeFilter), FIELD(m_Panel), FIELD(m_FilterButton),
        FIELD(m_BuildingUI), FIELD(m_TroopUI), ACTION(ToggleFilterPanel), ACTION(ClearFilters) };
}

void UI_FilterPanel::OnAwake()
{
    Singleton::OnAwake();
    for (auto* event : { &GlobalEvents::OnNewBuildingPurchased, &GlobalEvents::OnBuyTroop,
             &GlobalEvents::OnPrestigeDataSet, &GlobalEvents::OnHQLevelChanged })
        ListenForLife<&UI_FilterPanel::RefreshFilteredResults>(*event);
    ListenForLife<&UI_FilterPanel::HandleTutorialStage>(GlobalEvents::OnTutorialStageComplete);
}

// ---- Showing

void UI_FilterPanel::ToggleFilterPanel()
{
    if (m_Panel->IsActiveSelf())
        return HideFilterPanel();
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISlideSmall);
    m_Panel->SetActive(true);
    m_FilterButton->ToggleBackingSprite(true);
}

void UI_FilterPanel::HideFilterPanel()
{
    if (!m_Panel->IsActiveSelf())
        return;
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISlideSmall);
    m_Panel->SetActive(false);
    m_FilterButton->ToggleBackingSprite(false);
}

void UI_FilterPanel::OnUpdate()
{
    if (!m_Panel->IsActiveSelf() || PlayerUIManager::Instance()->m_TooltipOpen)
        return;
    for (const Touch& touch : Input::Touches())
        if (touch.phase == Touch::Phase::Began && !Rect::Of(*m_Panel)->Contains(touch.position)
            && !Rect::Of(m_FilterButton->Object())->Contains(touch.position))
            return HideFilterPanel();
}

// ---- Filling the lists

void UI_FilterPanel::ShowList(int tab)
{
    m_IsForTroops = tab == UI_BottomSlidingPanel::TROOPS;
    m_TroopTypeFilter->SetActive(m_IsForTroops);
    m_BuildingTypeFilter->SetActive(!m_IsForTroops);
    if (m_IsOld[m_IsForTroops])
        OnFilterChanged();
    Changed();
}

void UI_FilterPanel::RefreshFilteredResults()
{
    m_IsOld[0] = m_IsOld[1] = true;
    auto menu = UI_BottomSlidingPanel::Instance();
    if (menu->m_IsPanelOpen
        && (menu->m_SelectedIndex == UI_BottomSlidingPanel::BUILDINGS
            || menu->m_SelectedIndex == UI_BottomSlidingPanel::TROOPS))
        OnFilterChanged();
}

void UI_FilterPanel::ClearFilters()
{
    Current() = { .availability = Current().availability, .colour = Current().colour };
    OnFilterChanged();
}

// What the player chose before the lists heeded it does not surprise him now.
void UI_FilterPanel::HandleTutorialStage(int stage)
{
    constexpr int Last = 6;
    if (stage >= Last)
        for (auto& filter : m_Filters)
            filter.availability = AvailabilityType::UNLOCKED;
    RefreshFilteredResults();
}

void UI_FilterPanel::OnFilterChanged()
{
    m_IsOld[m_IsForTroops] = false;
    auto fill
        = [&](auto tab) { PlayerPreference::IsTutorialOver() ? tab->Populate(Current()) : tab->TutorialFilter(); };
    m_IsForTroops ? fill(m_TroopUI) : fill(m_BuildingUI);
    Changed();
}

// ---- A choice

Fields UI_FilterButtons::Bound()
{
    return { Field::Of("m_CurrentRace", m_Value.race, false), Field::Of("m_CurrentTroopType", m_Value.troopType, false),
        Field::Of("m_CurrentBuildingType", m_Value.buildingType, false),
        Field::Of("m_AvailabilityType", m_Value.availability, false), Field::Of("m_ColourType", m_Value.colour, false),
        FIELD(m_Backing) };
}

void UI_FilterButtons::OnEnable()
{
    Listen<&UI_FilterButtons::OnButtonClicked>(Object().Get<UI_Button>()->Clicked);
    Listen<&UI_FilterButtons::ShowWhetherChosen>(UI_FilterPanel::Instance()->Changed);
    ShowWhetherChosen();
}

template <class Change> void UI_FilterButtons::ForItsKind(Change change)
{
    ItemFilter& current = UI_FilterPanel::Instance()->Current();
    if (m_Value.race != TroopRace::Unset)
        change(current.race, m_Value.race);
    else if (m_Value.troopType != TroopType::Unset)
        change(current.troopType, m_Value.troopType);
    else if (m_Value.buildingType != BuildingType::Unset)
        change(current.buildingType, m_Value.buildingType);
    else if (m_Value.availability != AvailabilityType::Unset)
        change(current.availability, m_Value.availability);
    else
        change(current.colour, m_Value.colour);
}

void UI_FilterButtons::OnButtonClicked()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
    ForItsKind([](auto& current, auto own) { current = current == own ? decltype(own)() : own; });
    UI_FilterPanel::Instance()->OnFilterChanged();
}

void UI_FilterButtons::ShowWhetherChosen()
{
    ForItsKind([&](auto& current, auto own) { m_Backing->SetActive(current == own); });
}
