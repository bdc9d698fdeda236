#include "game/player/PlayerPreferenceInterface.h"
#include "engine/platform/Services.h"
#include "game/localisation/Global_Localisation.h"

COMPONENT(PlayerPreferenceInterface);

namespace {

PreferenceIds Numbered(std::string_view pattern, int first, int last)
{
    PreferenceIds ids;
    for (int i = first; i <= last; ++i)
        ids.names.push_back(fmt::format(fmt::runtime(pattern), i));
    return ids;
}

LanguageEnum LanguageOfDevice()
{
    const std::string& language = Services::The().device.m_Language;
    return language == "zh-TW"       ? LanguageEnum::ZHTW
        : language.starts_with("zh") ? LanguageEnum::ZH
        : language.starts_with("id") ? LanguageEnum::ID
        : language.starts_with("ja") ? LanguageEnum::JA
                                     : LanguageEnum::EN;
}

}

const PreferenceIds PlayerPreferenceInterface::Facilities {
    { "ZIM_FAC_CAVE", "ZIM_FAC_GOLDMINE", "ZIM_FAC_POWERSTATION", "ZIM_FAC_WORKSHOP", "ZIM_FAC_LIGHTHOUSE",
        "ZIM_FAC_GRAVEYARD", "ZIM_FAC_MARKET", "ZIM_FAC_GASSTATION", "ZIM_FAC_STATUE", "ZIM_FAC_SUPPLYSHACK",
        "ZIM_FAC_OBSERVATORY", "ZIM_FAC_WASTESILO", "ZIM_FAC_UOBSERVATORY", "ZIM_FAC_AQUARIUM", "ZIM_FAC_WATERPARK",
        "ZIM_FAC_RADIO", "ZIM_FAC_POSTAL", "ZIM_FAC_AUCTION", "ZIM_FAC_BAR", "ZIM_FAC_BLACKMARKET", "ZIM_FAC_FOODPLACE",
        "ZIM_FAC_BANK", "ZIM_FAC_HOTEL", "ZIM_FAC_LAUNCHPAD", "ZIM_FAC_TRAINSTATION" },
    "[PlayerPreferenceInterface] [{}] WTF"
};

const PreferenceIds PlayerPreferenceInterface::Quests = [] {
    auto ids = Numbered("QUEST_{:02}", 0, 9);
    ids.complaint = "[PlayerPreferenceInterface] [{}] WTF";
    return ids;
}();

const PreferenceIds PlayerPreferenceInterface::Achievements = [] {
    PreferenceIds ids { { "TAP_MANUAL", "TAP_SPEECH", "COLLECT_NORMALTROOP", "COLLECT_SEASONTROOP", "COLLECT_PLEMTROOP",
                            "COLLECT_SMOLTROOP", "COLLECT_TECKTROOP", "COLLECT_NORMALBUILDING",
                            "COLLECT_SEASONBUILDING", "COLLECT_PLEMBUILDING", "COLLECT_SMOLBUILDING",
                            "COLLECT_TECKBUILDING", "COLLECT_TREEBUILDING", "COLLECT_KOINBUILDING",
                            "COLLECT_JUICEJARBUILDING", "COLLECT_TOWERBUILDING", "REACH_HQLEVEL", "REACH_KOINAMOUNT" },
        "[GetCachedIndexFromAchievementID] UNSUPPORTED ACHIEVEMENT TYPE" };
    auto more = Numbered("FACILITY_{:02}", 1, 25).names;
    for (const char* name : { "BOOST_01", "BOOST_02", "BOOST_03", "SCREENSHOT_CAPTURE", "SCREENSHOT_SHARE",
             "VIDEO_WATCH", "PIRATE_EVENTCLEAR", "PIRATE_SHOTDOWN" })
        more.push_back(name);
    ids.names.insert(ids.names.end(), more.begin(), more.end());
    return ids;
}();

const PreferenceIds PlayerPreferenceInterface::DailyAchievements = [] {
    auto ids = Numbered("DAILYQUEST_{:03}", 1, 6);
    ids.complaint = "[GetIndexFromDailyAchievementProgress] UNSUPPORTED DAILY QUEST TYPE";
    return ids;
}();

PlayerPreferenceInterface::PlayerPreferenceInterface()
{
    m_AchievementProgress.Find(std::string_view("REACH_HQLEVEL"), "")->m_Default = 1;
}

// ---- Start

void PlayerPreferenceInterface::Initialise()
{
    if (HasInstance()) {
        Log::Warning("[PlayerPreferenceInterface] Already has an instance");
        return Object().Destroy();
    }
    Object().SurviveScenes();
    const Preferences& store = Services::The().preferences;
    Load();
    mySavedseason = m_SavedSeason.Get();
    // A token that an older version left among the plain values moves to where nobody else can read it.
    m_FBAccessToken = Services::The().secrets.Get("FBAccessToken");
    if (store.Has("FBAccessToken")) {
        if (m_FBAccessToken.empty())
            m_FBAccessToken = store.GetText("FBAccessToken");
        Services::The().secrets.Set("FBAccessToken", m_FBAccessToken);
        Services::The().preferences.Delete("FBAccessToken");
    }
    ChooseLanguage();
}

void PlayerPreferenceInterface::Load()
{
    for (AnyPreference* preference : m_All)
        preference->Load();
    m_IsUserIDStored = Services::The().preferences.Has("gameUID");
}

void PlayerPreferenceInterface::ChooseLanguage()
{
    if (unsigned(GetLanguagePref()) >= unsigned(LanguageEnum::COUNT)) // none yet, or none that this version knows
        m_Language.Set(LanguageOfDevice());
    Global_Localisation::ShowTextsIn(GetLanguagePref());
}

// What was set in the last frame has to reach the device before the game is left.
void PlayerPreferenceInterface::OnPause()
{
    Services::The().preferences.Commit();
}

void PlayerPreferenceInterface::DeleteAllData()
{
    Services::The().preferences.DeleteAll();
    Services::The().secrets.Set("FBAccessToken", "");
    for (AnyPreference* preference : m_All)
        if (preference != &m_Language) // texts need one; the next launch chooses anew
            preference->Forget();
    m_FBAccessToken.clear();
    m_IsUserIDStored = false;
}

// ---- Values that need more than being stored

void PlayerPreferenceInterface::SetSavedSeason(int season)
{
    mySavedseason = season;
    m_SavedSeason.Set(season);
}

void PlayerPreferenceInterface::SetLanguagePref(LanguageEnum language)
{
    m_Language.Set(language);
    if (!GetViewedPatchNotes().empty()) { // after a wipe there are none, and what is set then stays
        m_ViewedPatchNotes.Delete();
        m_ViewedPatchNotes.Forget();
    }
    Global_Localisation::ShowTextsIn(language);
}

void PlayerPreferenceInterface::SetPlayerUserID(Text userID)
{
    m_UserID.Set(std::move(userID));
    m_IsUserIDStored = true;
}

void PlayerPreferenceInterface::SetVerifiedAccount(Text userId)
{
    if (userId == "-1")
        return Log::Error("[SetVerifiedAccount] -1 account SHOULD NOT BE SET TO VERIFIED!");
    m_VerifiedAccount.Set(std::move(userId));
}

void PlayerPreferenceInterface::SetSocialLogin(SocialNetworkEnum type, Text id)
{
    m_SocialLoginType.Set(type);
    m_SocialLoginId.Set(std::move(id));
}

void PlayerPreferenceInterface::SetFBAccessToken(Text accessToken, int expiryTimestamp)
{
    m_FBAccessToken = std::move(accessToken);
    Services::The().secrets.Set("FBAccessToken", m_FBAccessToken);
    m_FBAccessTokenExpiry.Set(expiryTimestamp);
}

void PlayerPreferenceInterface::ResetSocialLogin()
{
    m_SocialLoginType.Delete();
    m_SocialLoginId.Delete();
    m_FBAccessTokenExpiry.Delete();
    Services::The().secrets.Set("FBAccessToken", "");
}

void PlayerPreferenceInterface::ResetSeasonalCalendar(int newCalendarId)
{
    SetSeasonalCalendarId(newCalendarId);
    SetLastSeasonalCalendarDay(0);
    SetLastCollectedSeasonalCalendarDate("");
}
