#pragma once
#include "game/core/Singleton.h"
#include "game/player/SaveFileType.h"
#include <bitset>

class UserData;
class ZimzimNumber;
enum class BoostType;
enum class SocialNetworkEnum;
struct BuildingCreatedData;
struct TroopCreatedData;

// Owns the player's record. All of the game reads and changes the player through it: a setter changes the record and
// says what is to be saved, and the next update writes it. Values without an operation here stand in UserData.h, which
// is a header apart so that a new one compiles only those who read any.
class UserAccountManager : public Singleton<UserAccountManager> {
    std::unique_ptr<UserData> m_Record; // which is m_UserData

public:
    UserAccountManager();
    ~UserAccountManager() override;

    static bool IsUserDataReady();
    const std::string& GetUID() const; // "-1" for a temporary account
    std::string_view GetShownName() const; // the player's, or what stands for it until he has chosen one
    void UpdateUserName(const std::string& newName);
    void UserSocialLogin(SocialNetworkEnum type, const std::string& socialId);

    // ---- Koins, gems, sparks. None checks the balance.
    const ZimzimNumber& GetKoins() const;
    void SetKoins(const ZimzimNumber& newKoins); // the caller raises OnKoinsChanged
    int GetGems() const;
    void SetGems(int newGems);
    void IncrementGems(int amount);
    void DecrementGems(int amount);
    int GetSeasonalCurrency() const;
    void SetSeasonalCurrency(int value);
    void IncrementSeasonalCurrency(int amount);
    void DecrementSeasonalCurrency(int amount);
    int GetAvailablePrestigeCurrency() const;
    void SetAvailablePrestigeCurrency(int value);
    int GetLifetimePrestigeCurrency() const;
    void SetLifetimePrestigeCurrency(int value);
    void IncrementPrestigeCurrency(int amount); // available and lifetime
    void DecrementPrestigeCurrency(int amount); // available only

    // ---- Levels
    int GetHQLevel() const;
    void SetHQLevel(int level); // the caller raises OnHQLevelChanged
    const ZimzimNumber& GetLastUpdatedPassiveRate() const;
    void SetLastUpdatedPassiveRate(const ZimzimNumber& newRate);
    void SetFacilityLevel(int level, int index);
    int GetTotalFacilitylevel() const;
    int GetFacilityPrestigeLevel(int whichFac) const;
    void SetFacilityPrestigeLevel(int whichFac, int newLevel);
    int GetBoostLevel(BoostType type) const;
    void SetBoostLevel(BoostType type, int newLevel);

    // ---- Buildings and troops
    int GetTotalTroopPlaced() const;
    void SetTotalTroopPlaced(int total);
    int GetTotalTroopBought() const;
    void SetTotalTroopBought(int total);
    int GetTotalBuildingPlaced() const;
    void SetTotalBuildingPlaced(int total);
    int GetTotalBuildingBought() const;
    void SetTotalBuildingBought(int total);
    void AddOwnedTroop(const std::string& techName);
    void AddPlacedTroop(std::shared_ptr<TroopCreatedData> troop);
    void AddOwnedBuilding(const std::string& techName);
    void AddPlacedBuilding(std::shared_ptr<BuildingCreatedData> building);
    void RemovePlacedBuildingData(const std::shared_ptr<BuildingCreatedData>& building); // this very record

    // ---- Skins
    int GetSelectedIslandSkin() const; // -1 until one is chosen
    void SetSelectedIslandSkin(int whichSkin);
    bool GetIslandSkinUnlocked(int index) const;
    void SetIslandSkinUnlocked(int index, int value);
    int GetSelectedIslandHeadSkin() const;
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

    UserData& m_UserData;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnLateUpdate() override;
    void SaveProgress(SaveFileType unit, bool isCollectReward);
    void Analytics_UpdateHQLevel();
    void SendHQLevel();

    std::bitset<size_t(SaveFileType::COUNT)> m_LocalSaves; // units that have changed in this frame
};
