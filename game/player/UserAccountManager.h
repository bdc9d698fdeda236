#pragma once
#include "game/core/Singleton.h"
#include "game/player/SaveFileType.h"
#include "game/player/UserData.h"
#include <bitset>

enum class BoostType;

// Owns the player's record. All of the game reads and changes the player through it: a setter changes the record and
// says what is to be saved, and the next update writes it.
class UserAccountManager : public Singleton<UserAccountManager> {
public:
    static bool IsUserDataReady() { return HasInstance() && Instance()->m_UserData.m_IsReady; }
    const std::string& GetUID() const { return m_UserData.m_UniqueUserID; } // "-1" for a temporary account
    void UpdateUserName(const std::string& newName);
    void UserSocialLogin(SocialNetworkEnum type, const std::string& socialId);

    // ---- Koins, gems, sparks. None checks the balance.
    const ZimzimNumber& GetKoins() const { return m_UserData.m_Koins; }
    void SetKoins(const ZimzimNumber& newKoins); // the caller raises OnKoinsChanged
    int GetGems() const { return m_UserData.m_Gems; }
    void SetGems(int newGems);
    void IncrementGems(int amount);
    void DecrementGems(int amount);
    int GetSeasonalCurrency() const { return m_UserData.m_SeasonalCurrency; }
    void SetSeasonalCurrency(int value);
    void IncrementSeasonalCurrency(int amount);
    void DecrementSeasonalCurrency(int amount);
    int GetAvailablePrestigeCurrency() const { return m_UserData.m_AvailablePrestigeCurrency; }
    void SetAvailablePrestigeCurrency(int value);
    int GetLifetimePrestigeCurrency() const { return m_UserData.m_LifetimePrestigeCurrency; }
    void SetLifetimePrestigeCurrency(int value);
    void IncrementPrestigeCurrency(int amount); // available and lifetime
    void DecrementPrestigeCurrency(int amount); // available only

    // ---- Levels
    int GetHQLevel() const { return m_UserData.m_Level; }
    void SetHQLevel(int level); // the caller raises OnHQLevelChanged
    const ZimzimNumber& GetLastUpdatedPassiveRate() const { return m_UserData.m_LastUpdatedPassiveRate; }
    void SetLastUpdatedPassiveRate(const ZimzimNumber& newRate);
    void SetFacilityLevel(int level, int index);
    int GetTotalFacilitylevel() const;
    int GetFacilityPrestigeLevel(int whichFac) const;
    void SetFacilityPrestigeLevel(int whichFac, int newLevel);
    int GetBoostLevel(BoostType type) const;
    void SetBoostLevel(BoostType type, int newLevel);

    // ---- Buildings and troops
    int GetTotalTroopPlaced() const { return m_UserData.m_TotalTroopPlaced; }
    void SetTotalTroopPlaced(int total);
    int GetTotalTroopBought() const { return m_UserData.m_TotalTroopBought; }
    void SetTotalTroopBought(int total);
    int GetTotalBuildingPlaced() const { return m_UserData.m_TotalBuildingPlaced; }
    void SetTotalBuildingPlaced(int total);
    int GetTotalBuildingBought() const { return m_UserData.m_TotalBuildingBought; }
    void SetTotalBuildingBought(int total);
    void AddOwnedTroop(const std::string& techName);
    void AddPlacedTroop(std::shared_ptr<TroopCreatedData> troop);
    void AddOwnedBuilding(const std::string& techName);
    void AddPlacedBuilding(std::shared_ptr<BuildingCreatedData> building);
    void RemovePlacedBuildingData(const std::shared_ptr<BuildingCreatedData>& building); // this very record

    // ---- Skins
    int GetSelectedIslandSkin() const { return m_UserData.m_SelectedIslandSkin; } // -1 until one is chosen
    void SetSelectedIslandSkin(int whichSkin);
    bool GetIslandSkinUnlocked(int index) const;
    void SetIslandSkinUnlocked(int index, int value);
    int GetSelectedIslandHeadSkin() const { return m_UserData.m_SelectedIslandHeadSkin; }
    void SetSelectedIslandHeadSkin(int whichSkin);
    bool GetIslandHeadSkinUnlocked(int index) const;
    void SetIslandHeadSkinUnlocked(int index, int value);

    // ---- Progress was changed in the record. A collected reward goes up to the cloud soon, else with the next
    // interval.
    void SaveAchievement(bool isCollectReward) { SaveProgress(SaveFileType::ACHIEVEMENTS, isCollectReward); }
    void SaveDailyAchievement(bool isCollectReward) { SaveProgress(SaveFileType::DAILYACHIEVEMENTS, isCollectReward); }

    // ---- Saving, for changes made in the record itself
    void Changed(std::initializer_list<SaveFileType> units); // both of the next two
    void SaveLocally(); // what has changed until now
    void TriggerLocalSaveNow(SaveFileType unit) { m_LocalSaves.set(size_t(unit)); } // at the end of this frame
    void TriggerCloudSaveNow(SaveFileType unit);
    void TriggerCloudSaveDeferred(SaveFileType unit);

    UserData m_UserData;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnLateUpdate() override;
    void SaveProgress(SaveFileType unit, bool isCollectReward);
    void Analytics_UpdateHQLevel();
    void SendHQLevel();

    std::bitset<size_t(SaveFileType::COUNT)> m_LocalSaves; // units that have changed in this frame
};
