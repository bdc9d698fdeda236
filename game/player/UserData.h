#pragma once
#include "game/core/ZimzimNumber.h"
#include "game/player/SaveRecords.h"
#include "game/player/UserStructure.h"
#include <array>
#include <map>
#include <utility>

enum class SaveFileType;
enum class SocialNetworkEnum;
enum class ZimzimBuildingType;

// The whole state of one player. UserAccountManager owns the live one; change it through there, so that it is saved. A
// new value is a field here, a preference in PlayerPreferenceInterface.h, and a line in SaveUnits.cpp that joins the
// two. Who carries it, in this order:
//   to the disk    UserAccountManager, SaveUnit, PlayerPreferenceInterface or LoadingSavingInterface, Preferences
//   to the copy    UserAccountManager, CloudCopy, IslandCopy, Connection
//   from the disk  Preferences, PlayerPreferenceInterface or LoadingSavingInterface, SaveUnit, AccountSetup
//   from the copy  AccountCheck, AccountRecovery; at the next start AccountSetup, IslandCopy, then as from the disk
class UserData {
public:
    void Reset() { *this = UserData(); } // to a new player, not ready

    // Fills the record from the preferences and the files of buildings and troops.
    void UpdateFromLocal();
    void Save(SaveFileType unit) const;
    void SaveData_User() const; // the core values at once
    // Takes the core values of a copy. False where the text makes no sense, and nothing has changed.
    bool LoadUserDataFromServer(const std::string& text);
    std::string GetRow() const; // for the database: what others may look up without reading the whole record
    void LoadFromDatabase(const std::string& row); // takes what such a row tells; one that makes no sense tells nothing

    int GetNumberOfTroopsOwned() const { return int(m_AllTroopData.m_AllCreatedTroopData.size()); }
    int GetNumberOfBuildingsOwned() const { return int(m_AllBuildingData.m_AllCreatedBuildingData.size()); }
    int GetNumberOfTroopsPlaced() const;
    int GetNumberOfBuildingsPlaced() const;
    int GetNumberOfGemTroopsOwned() const;
    int GetNumberOfGemBuildingsOwned() const;
    int GetNumberOfKoinStorageOwned() const;
    int GetNumberOfTowersOwned() const;
    int GetNumberOfTrees(ZimzimBuildingType kind) const;
    int GetSpecificTroopPlacedCount(std::string_view techName) const;
    int GetSpecificBuildingPlacedCount(std::string_view techName) const;
    int GetSpecificTroopOwnedCount(std::string_view techName) const;
    int GetSpecificBuildingOwnedCount(std::string_view techName) const;
    int GetAchievementProgress(std::string_view category) const;
    FacilitySaveData* GetFacilitySaveData(std::string_view facilityName); // null where there is none
    QuestSaveData& GetQuestSaveData(const std::string& questId); // made when there is none

    void SetSocialLogin(SocialNetworkEnum type, std::string socialId);

    // ---- Changed values for the player's rows in a shared database. Nothing fetches them yet.
    void UpdateUserStructure(EnumUserStructure key, RowValue value); // with the Koins and the time
    std::map<std::string, RowValue> GetUpdateUser(); // what has changed since the last call
    void UpdateFacilitiesStructure(const std::string& facilityName, int level)
    {
        m_UpdateFacilities[facilityName] = level;
    }
    std::map<std::string, int> GetUpdateFacilities() { return std::exchange(m_UpdateFacilities, {}); }
    // The same of a table of quests: "QST_ALL", "QST_ACT", "QST_CHA" or "QST_STO".
    std::map<std::string, RowValue> GetUpdateQuestStructure(const std::string& table);

    // ---- The record
    bool m_IsReady = false; // holds a loaded player
    // The Koins of the time away have been paid. Until then a save leaves the time from which it counts as it is.
    bool m_IsTimeAwayPaid = false;
    double m_LastUpdatedTimestamp = 0; // Unix seconds
    std::string m_UniqueUserID = "-1"; // "-1" while none is assigned
    static constexpr const char* NewUser = "New User"; // the name of who has chosen none
    std::string m_UserName = NewUser;
    int m_Level = 1; // of the HQ
    int m_Exp = 0;
    ZimzimNumber m_Koins;
    int m_Gems = 0;
    int m_SeasonalCurrency = 0; // of the season in force
    int m_AvailablePrestigeCurrency = 0;
    int m_LifetimePrestigeCurrency = 0;
    std::array<int, 25> m_FacilitiesPrestigeLevel {}; // by facility index
    ZimzimNumber m_LastUpdatedPassiveRate;
    int m_TotalBuildingPlaced = 0, m_TotalBuildingBought = 0;
    int m_TotalTroopPlaced = 0, m_TotalTroopBought = 0;
    int m_TutorialState = 0; // a TutorialQuestEnum
    std::string m_Udid; // the device
    int m_LettersWritten = -1; // these three only where it was read from a copy: the device keeps them by itself
    bool m_HasStarterPack = false;
    std::string m_ClaimedMail;
    SocialNetworkEnum m_SocialType {};
    std::string m_SocialId;

    std::vector<FacilitySaveData> m_AllFacilityData;
    std::vector<BoostSaveData> m_AllBoostData; // by BoostType
    UserBuildingsData m_AllBuildingData;
    UserTroopsData m_AllTroopData;
    std::map<std::string, AchievementsSaveData> m_AllAchievementsData; // by category
    std::map<std::string, DailyAchievementsSaveData> m_AllDailyAchievementsData;
    std::map<std::string, QuestSaveData> m_AllQuestsData;
    std::vector<std::string> m_CurrentActiveQuests; // of the three slots; "" for an empty one
    std::vector<int> m_CurrentActiveStoryQuests; // by story slot
    std::map<std::string, std::map<std::string, RowValue>> m_UpdateQuests; // by table; nothing fills it

    int m_SelectedIslandSkin = -1; // -1: none chosen
    std::vector<int> m_IslandSkinUnlocks; // 1 or 0 for each skin of the settings
    int m_SelectedIslandHeadSkin = -1;
    std::vector<int> m_IslandHeadSkinUnlocks;

private:
    void MakeEntries();

    std::map<EnumUserStructure, RowValue> m_UpdateUser; // changed values that the player's row does not have yet
    std::map<std::string, int> m_UpdateFacilities;
};
