/*
 * Decides what a player sees on entering the island: a forced update, or else new patch notes
 * followed by a calendar whose reward is due. Several loading events call HandleInitialPopups,
 * which returns until all it needs is there and then goes through notes and calendars once, while
 * the version check is repeated on later calls. The dialogs that follow run as routines that wait
 * until the player is free or the screen before them has closed.
 */
#include "game/ui/StartUpPopups.h"
#include "engine/platform/Services.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/GlobalEvents/Koins.h"
#include "game/core/GlobalEvents/Loading.h"
#include "game/core/Global_GameSettings.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/UI_Popup_PatchNotes.h"
#include "game/player/PlayerPreference.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/progression/CalendarDataManager.h"
#include "game/progression/UI_CalendarRewards.h"
#include "game/progression/UI_SeasonalCalendarRewards.h"
#include "game/ui/Occupation.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_Popup.h"
#include "game/world/Global_TilePoolManager.h"
#include <charconv>

COMPONENT(StartUpPopups);

namespace {
template <class T> bool IsOpen(const Ref<T>& screen)
{
    return screen && !screen->IsDestroyed();
}
}

bool StartUpPopups::IsOlderVersion(std::string_view version, std::string_view than)
{
    // Reads the leading number and cuts the text behind the next dot, so each pass shortens both
    // versions and the loop ends.
    auto nextPart = [](std::string_view& text) {
        int number = 0;
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
        size_t dot = text.find('.');
        text = dot == text.npos ? std::string_view() : text.substr(dot + 1);
        return error == std::errc() ? number : 0;
    };
    // 1.2.10 against 1.2.9 compares 10 with 9 as numbers, so it isn't older; 1.2 against 1.2.0
    // fills in a 0 and counts as equal.
    while (!version.empty() || !than.empty())
        if (int own = nextPart(version), other = nextPart(than); own != other)
            return own < other;
    return false;
}

void StartUpPopups::OnEnable()
{
    Singleton::OnEnable();
    // Any of them may come last, so each repeats the whole check.
    for (auto* event : { &GlobalEvents::OnTilePoolLoaded, &GlobalEvents::OnKoinGeneratorsLoaded,
             &GlobalEvents::OnTargetVersionNumberReceived })
        Listen<&StartUpPopups::HandleInitialPopups>(*event);
}

// ---- A forced update

Routine StartUpPopups::ForceUpdate()
{
    co_await Occupation::UntilFreeOf(Occupation::Engaged); // it may be heard of at any time
    // Sent each time, even when the dialog is already open. That is tested only after the wait, so
    // two routines waiting together still show one dialog.
    GlobalEvents::SendUpdateForced();
    if (IsOpen(m_ForcedUpdatePopup))
        co_return;
    m_ForcedUpdatePopup = UI_Popup::Ask({ .title = Global_Localisation::GetText("FORCE_UPDATE_TITLE"),
        .message = Global_Localisation::GetText("FORCE_UPDATE_DESC"),
        .yes = { Global_Localisation::GetText("FORCE_UPDATE_BUTTON_TITLE"), To<&StartUpPopups::OpenStorePage>(this) },
        .staysOpen = true });
    UI_Panel::Instance()->IgnoreTaps();
}

void StartUpPopups::OpenStorePage()
{
    Services::The().device.m_OpenLink(Services::The().Setting("store-page"));
}

// ---- The chain

void StartUpPopups::HandleInitialPopups()
{
    if (s_AreOff || !UserAccountManager::IsUserDataReady() || !Global_TilePoolManager::HasInstance()
        || !Global_TilePoolManager::Instance()->m_TilePoolsReady || !KoinsGenerationManager::HasInstance()
        || !KoinsGenerationManager::Instance()->IsKoinRateUpdated())
        return;
    // Set before the tutorial and version checks, so a player stopped by either gets no notes or
    // calendars from later calls.
    bool hasGreeted = std::exchange(m_HasGreeted, true);
    if (!PlayerPreference::IsTutorialOver())
        return; // his calendars follow the last talk
    // Offline the version check is skipped, but notes and calendars still follow.
    if (Services::The().device.IsOnline()) {
        const std::string& target = Global_GameSettings::Instance()->m_TargetApplicationNumber;
        Log::Info("[CheckBuild] Remote version: {} - App version: {}", target, Device::Version);
        if (IsOlderVersion(Device::Version, target)) {
            Start(ForceUpdate());
            return;
        }
    }
    if (hasGreeted)
        return;
    // The calendars wait for the notes to close; without new notes they are next.
    if (PlayerPreferenceInterface::Instance()->GetViewedPatchNotes() != Device::Version)
        OpenPatchNotes(To<&StartUpPopups::HandleCalendarRewards>(this));
    else
        HandleCalendarRewards();
}

void StartUpPopups::OpenPatchNotes(Callback<> closeAction)
{
    m_PatchNotes = &UI_Panel::Instance()->Open<UI_Popup_PatchNotes>()->Object();
    UI_Panel::Instance()->Raise(m_PatchNotes);
    Start(CallAfter(m_PatchNotes, closeAction));
}

Routine StartUpPopups::CallAfter(Ref<SceneObject> screen, Callback<> action)
{
    // Looks once per frame until the reference tests false.
    while (screen)
        co_await NextFrame();
    action();
}

void StartUpPopups::HandleCalendarRewards()
{
    Start(OpenDueCalendar(true));
}

void StartUpPopups::CheckCalendarRewards()
{
    Start(OpenDueCalendar(false));
}

Routine StartUpPopups::OpenDueCalendar(bool alsoSeasonal)
{
    // Availability is asked after the wait, so a reward taken meanwhile opens nothing. The
    // seasonal calendar goes first, and one call opens at most one.
    co_await Occupation::UntilFreeOf(Occupation::Everything);
    if (alsoSeasonal && CalendarDataManager::Instance()->IsSeasonalCalendarRewardAvailable())
        OpenSeasonalCalendarRewards(true);
    else if (CalendarDataManager::Instance()->IsCalendarRewardAvailable())
        OpenCalendarRewards(true);
}

void StartUpPopups::OpenCalendarRewards(bool isAutoOpen)
{
    UI_Panel::Instance()->Open<UI_CalendarRewards>(isAutoOpen);
    // A calendar that opens unasked may appear under a finger that is already tapping.
    if (isAutoOpen)
        UI_Panel::Instance()->IgnoreTaps();
}

void StartUpPopups::OpenSeasonalCalendarRewards(bool isAutoOpen)
{
    UI_Panel::Instance()->Open<UI_SeasonalCalendarRewards>(isAutoOpen);
    if (isAutoOpen)
        UI_Panel::Instance()->IgnoreTaps();
}
