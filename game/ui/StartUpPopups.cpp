#include "game/ui/StartUpPopups.h"
#include "engine/platform/Services.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Global_GameSettings.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/PlayerPreference.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/progression/CalendarDataManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"
#include "game/world/Global_TilePoolManager.h"
#include <charconv>

namespace {
template <class T> bool IsOpen(const Ref<T>& screen)
{
    return screen && !screen->IsDestroyed();
}
}

bool StartUpPopups::IsOlderVersion(std::string_view version, std::string_view than)
{
    auto nextPart = [](std::string_view& text) {
        int number = 0;
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
        size_t dot = text.find('.');
        text = dot == text.npos ? std::string_view() : text.substr(dot + 1);
        return error == std::errc() ? number : 0;
    };
    while (!version.empty() || !than.empty())
        if (int own = nextPart(version), other = nextPart(than); own != other)
            return own < other;
    return false;
}

void StartUpPopups::CreateForcedUpdatePopup(const std::string& titleId, const std::string& msgId,
    const std::string& confirmBtnText, UI_Popup::PopupClicked confirmAction)
{
    if (IsOpen(m_ForcedUpdatePopup))
        return;
    m_ForcedUpdatePopup = UI_Panel::Instance()->GetPopup();
    if (m_ForcedUpdatePopup)
        m_ForcedUpdatePopup->SetupPopupOneButtonNoClose(titleId, msgId, confirmBtnText, confirmAction);
}

void StartUpPopups::CountDownToCalendar(float seconds)
{
    if (!m_CheckCalendarRewards)
        return;
    m_CheckDelay -= seconds;
    if (m_CheckDelay > 0)
        return;
    m_CheckCalendarRewards = false;
    HandleCalendarRewards();
}

// ---- The chain

bool StartUpPopups::IsIslandReady()
{
    return PlayerPreference::IsTutorialOver() && Global_TilePoolManager::HasInstance()
        && Global_TilePoolManager::Instance()->m_TilePoolsReady;
}

void StartUpPopups::HandleInitialPopups()
{
    if (!IsIslandReady() || !UserAccountManager::Instance()->IsUserDataReady() || !KoinsGenerationManager::HasInstance()
        || !KoinsGenerationManager::Instance()->IsKoinRateUpdated() || IsOpen(m_PatchNotes))
        return;
    if (Services::The().device.IsOnline()) {
        const std::string& target = Global_GameSettings::Instance()->m_TargetApplicationNumber;
        Log::Info("[CheckBuild] Remote version: {} - App version: {}", target, Device::Version);
        if (IsOlderVersion(Device::Version, target)) {
            CreateForcedUpdatePopup(std::string(Global_Localisation::GetText("FORCE_UPDATE_TITLE")),
                std::string(Global_Localisation::GetText("FORCE_UPDATE_DESC")),
                std::string(Global_Localisation::GetText("FORCE_UPDATE_BUTTON_TITLE")),
                Callback<>([] { Services::The().device.m_OpenLink(Services::The().Setting("store-page")); }));
            return GlobalEvents::SendUpdateForced();
        }
    }
    if (PlayerPreferenceInterface::Instance()->GetViewedPatchNotes() != Device::Version)
        OpenPatchNotes(To<&StartUpPopups::HandleCalendarRewards>(PlayerUIManager::Instance().Get()));
    else
        HandleCalendarRewards();
}

void StartUpPopups::OpenPatchNotes(Callback<> closeAction)
{
    if (!IsOpen(m_PatchNotes))
        m_PatchNotes = UI_Panel::Instance()->OpenScreen(PanelEnum::UI_Popup_PatchNotes);
    if (!m_PatchNotes)
        closeAction();
}

void StartUpPopups::HandleCalendarRewards()
{
    if (!IsIslandReady() || !CalendarDataManager::HasInstance())
        return;
    if (CalendarDataManager::Instance()->IsSeasonalCalendarRewardAvailable())
        OpenSeasonalCalendarRewards(true);
    else if (CalendarDataManager::Instance()->IsCalendarRewardAvailable())
        OpenCalendarRewards(true);
}

void StartUpPopups::OpenCalendarRewards(bool isAutoOpen)
{
    if (!IsOpen(m_CalendarPanel))
        m_CalendarPanel = UI_Panel::Instance()->OpenScreen(PanelEnum::UI_CalendarRewards);
    if (!m_CalendarPanel && !isAutoOpen)
        PlayerUIManager::Instance()->AddErrorMessage(Global_Localisation::GetText("MENU_BUILD_LABEL_COMINGSOON"), true);
}

void StartUpPopups::OpenSeasonalCalendarRewards(bool)
{
    if (!IsOpen(m_SeasonalCalendarPanel))
        m_SeasonalCalendarPanel = UI_Panel::Instance()->OpenScreen(PanelEnum::UI_SeasonalCalendarRewards);
}
