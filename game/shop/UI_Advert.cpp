/*
 * Shows a card for a gem item that the player lacks and reports whether he looked at it long
 * enough. Initialise keeps the reply, picks the item and starts the countdown. m_Seconds links the
 * rest: CountDown lowers it, Close waits for its 0, and OnDestroy turns it into the answer.
 */
#include "game/shop/UI_Advert.h"
#include "engine/base/Random.h"
#include "game/core/PrefabDataManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/troops/TroopDataManager.h"
#include "game/ui/UI_Panel.h"
#include "game/world/BuildingDataManager.h"

COMPONENT(UI_Advert);

Fields UI_Advert::Bound()
{
    return { FIELD(m_Icon), FIELD(m_NameText), FIELD(m_DescriptionText), FIELD(m_CountText), FIELD(m_Hint),
        FIELD(m_Seconds), ACTION(Close) };
}

void UI_Advert::Open(const Reply<Nothing>& watched)
{
    // If no card opens, no OnDestroy will answer, so the failure is reported here.
    if (!UI_Panel::HasInstance() || !UI_Panel::Instance()->Open<UI_Advert>(watched))
        watched.Give({ Outcome::Failed });
}

void UI_Advert::Initialise(Reply<Nothing> watched)
{
    m_Watched = std::move(watched);
    ChooseItem();
    Start(CountDown());
}

void UI_Advert::ChooseItem()
{
    const UserData& player = UserAccountManager::Instance()->m_UserData;
    std::vector<std::pair<RewardTypeEnum, std::string>> missing;
    for (const auto& troop : TroopDataManager::Instance()->m_GemItems)
        if (player.GetSpecificTroopOwnedCount(troop) == 0)
            missing.emplace_back(RewardTypeEnum::TROOPS, troop);
    for (const auto& building : BuildingDataManager::Instance()->m_GemItems)
        if (player.GetSpecificBuildingOwnedCount(building) == 0)
            missing.emplace_back(RewardTypeEnum::BUILDINGS, building);
    if (missing.empty()) // he has them all
        missing.emplace_back(RewardTypeEnum::TROOPS, TroopDataManager::Instance()->m_GemItems.front());
    // Troops and buildings share one list, so with three troops and one building missing, the
    // building comes up one time in four. The fallback above keeps the list from being empty here.
    const auto& [kind, name] = missing[size_t(Random::Range(0, int(missing.size())))];
    m_Icon->SetSprite(PrefabDataManager::Instance()->GetIconSprite(kind, name));
    m_NameText->SetText(Global_Localisation::GetText(name + "_NAME"));
    m_DescriptionText->SetText(Global_Localisation::GetText(name + "_DESC"));
}

Routine UI_Advert::CountDown()
{
    // Counts in the member itself, as Close and OnDestroy read it. From 3 it shows 3, 2 and 1, a
    // second each.
    for (; m_Seconds > 0; --m_Seconds) {
        m_CountText->SetText(m_Seconds);
        co_await Seconds(1);
    }
    m_CountText->Object().Parent()->SetActive(false);
    m_Hint->SetActive(true);
}

void UI_Advert::Close()
{
    if (m_Seconds == 0)
        UI_Panel::Instance()->OnCloseBtnClicked();
}

void UI_Advert::OnDestroy()
{
    // m_Watched is empty if Initialise never ran.
    if (m_Watched)
        m_Watched->Give({ m_Seconds == 0 ? Outcome::Found : Outcome::Absent });
}
