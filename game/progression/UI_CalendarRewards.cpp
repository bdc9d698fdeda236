/*
 * Chooses which daily calendar and which of its days to show, and creates a card for each day
 * through the base class's ShowDay. IsDue and Collect supply what differs from other login
 * calendars: whether a gift waits, and the event that hands it over.
 */
#include "game/progression/UI_CalendarRewards.h"
#include "game/core/GlobalEvents/Shop.h"
#include "game/core/Global_GameSettings.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/ui/StartUpPopups.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_CalendarRewards);

Fields UI_CalendarRewards::Bound()
{
    return LoginCalendar::Bound() + Fields { FIELD(m_NextBtn), FIELD(m_Item), FIELD(m_Content) };
}

void UI_CalendarRewards::OnEnable()
{
    Listen<&UI_CalendarRewards::OnNextBtnClicked>(m_NextBtn->Clicked);
}

void UI_CalendarRewards::Init(bool isAutoOpen)
{
    constexpr int First = 1001;
    auto calendars = CalendarDataManager::Instance();
    auto saved = PlayerPreferenceInterface::Instance();
    auto settings = Global_GameSettings::Instance();
    m_NextBtn->SetActive(!isAutoOpen
        && calendars->IsCalendarIdExists(CalendarDataManager::GetSeasonalCalendarId(settings->m_CurrentSeason)));
    m_NextBtn->ChangeIconSprite(settings->GetSeasonalSprite());

    bool isDue = IsDue();
    // A gift that is due adds 1: after day 3 it is day 4, otherwise still day 3. In a calendar of
    // 7 days, 8 means the next calendar at day 1, or the first one again if there is none.
    int id = saved->GetCalendarId(), day = saved->GetLastCalendarDay() + isDue;
    if (day > int(calendars->GetCalendarDataList(id).size())) { // it is finished: the next one begins
        id = calendars->IsCalendarIdExists(id + 1) ? id + 1 : First;
        day = 1;
    }
    for (const auto& data : calendars->GetCalendarDataList(id))
        ShowDay(Create(m_Item, m_Content), data, day, isDue);
}

void UI_CalendarRewards::OnNextBtnClicked()
{
    // This panel is closed first, so that the close can't hit the calendar opened after it.
    UI_Panel::Instance()->OnCloseBtnClicked();
    StartUpPopups::Instance()->OpenSeasonalCalendarRewards(false);
}

// ---- What fills it

bool UI_CalendarRewards::IsDue() const
{
    return CalendarDataManager::Instance()->IsCalendarRewardAvailable();
}

void UI_CalendarRewards::Collect(const CalendarData& data, const std::string& today) const
{
    GlobalEvents::SendCollectCalendarRewardEvent(data, today);
}
