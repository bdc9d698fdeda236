/*
 * Keeps the live player record and turns each change of it into work for storage. A setter writes
 * the field and, where the value also stands in the player's database row, notes it with
 * UpdateUserStructure; then it flags the save units concerned, and the disk write itself waits.
 * OnLateUpdate writes the flagged units together once the record is ready, then tells CloudCopy to
 * check for its own work. The Increment and Decrement forms for gems, seasonal and prestige
 * currency go through Sum and raise the event; the plain setters of these store what they are
 * given and raise none.
 */
#include "game/player/UserAccountManager.h"
#include "engine/platform/Services.h"
#include "game/core/GlobalEvents/Facilities.h"
#include "game/core/GlobalEvents/Gems.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/economy/BoostType.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/Quillfen_HalvexAnalyticsInterface.h"
#include "game/player/CloudCopy.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/SocialNetworkEnum.h"
#include "game/player/UserData.h"

COMPONENT(UserAccountManager);

// The order of the members matters: m_Record is declared before m_UserData, so the object exists
// when the reference is bound to it. The reference stays with that one object, so a new player
// must be assigned into it, as UserData::Reset does, and m_Record never pointed elsewhere.
UserAccountManager::UserAccountManager()
    : m_Record(std::make_unique<UserData>())
    , m_UserData(*m_Record)
{
}

// Defined here because the header only declares UserData, and unique_ptr needs the complete type
// to delete it.
UserAccountManager::~UserAccountManager() = default;

void UserAccountManager::OnEnable()
{
    Singleton::OnEnable();
    // SetHQLevel does not raise this event itself, so a level is reported only when its caller
    // does.
    Listen<&UserAccountManager::Analytics_UpdateHQLevel>(GlobalEvents::OnHQLevelChanged);
}

// After everything that changes the record in this frame.
void UserAccountManager::OnLateUpdate()
{
    // Until the record is loaded it holds the defaults of a new player, and a save would put these
    // over the stored ones. Flags set before that are kept and written in the first frame in which
    // it is ready.
    if (!m_UserData.m_IsReady)
        return;
    SaveLocally();
    // Told in every frame with a ready record, even when no unit was flagged for the disk, since
    // deferred changes may be waiting there.
    CloudCopy::Tell(&CloudCopy::CheckSaveToCloud);
}

void UserAccountManager::SaveLocally()
{
    if (m_LocalSaves.none())
        return;
    // The flags are taken and cleared before the first Save, so a unit flagged while the loop runs
    // keeps its flag for the next frame.
    auto flagged = std::exchange(m_LocalSaves, {});
    // The position of a bit is the number of its SaveFileType, as TriggerLocalSaveNow sets it. Ten
    // changes to one unit in a frame still cost one Save.
    for (size_t unit = 0; unit < flagged.size(); ++unit)
        if (flagged[unit])
            m_UserData.Save(SaveFileType(unit));
    Services::The().preferences.Commit(); // a power cut takes a few frames at most
}

// What was changed since then is saved before the record goes: the game may be started anew at any point of a frame.
void UserAccountManager::OnDisable()
{
    if (m_UserData.m_IsReady)
        SaveLocally();
}

// Several levels bought after each other are reported once.
void UserAccountManager::Analytics_UpdateHQLevel()
{
    // Cancelling first starts the wait anew. With events at 0, 3 and 6, the single report goes out
    // at 11, in the time units of CallLater.
    CancelLater<&UserAccountManager::SendHQLevel>();
    CallLater<&UserAccountManager::SendHQLevel>(5);
}

void UserAccountManager::SendHQLevel()
{
    // The level is read when the call fires, so the report holds the last one reached, not the one
    // that began the wait.
    Quillfen_HalvexAnalyticsInterface::HQLevel(m_UserData.m_Level);
}

bool UserAccountManager::IsUserDataReady()
{
    // HasInstance is asked first, so this static method can be called while no manager exists and
    // then gives false.
    return HasInstance() && Instance()->m_UserData.m_IsReady;
}

const std::string& UserAccountManager::GetUID() const
{
    return m_UserData.m_UniqueUserID;
}

std::string_view UserAccountManager::GetShownName() const
{
    std::string_view name = m_UserData.m_UserName;
    // The marker is replaced only for showing; the record keeps it. The view may point into
    // m_UserName, so it must not be kept beyond the next change of name.
    return name == UserData::NewUser ? Global_Localisation::GetText("PLAYER_WITHOUT_NAME") : name;
}

void UserAccountManager::UpdateUserName(const std::string& newName)
{
    // The name goes straight to the preferences, from where UpdateFromLocal reads it back. The
    // event comes last, so that listeners already find the new name in the record.
    PlayerPreferenceInterface::Instance()->SetPlayerName(newName);
    m_UserData.m_UserName = newName;
    GlobalEvents::SendNameChanged();
}

void UserAccountManager::UserSocialLogin(SocialNetworkEnum type, const std::string& socialId)
{
    // For NONE the id becomes "-1" whatever was passed. The lines below read m_SocialId instead of
    // the parameter, so the preference and the row get this same id.
    m_UserData.SetSocialLogin(type, type == SocialNetworkEnum::NONE ? "-1" : socialId);
    PlayerPreferenceInterface::Instance()->SetSocialLogin(type, m_UserData.m_SocialId);
    m_UserData.UpdateUserStructure(EnumUserStructure::sType, std::string(EnumName(type)));
    m_UserData.UpdateUserStructure(EnumUserStructure::sId, m_UserData.m_SocialId);
    TriggerCloudSaveNow(SaveFileType::USER);
}

namespace {

template <class Quantities> void AddOwned(Quantities& owned, const std::string& techName)
{
    // Adding "A", "A" and "B" to an empty list leaves A with 2 and B with 1. A name never gets a
    // second entry here, which QuantityOf in UserData.cpp relies on when it stops at the first
    // match.
    for (auto& each : owned)
        if (each.m_TechName == techName) {
            ++each.m_QuantityOwned;
            return;
        }
    owned.push_back({ techName, 1 });
}

// Beyond the largest number a purse would begin again below 0.
int Sum(int purse, int amount)
{
    // The addition is done in 64 bits, as an int overflow would be undefined. 2147483000 + 1000
    // gives 2147483647, and 5 - 8 gives 0.
    return int(std::clamp<int64_t>(int64_t(purse) + amount, 0, std::numeric_limits<int>::max()));
}

template <class Values> bool IsUnlocked(const Values& unlocks, int index)
{
    // The sign is tested before the cast, as -1 would become a huge size_t. A negative index or
    // one past the end counts as locked, and index 0 is open even while the list is empty.
    return index == 0 || (index > 0 && size_t(index) < unlocks.size() && unlocks[index] == 1); // the first one is given
}

}

// Only sets flags, so it may be called many times in a frame. Code that changes m_UserData
// directly has to call this, or one of the triggers, for the change to be stored.
void UserAccountManager::Changed(std::initializer_list<SaveFileType> units)
{
    for (SaveFileType unit : units) {
        TriggerLocalSaveNow(unit);
        TriggerCloudSaveNow(unit);
    }
}

void UserAccountManager::TriggerCloudSaveNow(SaveFileType unit)
{
    CloudCopy::Tell(&CloudCopy::SetIsChanged, unit);
}

void UserAccountManager::TriggerCloudSaveDeferred(SaveFileType unit)
{
    CloudCopy::Tell(&CloudCopy::SendWithInterval, unit);
}

// ---- Koins, gems, sparks

const ZimzimNumber& UserAccountManager::GetKoins() const
{
    return m_UserData.m_Koins;
}

void UserAccountManager::SetKoins(const ZimzimNumber& newKoins)
{
    // Koins are not noted for the row here: UserData::UpdateUserStructure adds their current value
    // to each other change.
    m_UserData.m_Koins = newKoins;
    TriggerLocalSaveNow(SaveFileType::USER);
    TriggerCloudSaveDeferred(SaveFileType::USER); // changes with every tap
}

int UserAccountManager::GetGems() const
{
    return m_UserData.m_Gems;
}

void UserAccountManager::SetGems(int newGems)
{
    m_UserData.m_Gems = newGems;
    m_UserData.UpdateUserStructure(EnumUserStructure::gems, newGems);
    Changed({ SaveFileType::USER });
}

void UserAccountManager::IncrementGems(int amount)
{
    // The event follows the setter, so a listener that calls GetGems sees the new number.
    SetGems(Sum(m_UserData.m_Gems, amount));
    GlobalEvents::SendGemsChanged();
}

void UserAccountManager::DecrementGems(int amount)
{
    // Taking 8 from a purse of 5 leaves 0 and reports nothing, so the caller must find out
    // beforehand whether the player can pay.
    IncrementGems(-amount);
}

int UserAccountManager::GetSeasonalCurrency() const
{
    return m_UserData.m_SeasonalCurrency;
}

void UserAccountManager::SetSeasonalCurrency(int value)
{
    m_UserData.m_SeasonalCurrency = value;
    m_UserData.UpdateUserStructure(EnumUserStructure::seaCurr, value);
    Changed({ SaveFileType::SEASONAL_CURRENCY, SaveFileType::USER });
}

void UserAccountManager::IncrementSeasonalCurrency(int amount)
{
    SetSeasonalCurrency(Sum(m_UserData.m_SeasonalCurrency, amount));
    GlobalEvents::SendSeasonalCurrencyChanged();
}

void UserAccountManager::DecrementSeasonalCurrency(int amount)
{
    IncrementSeasonalCurrency(-amount);
}

int UserAccountManager::GetAvailablePrestigeCurrency() const
{
    return m_UserData.m_AvailablePrestigeCurrency;
}

void UserAccountManager::SetAvailablePrestigeCurrency(int value)
{
    m_UserData.m_AvailablePrestigeCurrency = value;
    m_UserData.UpdateUserStructure(EnumUserStructure::curSpark, value);
    Changed({ SaveFileType::USER, SaveFileType::PRESTIGE_CURRENCY });
}

int UserAccountManager::GetLifetimePrestigeCurrency() const
{
    return m_UserData.m_LifetimePrestigeCurrency;
}

void UserAccountManager::SetLifetimePrestigeCurrency(int value)
{
    m_UserData.m_LifetimePrestigeCurrency = value;
    m_UserData.UpdateUserStructure(EnumUserStructure::allSpark, value);
    Changed({ SaveFileType::USER, SaveFileType::PRESTIGE_CURRENCY });
}

void UserAccountManager::IncrementPrestigeCurrency(int amount)
{
    // With 30 available and 100 in the lifetime total, 20 more makes 50 and 120. The event is
    // raised once, after both are set.
    SetAvailablePrestigeCurrency(Sum(m_UserData.m_AvailablePrestigeCurrency, amount));
    SetLifetimePrestigeCurrency(Sum(m_UserData.m_LifetimePrestigeCurrency, amount));
    GlobalEvents::SendPrestigeCurrencyChanged();
}

void UserAccountManager::DecrementPrestigeCurrency(int amount)
{
    // Does not go through IncrementPrestigeCurrency with a negative amount, since that would lower
    // the lifetime total as well.
    SetAvailablePrestigeCurrency(Sum(m_UserData.m_AvailablePrestigeCurrency, -amount));
    GlobalEvents::SendPrestigeCurrencyChanged();
}

// ---- Levels

int UserAccountManager::GetHQLevel() const
{
    return m_UserData.m_Level;
}

void UserAccountManager::SetHQLevel(int level)
{
    m_UserData.m_Level = level;
    m_UserData.UpdateUserStructure(EnumUserStructure::lv, level);
    Changed({ SaveFileType::USER });
}

const ZimzimNumber& UserAccountManager::GetLastUpdatedPassiveRate() const
{
    return m_UserData.m_LastUpdatedPassiveRate;
}

void UserAccountManager::SetLastUpdatedPassiveRate(const ZimzimNumber& newRate)
{
    // Saved like the Koins: to the disk with this frame, to the cloud with the interval. GetRow
    // takes the rate directly from the record.
    m_UserData.m_LastUpdatedPassiveRate = newRate;
    TriggerLocalSaveNow(SaveFileType::USER);
    TriggerCloudSaveDeferred(SaveFileType::USER);
}

void UserAccountManager::SetFacilityLevel(int level, int index)
{
    // The index is the position of the facility in the game settings, in which order MakeEntries
    // builds the list. at() throws for any other index before anything has changed. The database
    // values are keyed by name instead.
    FacilitySaveData& facility = m_UserData.m_AllFacilityData.at(index);
    facility.m_FacilityLevel = level;
    m_UserData.UpdateFacilitiesStructure(facility.m_FacilityName, level);
    Changed({ SaveFileType::FACILITIES });
}

int UserAccountManager::GetTotalFacilitylevel() const
{
    int total = 0;
    // Adds up the ordinary levels only, not the prestige levels: 3, 0 and 4 give 7. Before the
    // entries are made the sum is 0.
    for (const auto& facility : m_UserData.m_AllFacilityData)
        total += facility.m_FacilityLevel;
    return total;
}

int UserAccountManager::GetFacilityPrestigeLevel(int whichFac) const
{
    // The array has a fixed length of 25, so 0 to 24 are valid and at() throws for the rest.
    return m_UserData.m_FacilitiesPrestigeLevel.at(whichFac);
}

void UserAccountManager::SetFacilityPrestigeLevel(int whichFac, int newLevel)
{
    m_UserData.m_FacilitiesPrestigeLevel.at(whichFac) = newLevel;
    Changed({ SaveFileType::PRESTIGE_FAC_LEVEL });
}

int UserAccountManager::GetBoostLevel(BoostType type) const
{
    // MakeEntries adds one entry for each BoostType in numeric order, so the enum value is the
    // position. While the list is still empty, at() throws.
    return m_UserData.m_AllBoostData.at(size_t(type)).m_BoostLevel;
}

void UserAccountManager::SetBoostLevel(BoostType type, int newLevel)
{
    m_UserData.m_AllBoostData.at(size_t(type)).m_BoostLevel = newLevel;
    Changed({ SaveFileType::BOOST });
    GlobalEvents::SendBoostUpdated();
}

// ---- Buildings and troops

int UserAccountManager::GetTotalTroopPlaced() const
{
    return m_UserData.m_TotalTroopPlaced;
}

void UserAccountManager::SetTotalTroopPlaced(int total)
{
    // The total is independent of the list of troops: AddPlacedTroop does not move it, so a caller
    // that places a troop sets both.
    m_UserData.m_TotalTroopPlaced = total;
    m_UserData.UpdateUserStructure(EnumUserStructure::totTroopPlaced, total);
    Changed({ SaveFileType::TROOPS, SaveFileType::USER });
}

int UserAccountManager::GetTotalTroopBought() const
{
    return m_UserData.m_TotalTroopBought;
}

void UserAccountManager::SetTotalTroopBought(int total)
{
    m_UserData.m_TotalTroopBought = total;
    m_UserData.UpdateUserStructure(EnumUserStructure::totTroopBought, total);
    Changed({ SaveFileType::TROOPS, SaveFileType::USER });
}

int UserAccountManager::GetTotalBuildingPlaced() const
{
    return m_UserData.m_TotalBuildingPlaced;
}

void UserAccountManager::SetTotalBuildingPlaced(int total)
{
    m_UserData.m_TotalBuildingPlaced = total;
    m_UserData.UpdateUserStructure(EnumUserStructure::totBuildingPlaced, total);
    Changed({ SaveFileType::BUILDINGS, SaveFileType::USER });
}

int UserAccountManager::GetTotalBuildingBought() const
{
    return m_UserData.m_TotalBuildingBought;
}

void UserAccountManager::SetTotalBuildingBought(int total)
{
    m_UserData.m_TotalBuildingBought = total;
    m_UserData.UpdateUserStructure(EnumUserStructure::totBuildingBought, total);
    Changed({ SaveFileType::BUILDINGS, SaveFileType::USER });
}

void UserAccountManager::AddOwnedTroop(const std::string& techName)
{
    AddOwned(m_UserData.m_AllTroopData.m_AllOwnedTroops, techName);
    Changed({ SaveFileType::TROOPS });
}

void UserAccountManager::AddPlacedTroop(std::shared_ptr<TroopCreatedData> troop)
{
    // The record shares the object with whoever else holds the pointer, so a later change to the
    // troop shows here at once but needs its unit flagged again. It must not be null, as the
    // counts in UserData dereference each entry.
    m_UserData.m_AllTroopData.m_AllCreatedTroopData.push_back(std::move(troop));
    Changed({ SaveFileType::TROOPS });
}

void UserAccountManager::AddOwnedBuilding(const std::string& techName)
{
    AddOwned(m_UserData.m_AllBuildingData.m_AllOwnedBuildings, techName);
    Changed({ SaveFileType::BUILDINGS });
}

void UserAccountManager::AddPlacedBuilding(std::shared_ptr<BuildingCreatedData> building)
{
    m_UserData.m_AllBuildingData.m_AllCreatedBuildingData.push_back(std::move(building));
    Changed({ SaveFileType::BUILDINGS });
}

void UserAccountManager::RemovePlacedBuildingData(const std::shared_ptr<BuildingCreatedData>& building)
{
    // Compares pointers, not contents: of two towers with the same name only the one passed goes.
    // The owned quantity of that kind is left as it is.
    std::erase(m_UserData.m_AllBuildingData.m_AllCreatedBuildingData, building);
    Changed({ SaveFileType::BUILDINGS });
}

// ---- Skins

int UserAccountManager::GetSelectedIslandSkin() const
{
    return m_UserData.m_SelectedIslandSkin;
}

void UserAccountManager::SetSelectedIslandSkin(int whichSkin)
{
    // This skin is part of the player's row, so USER is flagged along with the unit of the skins.
    m_UserData.m_SelectedIslandSkin = whichSkin;
    m_UserData.UpdateUserStructure(EnumUserStructure::islandSkin, whichSkin);
    Changed({ SaveFileType::USER, SaveFileType::ISLAND_CUSTOMIZATION });
}

bool UserAccountManager::GetIslandSkinUnlocked(int index) const
{
    return IsUnlocked(m_UserData.m_IslandSkinUnlocks, index);
}

void UserAccountManager::SetIslandSkinUnlocked(int index, int value)
{
    // Only the value 1 reads as unlocked later. at() limits the index to the skins in the
    // settings, for which MakeEntries made the list.
    m_UserData.m_IslandSkinUnlocks.at(index) = value;
    Changed({ SaveFileType::ISLAND_CUSTOMIZATION });
}

int UserAccountManager::GetSelectedIslandHeadSkin() const
{
    return m_UserData.m_SelectedIslandHeadSkin;
}

void UserAccountManager::SetSelectedIslandHeadSkin(int whichSkin)
{
    // The head skin is not part of the row, so its own unit is enough.
    m_UserData.m_SelectedIslandHeadSkin = whichSkin;
    Changed({ SaveFileType::ISLAND_HEAD_CUSTOMIZATION });
}

bool UserAccountManager::GetIslandHeadSkinUnlocked(int index) const
{
    return IsUnlocked(m_UserData.m_IslandHeadSkinUnlocks, index);
}

void UserAccountManager::SetIslandHeadSkinUnlocked(int index, int value)
{
    m_UserData.m_IslandHeadSkinUnlocks.at(index) = value;
    Changed({ SaveFileType::ISLAND_HEAD_CUSTOMIZATION });
}

// ---- Progress

void UserAccountManager::SaveProgress(SaveFileType unit, bool isCollectReward)
{
    // The disk gets the progress with this frame in either case; the flag decides only how soon
    // the cloud does.
    TriggerLocalSaveNow(unit);
    if (isCollectReward)
        TriggerCloudSaveNow(unit);
    else
        TriggerCloudSaveDeferred(unit);
}
