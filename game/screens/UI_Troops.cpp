#include "game/screens/UI_Troops.h"
#include "game/core/PrefabDataManager.h"
#include "game/economy/Payment.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserData.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/screens/UI_Popup_ItemInfo.h"
#include "game/troops/TroopDataManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_Popup.h"

COMPONENT(UI_Troops);
COMPONENT(UI_Troops_ItemBar);

const std::vector<TroopUnlockData>& UI_Troops::Catalogue() const
{
    return TroopDataManager::Instance()->m_UnlockData;
}

const ZimzimNumber& UI_Troops::Price() const
{
    return TroopDataManager::Instance()->GetNextTroopCost();
}

bool UI_Troops::HasAnythingToSell() const // once there is a house for them
{
    return std::ranges::any_of(Catalogue(), &TroopUnlockData::IsTroopUnlocked);
}

bool UI_Troops::IsListed(const TroopUnlockData& troop) const
{
    return troop.m_UnlockCondition == TroopUnlockCondition::BARRACKREQUIRED;
}

bool UI_Troops::Passes(const TroopUnlockData& troop, const ItemFilter& filter) const
{
    return (filter.troopType == TroopType::Unset || troop.m_Flying == (filter.troopType == TroopType::AIR))
        && filter.Passes(troop, troop.IsTroopUnlocked());
}

void UI_Troops::FillRow(SceneObject& row, const TroopUnlockData& troop)
{
    row.Get<UI_Troops_ItemBar>()->Initialise(troop);
}

std::string_view UI_Troops::WhyEmpty() const
{
    return HasAnythingToSell() ? "FILTER_NORESULT_TROOP" : "MENU_TROOPS_NOHOUSE";
}

// ---- A row

void UI_Troops_ItemBar::Initialise(const TroopUnlockData& unlockData)
{
    using Texts = Global_Localisation;
    m_UnlockData = unlockData;
    const std::string& name = m_UnlockData.m_TechnicalName;
    const UserData& player = UserAccountManager::Instance()->m_UserData;
    Show({ .name = name,
        .icon = PrefabDataManager::Instance()->LoadTroopSprite(name),
        .owned = player.GetSpecificTroopOwnedCount(name),
        .placed = player.GetSpecificTroopPlacedCount(name),
        .buy = Texts::GetText("MENU_TROOP_BUTTON_BUY"),
        .price = TroopDataManager::Instance()->GetNextTroopCost(),
        .locked = m_UnlockData.IsTroopUnlocked() ? "" : m_UnlockData.m_UnlockConditionText,
        .goal = Texts::GetText("MENU_BUILD_BUTTON_BUY") });
}

void UI_Troops_ItemBar::ShowInfo()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    UI_Panel::Instance()->Open<UI_Popup_ItemInfo>(m_UnlockData);
}

void UI_Troops_ItemBar::Buy()
{
    using Texts = Global_Localisation;
    auto troops = TroopDataManager::Instance();
    if (!m_UnlockData.IsTroopUnlocked())
        return PlayerUIManager::Instance()->AddErrorMessage(m_UnlockData.m_UnlockConditionText, true);
    if (!Payment::CanPayKoins(troops->GetNextTroopCost()))
        return;
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIActivateSpecialAbility);
    // The row may show another troop by the time of the answer.
    const std::string& name = m_UnlockData.m_TechnicalName;
    UI_Popup::Ask({ .title = Texts::GetText("POPUP_CONFIRMPURCHASE_TITLE"),
        .message = Texts::GetText("POPUP_CONFIRMPURCHASE_DESC", Texts::GetText(name + "_NAME")),
        .picture = PrefabDataManager::Instance()->LoadTroopSprite(name),
        .yes = { .action = To<&TroopDataManager::BuyTroop>(troops.Get(), name) },
        .no = Dialog::No() });
}
