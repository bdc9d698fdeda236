/*
 * Shows each facility as a house or a building site and sells its levels. One index stands for the
 * same facility in the scene's children, the player's records and the definitions of the game
 * settings, so their orders must agree. ShowSavedFacilities sets the scene from the records.
 * UpgradeFacility takes the payment, stores the level and sends the event, which comes back to
 * HandleFacilityUpgraded to build the house or renew its rate.
 */
#include "game/economy/FacilitiesManager.h"
#include "engine/motion/Tween.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/GlobalEvents/Facilities.h"
#include "game/core/GlobalEvents/Koins.h"
#include "game/core/GlobalEvents/Quests.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/economy/PassiveKoinsGenerator.h"
#include "game/economy/Payment.h"
#include "game/online/Quillfen_HalvexAnalyticsInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/PlayerUIManager.h"

COMPONENT(FacilitiesManager);

void FacilitiesManager::Initialise()
{
    Singleton::Initialise();
    // Both lists get an entry for each child, found or not, so that the index of the later ones
    // does not shift; users of the lists check for null.
    for (const auto& place : Object().Children()) {
        m_OriginalFacilities.push_back(place->Find("House"));
        m_ConstructionMeshes.push_back(place->Find("Site"));
    }
}

void FacilitiesManager::OnEnable()
{
    Singleton::OnEnable();
    Listen<&FacilitiesManager::HandleFacilityUpgraded>(GlobalEvents::OnFacilityUpgraded);
}

Ref<SceneObject> FacilitiesManager::GetFacility(int index) const
{
    // Null for an index outside the list, which lets callers pass one on without a check of their
    // own.
    return index >= 0 && index < int(m_OriginalFacilities.size()) ? m_OriginalFacilities[size_t(index)] : nullptr;
}

bool FacilitiesManager::IsFacilityActive(int index) const
{
    auto facility = GetFacility(index);
    // Asks for the house's own switch, which ActivateFacility and DeactivateFacility set, whatever
    // its parents do.
    return facility && facility->IsActiveSelf();
}

int FacilitiesManager::GetActiveFacilityCount() const
{
    return int(std::count_if(m_OriginalFacilities.begin(), m_OriginalFacilities.end(),
        [](auto& facility) { return facility && facility->IsActiveSelf(); }));
}

// ---- Showing

void FacilitiesManager::ShowSavedFacilities()
{
    const auto& records = UserAccountManager::Instance()->m_UserData.m_AllFacilityData;
    for (int i = 0; i < int(m_OriginalFacilities.size()); ++i) {
        // Places beyond the end of the records count as not built and show their site.
        if (i < int(records.size()) && records[size_t(i)].m_FacilityLevel > 0)
            ActivateFacility(i, false);
        else
            DeactivateFacility(i);
    }
    GlobalEvents::SendFacilitiesLoadedEvent();
}

void FacilitiesManager::ActivateFacility(int index, bool playFX)
{
    auto facility = GetFacility(index);
    const auto& definitions = Global_GameSettings::Instance()->m_FacilitiesData;
    // Leaves before anything is switched, so a place without a definition does not show a house
    // that has no data. A negative index ends here too, as GetFacility gives null.
    if (!facility || index >= int(definitions.size()))
        return;
    facility->SetActive(true);
    if (index < int(m_ConstructionMeshes.size()) && m_ConstructionMeshes[size_t(index)])
        m_ConstructionMeshes[size_t(index)]->SetActive(false);
    // The generator is made on first use and kept, so showing a facility again does not add a
    // second one.
    auto generator = facility->Get<PassiveKoinsGenerator>();
    if (!generator)
        generator = facility->Add<PassiveKoinsGenerator>();
    generator->m_RefData = definitions[size_t(index)];
    generator->m_FacilityIndex = index;
    // Comes after the definition and the index are set, as the generator has neither before on its
    // first use.
    generator->UpdatePassiveRate();
    if (!playFX)
        return;
    Tween::Pop(facility, 0.01f, 1.12f);
    Create(PrefabDataManager::Instance()->m_FXFacilitySpawn, facility->Parent());
}

void FacilitiesManager::DeactivateFacility(int index)
{
    if (auto facility = GetFacility(index))
        facility->SetActive(false);
    if (index < int(m_ConstructionMeshes.size()) && m_ConstructionMeshes[size_t(index)])
        m_ConstructionMeshes[size_t(index)]->SetActive(true);
}

void FacilitiesManager::UpdateFacility(int index)
{
    if (auto facility = GetFacility(index))
        if (auto generator = facility->Get<PassiveKoinsGenerator>())
            generator->UpdatePassiveRate();
}

void FacilitiesManager::HandleFacilityUpgraded(int index, int, int)
{
    // A house that is not showing was just bought for the first time, so it appears with effects.
    // For one that stands, only the rate changes; UpgradeFacility has played its effects.
    if (IsFacilityActive(index))
        UpdateFacility(index);
    else
        ActivateFacility(index, true);
}

// ---- Levels

namespace {
FacilityData& Definition(int index)
{
    // Throws for an index outside the list, unlike GetFacility, so the level and price methods
    // need a valid one.
    return *Global_GameSettings::Instance()->m_FacilitiesData.at(size_t(index));
}
}

int FacilitiesManager::GetLevel(int index) const
{
    return UserAccountManager::Instance()->m_UserData.m_AllFacilityData.at(size_t(index)).m_FacilityLevel;
}

bool FacilitiesManager::IsLocked(int index) const
{
    // A facility with a level is never locked, even if the HQ is below its unlock level.
    return GetLevel(index) == 0 && UserAccountManager::Instance()->GetHQLevel() < Definition(index).hqUnlockLevel;
}

ZimzimNumber FacilitiesManager::GetUpgradeCost(int index) const
{
    // The price of as many levels as the player has chosen to buy at once, not of a single one.
    return Definition(index).GetUpgradeCost(GetLevel(index), PlayerUIManager::Instance()->m_BuyMultiplier);
}

bool FacilitiesManager::CanAffordNextUpgrade(int index) const
{
    auto account = UserAccountManager::Instance();
    return account->GetHQLevel() >= Definition(index).hqUnlockLevel && account->GetKoins() > GetUpgradeCost(index);
}

bool FacilitiesManager::UpgradeFacility(int facilityIndex, int levels)
{
    auto account = UserAccountManager::Instance();
    auto definition = Global_GameSettings::Instance()->m_FacilitiesData.at(size_t(facilityIndex));
    const FacilitySaveData& record = account->m_UserData.m_AllFacilityData.at(size_t(facilityIndex));
    // Copied before the payment, because the record is a reference and SetFacilityLevel changes
    // the level. Below, level is still the old one: 0 means a first purchase.
    int level = record.m_FacilityLevel, skin = record.m_FacilitySkinIndex;
    ZimzimNumber cost = definition->GetUpgradeCost(level, levels);
    // A refused payment leaves the level as it is and sends no event.
    if (!Payment::PayKoins(cost))
        return false;
    account->SetFacilityLevel(level + levels, facilityIndex);

    Quillfen_HalvexAnalyticsInterface::PurchaseItem(definition->m_FacilityName, "facility");
    SoundMusicManager::Tell(
        level > 0 ? &SoundMusicManager::PlayUIFacilityLevelUp : &SoundMusicManager::PlayUISpawnFacility);
    // On a first purchase the house is not up yet; ActivateFacility plays the effects then.
    if (auto facility = GetFacility(facilityIndex); facility && level > 0) {
        Tween::Pop(facility, 0.9f, 1.06f);
        Create(PrefabDataManager::Instance()->m_FXFacilityLevelUp, facility->Parent());
    }
    GlobalEvents::SendKoinsChanged();
    // Sent after the level is stored, so that listeners who ask for it find the new one. From
    // level 25, buying 10 sends 35.
    GlobalEvents::SendFacilityUpgraded(facilityIndex, skin, level + levels);
    // Reports the level reached, not the number bought; index 0 counts for "FACILITY_01".
    GlobalEvents::SendAchievementProgressEvent(fmt::format("FACILITY_{:02}", facilityIndex + 1), level + levels);
    GlobalEvents::SendQuestProgressEvent();
    return true;
}
