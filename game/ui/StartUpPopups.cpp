#include "game/ui/StartUpPopups.h"
#include "engine/platform/Services.h"
#include "game/core/GlobalEvents.h"
#include "game/localisation/Global_Localisation.h"
#include "game/ui/HudSettings.h"
#include "game/ui/UI_Panel.h"
#include "game/world/Global_TilePoolManager.h"
#include <charconv>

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

void StartUpPopups::HandleTargetVersionNumberReceived()
{
    m_VersionCheckComplete = true;
    HandleInitialPopups();
}

void StartUpPopups::CreateForcedUpdatePopup(const std::string& titleId, const std::string& msgId,
    const std::string& confirmBtnText, UI_Popup::PopupClicked confirmAction)
{
    if (m_ForcedUpdatePopup && !m_ForcedUpdatePopup->IsDestroyed())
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

void StartUpPopups::HandleInitialPopups() {}
void StartUpPopups::HandleCalendarRewards() {}
void StartUpPopups::OpenPatchNotes(Callback<> closeAction)
{
    closeAction();
}
void StartUpPopups::OpenCalendarRewards(bool) {}
void StartUpPopups::OpenSeasonalCalendarRewards(bool) {}
