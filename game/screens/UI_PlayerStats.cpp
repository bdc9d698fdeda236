/*
 * Fills the statistics popup in one pass from the managers and the player's data: first the player
 * and his town, then the figures, then a cell for each facility and owned kind. Nothing here
 * listens for changes, so the values stay as they were when Initialise ran. The cells are created
 * from two templates; a facility's cell draws itself, while an item's cell is given its picture
 * from outside.
 */
#include "game/screens/UI_PlayerStats.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/economy/FacilitiesManager.h"
#include "game/economy/FacilityData.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/progression/AchievementsDataManager.h"
#include "game/world/BuildingDataManager.h"

COMPONENT(UI_PlayerStats);
COMPONENT(UI_PlayerStats_Item);
COMPONENT(UI_PlayerStats_Facility);

using Texts = Global_Localisation;

Fields UI_PlayerStats::Bound()
{
    return { FIELD(m_PlayerName), FIELD(m_TownType), FIELD(m_HQLevel), FIELD(m_AchievementsCompletedNumber),
        FIELD(m_AchievementCompleteSlider), FIELD(m_HQ), FIELD(m_KoinsPerTap), FIELD(m_KoinsPerSecond),
        FIELD(m_CurrentKoinAmount), FIELD(m_CurrentGemAmount), FIELD(m_TotalBuildingCollected),
        FIELD(m_TotalTroopsCollected), FIELD(m_TotalFacilitiesUnlocked), FIELD(m_OfflineKoinStorageTimeLimit),
        FIELD(m_LifetimeSparkEarned), FIELD(m_LifetimeSparkKoinBoost), FIELD(m_BuildingsCollectedTitle),
        FIELD(m_TroopsCollectedTitle), FIELD(m_FacilityParent), FIELD(m_BuildingParent), FIELD(m_TroopParent),
        FIELD(m_ItemDisplayObject), FIELD(m_FacilityDisplayObject) };
}

void UI_PlayerStats::Initialise()
{
    ShowPlayer();
    ShowFigures();
    ShowKinds();
}

// ---- Who he is

void UI_PlayerStats::ShowPlayer()
{
    auto account = UserAccountManager::Instance();
    m_PlayerName->SetText(account->GetShownName());
    m_TownType->SetText(
        fmt::format("{} : {}", Texts::GetText("POPUP_STATS_TOWNTYPE"), Texts::GetText(CalculateTownType())));
    m_HQ->SetSprite(PrefabDataManager::Instance()->LoadHQSprite(account->GetHQLevel()));
    m_HQLevel->SetText(fmt::format("Lv {}", account->GetHQLevel()));

    const auto& achievements = AchievementsDataManager::Instance()->GetAchievements();
    // An achievement counts only when all its stages are cleared; one that is partly done adds
    // nothing.
    auto cleared
        = std::ranges::count_if(achievements, [](auto& each) { return each.second.Saved().m_AllStagesCleared != 0; });
    m_AchievementsCompletedNumber->SetText(fmt::format("{}/{}", cleared, achievements.size()));
    // Taking at least 1 as the divisor keeps an empty catalogue from giving 0 / 0. Otherwise 3
    // cleared of 12 fill 0.25 of the bar.
    m_AchievementCompleteSlider->FillPart(float(cleared) / float(std::max(achievements.size(), size_t(1))));
}

// The people with the most houses on the island; where there are several, all live in harmony.
std::string_view UI_PlayerStats::CalculateTownType() const
{
    // Each building standing counts once, so two of the same kind are two houses. A race without
    // any gets 0 when the map is read below.
    std::map<TroopRace, int> houses;
    for (const auto& building : BuildingDataManager::Instance()->m_AllRuntimeBuildings)
        ++houses[RaceOf(building->m_BuildingData->m_TechName)];
    int smol = houses[TroopRace::SMOL], plem = houses[TroopRace::PLEM], teck = houses[TroopRace::TECK];
    // A race has to lead both others outright. With smol 4, plem 4 and teck 1 no test holds and
    // the town is mixed, as it is on an island with no buildings.
    return smol > std::max(plem, teck) ? "POPUP_STATS_TOWNTYPE_SMOL"
        : teck > std::max(plem, smol)  ? "POPUP_STATS_TOWNTYPE_TECK"
        : plem > std::max(smol, teck)  ? "POPUP_STATS_TOWNTYPE_PLEM"
                                       : "POPUP_STATS_TOWNTYPE_MIX";
}

// ---- Figures

void UI_PlayerStats::ShowFigures()
{
    auto account = UserAccountManager::Instance();
    auto koins = KoinsGenerationManager::Instance();
    // Read once and used for both the total and the boost, so that the two figures belong
    // together.
    int sparks = account->GetLifetimePrestigeCurrency();
    m_KoinsPerTap->SetText(koins->GetFinalActiveRate().GetBigNumberFormat());
    m_KoinsPerSecond->SetText(koins->GetFinalPassiveRate().GetBigNumberFormat());
    m_CurrentKoinAmount->SetText(account->GetKoins().GetBigNumberFormat());
    m_CurrentGemAmount->SetText(account->GetGems());
    m_TotalBuildingCollected->SetText(account->m_UserData.GetNumberOfBuildingsOwned());
    m_TotalTroopsCollected->SetText(account->m_UserData.GetNumberOfTroopsOwned());
    m_TotalFacilitiesUnlocked->SetText(FacilitiesManager::Instance()->GetActiveFacilityCount());
    m_OfflineKoinStorageTimeLimit->SetText(ConvertToTimeFormat(koins->GetCurrentOfflineKoinGenerationMaxDuration()));
    m_LifetimeSparkEarned->SetText(fmt::format("{} {}", sparks, Texts::GetText("GENERAL_SPARKS")));
    // The setting is a divisor: it says how many sparks make one percent, so raising it lowers the
    // boost shown.
    m_LifetimeSparkKoinBoost->SetText(
        fmt::format("{}%", sparks / Global_GameSettings::Instance()->m_PrestigeCurrencyKoinBoost));
}

std::string UI_PlayerStats::ConvertToTimeFormat(int milliseconds)
{
    // Whole minutes are taken first and then split: 5,430,000 ms are 90 minutes, passed on as 1
    // and 30. The 30 seconds left over are dropped, and anything under a minute gives 0 and 0.
    constexpr int Minute = 60000;
    int minutes = milliseconds / Minute;
    return Texts::GetText("POPUP_STATS_MAXOFFLINETIMEDURATION_DESC", minutes / 60, minutes % 60);
}

// ---- What he has

void UI_PlayerStats::ShowKinds()
{
    // Every facility gets a cell, active or not; the index ties the cell to its data and its
    // state.
    for (int i = 0; i < int(Global_GameSettings::Instance()->m_FacilitiesData.size()); ++i)
        Create(m_FacilityDisplayObject, m_FacilityParent)->Get<UI_PlayerStats_Facility>()->Show(i);

    // Buildings and troops differ only in their list, texts, parent and picture. The picture's
    // loader comes in as a pointer to a member of PrefabDataManager, so one body serves both.
    auto show = [&](const auto& owned, const Ref<Text>& title, std::string_view titleId, const Ref<SceneObject>& parent,
                    auto load) {
        // The number is the count of entries in the owned list, which is also the number of cells
        // made below.
        title->SetText(fmt::format(
            "{}({} {})", Texts::GetText(titleId), owned.size(), Texts::GetText("MENU_INVENTORY_PANEL_TOTAL")));
        for (const auto& kind : owned)
            Create(m_ItemDisplayObject, parent)
                ->template Get<UI_PlayerStats_Item>()
                ->m_ItemIcon->SetSprite((PrefabDataManager::Instance().Get()->*load)(kind.m_TechName));
    };
    const auto& player = UserAccountManager::Instance()->m_UserData;
    show(player.m_AllBuildingData.m_AllOwnedBuildings, m_BuildingsCollectedTitle, "POPUP_STATS_BUILDINGSUNLOCKED",
        m_BuildingParent, &PrefabDataManager::LoadBuildingSprite);
    show(player.m_AllTroopData.m_AllOwnedTroops, m_TroopsCollectedTitle, "POPUP_STATS_TROOPSUNLOCKED", m_TroopParent,
        &PrefabDataManager::LoadTroopSprite);
}

void UI_PlayerStats_Facility::Show(int index)
{
    // The icon is set before the test because a locked facility shows it too.
    m_Icon->SetSprite(Global_GameSettings::Instance()->m_FacilitiesData[size_t(index)]->m_IconSprite);
    // The template already has the locked look, so an inactive facility is left as it is. Nothing
    // here turns the lock on again, so Show expects a fresh cell.
    if (!FacilitiesManager::Instance()->IsFacilityActive(index))
        return;
    m_FacilityLockedImage->SetActive(false);
    m_Icon->SetColour({});
    m_Tile->SetSprite(PrefabDataManager::Instance()->GetTileSprite(size_t(index)));
}
