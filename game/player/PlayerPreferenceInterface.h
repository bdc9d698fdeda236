#pragma once
#include "game/core/CurrentSeason.h"
#include "game/core/Singleton.h"
#include "game/economy/BoostType.h"
#include "game/localisation/LanguageEnum.h"
#include "game/player/Preference.h"
#include "game/player/RecoveryModeEnum.h"
#include "game/player/SaveFileType.h"
#include "game/player/SocialNetworkEnum.h"
#include "game/player/eHost.h"
#include "game/progression/QuestChainStatus.h"

// PREFERENCE(int, Gems, "local_Gems", 0) gives GetGems() and SetGems(int), stored under that key, 0 when it is missing.
// It is part of the island and goes with its copy, unless a last parameter says whose it is.
#define PREFERENCE(T, Name, key, otherwise, ...) \
    const T& Get##Name() const                   \
    {                                            \
        return m_##Name.Get();                   \
    }                                            \
    void Set##Name(T value)                      \
    {                                            \
        m_##Name.Set(std::move(value));          \
    }                                            \
    Preference<T> m_##Name { m_All, key, otherwise __VA_OPT__(, ) __VA_ARGS__ };

// The same for each of several ids: GetBoostLevel(BoostType) and SetBoostLevel(BoostType, int). -1 for an unknown id.
#define PREFERENCES(T, Name, Id, ids, key, otherwise, ...)            \
    T Get##Name(Id id)                                                \
    {                                                                 \
        auto* found = m_##Name.Find(id, "Get" #Name);                 \
        return found ? found->Get() : PreferenceFamily<T>::Unknown(); \
    }                                                                 \
    void Set##Name(Id id, T value)                                    \
    {                                                                 \
        if (auto* found = m_##Name.Find(id, "Set" #Name))             \
            found->Set(std::move(value));                             \
    }                                                                 \
    PreferenceFamily<T> m_##Name { m_All, key, ids, otherwise __VA_OPT__(, ) __VA_ARGS__ };

// The plain values that outlive the program: those of the player's record, and what the game remembers beside it. One
// instance serves the whole run, through every restart of the game. Setting a value costs the frame nothing: the device
// gets it afterwards.
class PlayerPreferenceInterface : public Singleton<PlayerPreferenceInterface> {
    PreferenceList m_All;

public:
    using Text = std::string;
    using Name = const std::string&;

    PlayerPreferenceInterface();
    const PreferenceList& GetAll() const { return m_All; }
    void Load(); // what is stored
    // A new player on the same device. The language stays chosen until the next launch.
    void DeleteAllData();

    // ---- Program
    int mySavedseason = 0; // in force when the game starts
    void SetSavedSeason(int season); // as the loading screen has downloaded it
    bool IsMusicOn() const { return GetMusicStatus(); }
    PREFERENCE(bool, MusicStatus, "MUSIC_STATUS", true, BelongsTo::Machine)
    bool IsSfxOn() const { return GetSfxStatus(); }
    PREFERENCE(bool, SfxStatus, "SFX_STATUS", true, BelongsTo::Machine)
    const LanguageEnum& GetLanguagePref() const { return m_Language.Get(); }
    void SetLanguagePref(LanguageEnum language); // and shows the patch notes again
    PREFERENCE(Text, ViewedPatchNotes, "viewedPatchNotes", "", BelongsTo::Machine)
    PREFERENCE(bool, PrivacyPolicyRead, "privacy_policy_read", false, BelongsTo::Machine)

    // ---- Account
    bool IsUserIDLocallyStored() const { return m_IsUserIDStored; }
    const Text& GetPlayerUserID() const { return m_UserID.Get(); }
    void SetPlayerUserID(Text userID);
    bool IsPlayerTempAccount() const { return GetIsPlayerTempAccount(); }
    PREFERENCE(bool, IsPlayerTempAccount, "isCurrentlyTempAccount", false, BelongsTo::Account)
    const Text& GetVerifiedAccount() const { return m_VerifiedAccount.Get(); }
    void SetVerifiedAccount(Text userId);
    void ResetVerifiedAccount() { m_VerifiedAccount.Delete(); }
    PREFERENCE(bool, IsPermanentOfflineMode, "offline_mode", false, BelongsTo::Account)
    PREFERENCE(bool, IsUdidSaved, "isUdidSaved", false, BelongsTo::Account)
    PREFERENCE(RecoveryModeEnum, RecoveryModeStatus, "recoveryStatus", RecoveryModeEnum::NONE, BelongsTo::Account)
    PREFERENCE(Text, Authentication, "ravelin_authid", "", BelongsTo::Account)
    const Text& GetLastEnv() const { return m_LastEnv.Get(); }
    void SetLastEnv(eHost env) { m_LastEnv.Set(Text(EnumName(env))); }
    PREFERENCES(int, CloudLastSavedTimestamp, SaveFileType, PreferenceIds::Of(SaveFileType::COUNT), "local_Cloud_{}",
        -1, BelongsTo::Account)
    // No file on the device could be read any more, and what its copy holds has not been fetched yet.
    PREFERENCES(
        bool, IsLost, SaveFileType, PreferenceIds::Of(SaveFileType::COUNT), "lost_{}", false, BelongsTo::Account)

    PREFERENCE(SocialNetworkEnum, SocialLoginType, "SocialLinkType", SocialNetworkEnum::NONE, BelongsTo::Account)
    PREFERENCE(Text, SocialLoginId, "SocialLinkId", "", BelongsTo::Account)
    void SetSocialLogin(SocialNetworkEnum type, Text id);
    const Text& GetFBAccessToken() const { return m_FBAccessToken; } // a secret
    int GetFBAccessTokenExpiry() const { return m_FBAccessTokenExpiry.Get(); }
    void SetFBAccessToken(Text accessToken, int expiryTimestamp);
    void ResetSocialLogin();

    // ---- The player
    PREFERENCE(Text, PlayerName, "local_UserName", "New User")
    PREFERENCE(Text, LastUpdatedTimeStamp, "local_LastUpdated", "") // Unix seconds
    PREFERENCE(int, HQLevel, "HQLVL", 1)
    PREFERENCE(int, PlayerXP, "local_Exp", 0)
    PREFERENCE(Text, KoinsValue, "local_Koins_Value", "0")
    PREFERENCE(int, KoinsExponent, "local_Koins_Exponent", 0)
    PREFERENCE(Text, PassiveRateValue, "local_LastUpdatedPassiveRate_Value", "0")
    PREFERENCE(int, PassiveRateExponent, "local_LastUpdatedPassiveRate_Exponent", 0)
    PREFERENCE(int, Gems, "local_Gems", 0)
    PREFERENCES(
        int, SeasonalCurrency, CurrentSeason, PreferenceIds::Of(CurrentSeason::COUNT), "seasonal_currency_{}", 0)
    PREFERENCE(int, TotalTroopPlacedCount, "local_totalTroopPlacedCount", 0)
    PREFERENCE(int, TotalTroopBoughtCount, "local_totalTroopBoughtCount", 0)
    PREFERENCE(int, TotalBuildingPlacedCount, "local_totalBuildingPlacedCount", 0)
    PREFERENCE(int, TotalBuildingBoughtCount, "local_totalBuildingBoughtCount", 0)
    PREFERENCE(float, TimeToNextPirateEventTime, "local_timeToNextPirateEvent", 0) // seconds

    // ---- Facilities and boosts
    PREFERENCES(int, FacilityLevel, Name, Facilities, "{}", 0)
    PREFERENCES(int, FacilitySkin, Name, Facilities, "{}Skin", 0)
    PREFERENCES(int, FacilityPrestigeLevel, int, PreferenceIds::Numbers(25), "facility_{}_prestige_level", 0)
    PREFERENCES(int, BoostLevel, BoostType, PreferenceIds::Of(BoostType::BOOST_COUNT), "{}_Level", 0)
    PREFERENCES(double, BoostActiveEndTimestamp, BoostType, PreferenceIds::Of(BoostType::BOOST_COUNT),
        "{}_ActiveEndTimeStamp", 0)
    PREFERENCES(double, BoostCooldownEndTimestamp, BoostType, PreferenceIds::Of(BoostType::BOOST_COUNT),
        "{}_CooldownEndTimeStamp", 0)
    PREFERENCE(int, BoostedKoinRateVal, "local_BoostKoinVal", 0) // factor of the active-rate boost

    // ---- Prestige and skins
    PREFERENCE(int, AvailablePrestigeCurrency, "available_prestige_currency", 0)
    PREFERENCE(int, LifetimePrestigeCurrency, "lifetime_prestige_currency", 0)
    PREFERENCE(int, NumberOfPrestigeDone, "number_of_prestiges", 0)
    PREFERENCE(Text, PrestigeDatetime, "prestige_cooldown_datetime", "NoData") // when the time left below was stored
    PREFERENCE(float, PrestigeCooldownLeft, "prestige_cooldown_timeleft", 0)
    PREFERENCE(int, ActiveIslandSkinIndex, "island_skin_active_index", -1)
    PREFERENCE(int, ActiveIslandHeadSkinIndex, "island_head_skin_active_index", -1)
    PREFERENCES(int, IslandSkinUnlocked, int, PreferenceIds::Numbers(10), "island_skin_unlocked_{}", 0)
    PREFERENCES(int, IslandHeadSkinUnlocked, int, PreferenceIds::Numbers(10), "island_head_skin_unlocked_{}", 0)

    // ---- Quests
    PREFERENCES(Text, CurrentActiveQuestIndex, int, PreferenceIds::Numbers(3), "QUESTSLOT_{}", "") // the quest's id
    PREFERENCES(int, CurrentStoryActiveQuestIndex, int, PreferenceIds::Numbers(10), "STORYQUESTSLOT_{}", 0)
    PREFERENCES(int, QuestProgress, Name, Quests, "{}_COMPLETED_TIMES", 0)
    PREFERENCE(int, QuestChainRewardClaimed, "QUESTCHAIN_REWARD_CLAIMED", 0)
    PREFERENCE(int, QuestChainCompletedTotal, "QUESTCHAIN_COMPLETED", 0)
    PREFERENCE(int, QuestChainRequiredNumber, "QUESTCHAIN_REQUIRED_NUMBER", 1)
    PREFERENCE(int, QuestChainProgress, "QUESTCHAIN_PROGRESS", 0)
    PREFERENCE(QuestChainStatus, QuestChainStatus, "QUESTCHAIN_STATUS", {})

    // ---- Achievements
    PREFERENCES(int, AchievementCategoryLevel, Name, Achievements, "{}_CATEGORYLEVEL", 0)
    PREFERENCES(int, AchievementProgress, Name, Achievements, "{}_ACHIEVEMENTPROGRESS", 0)
    PREFERENCES(Text, AchievementProgressKoinsValue, Name, Achievements, "{}_VALUE", "0")
    PREFERENCES(int, AchievementProgressKoinsExponent, Name, Achievements, "{}_EXPONENT", 0)
    PREFERENCES(int, AchievementAllStagesCleared, Name, Achievements, "{}_ALLSTAGESCLEARED", 0)
    PREFERENCES(int, DailyAchievementProgress, Name, DailyAchievements, "{}_DAILYACHIEVEMENTPROGRESS", 0)
    PREFERENCES(int, DailyAchievementCleared, Name, DailyAchievements, "{}_DAILYACHIEVEMENTCLEARED", 0)
    PREFERENCE(Text, LastDailyAchievementDate, "local_lastDailyAchievementDate", "")
    PREFERENCE(Text, DailyAchievementResetTimestamp, "local_lastDailyAchievementResetTimestamp", "") // Unix seconds

    // ---- Calendars; dates as "MM/dd/yyyy"
    PREFERENCE(int, CalendarId, "local_calendarId", 1001)
    PREFERENCE(int, LastCalendarDay, "local_calendarDay", 0)
    PREFERENCE(Text, LastCollectedCalendarDate, "local_lastCollectedCalendarDate", "")
    PREFERENCE(int, SeasonalCalendarId, "local_seasonalCalendarId", 2001)
    PREFERENCE(int, LastSeasonalCalendarDay, "local_seasonalCalendarDay", 0)
    PREFERENCE(Text, LastCollectedSeasonalCalendarDate, "local_lastCollectedSeasonalCalendarDate", "")
    void ResetSeasonalCalendar(int newCalendarId);

    // ---- Shop and adverts
    int GetStarterPackPurchased() const { return m_StarterPackPurchased.Get(); }
    void SetStarterPackPurchased() { m_StarterPackPurchased.Set(1); }
    void ResetStarterPackPurchased() { m_StarterPackPurchased.Set(0), m_StarterPackPurchased.Delete(); }
    PREFERENCE(Text, PaidPurchases, "paidPurchases", "") // numbers of those in the store that were paid out
    PREFERENCE(double, AdCooldownEndTimeStamp, "AdResetCooldownEndTimeStamp", 0)
    PREFERENCE(int, CurrentAdsAvailable, "AdsAvailable", 3)
    PREFERENCE(Text, ShopAdPausedTime, "ShopAdPausedTime", "NoData") // when the time left below was stored
    PREFERENCE(float, AdsCooldownTimeLeft, "ShopAdCooldownTime", -1)

private:
    static const PreferenceIds Facilities, Quests, Achievements, DailyAchievements;

    void Initialise() override;
    void OnPause() override;
    void OnQuit() override { OnPause(); }
    void ChooseLanguage();

    Preference<LanguageEnum> m_Language { m_All, "LANGUAGE", LanguageEnum::COUNT, BelongsTo::Machine };
    Preference<int> m_SavedSeason { m_All, "CurrentSeason", 0, BelongsTo::Machine };
    Preference<Text> m_UserID { m_All, "gameUID", "", BelongsTo::Account };
    Preference<Text> m_VerifiedAccount { m_All, "verifiedAccount", "", BelongsTo::Account };
    Preference<Text> m_LastEnv { m_All, "lastEnvConnect", "", BelongsTo::Account };
    Preference<int> m_FBAccessTokenExpiry { m_All, "FBAccessTokenExpiry", -1, BelongsTo::Account };
    Preference<int> m_StarterPackPurchased { m_All, "starterGemPackage1", 0 };
    Text m_FBAccessToken;
    bool m_IsUserIDStored = false;
};

#undef PREFERENCE
#undef PREFERENCES
