/*
 * Fills the season's login calendar. Init dresses the window, finds the current day and passes
 * each day's data to ShowDay, which comes from LoginCalendar; IsDue and Collect are overrides that
 * tie that base to the seasonal rewards. When the window goes, the start-up popups are asked to
 * look at the calendars again.
 */
#include "game/progression/UI_SeasonalCalendarRewards.h"
#include "engine/base/Strings.h"
#include "game/core/GlobalEvents/Shop.h"
#include "game/core/Global_GameSettings.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/shop/RealSeasonalShopDataManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/StartUpPopups.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_SeasonalCalendarRewards);

Fields UI_SeasonalCalendarRewards::Bound()
{
    return LoginCalendar::Bound()
        + Fields { FIELD(m_PrevBtn), FIELD(m_Item), FIELD(m_LastDaySeasonalRewards), FIELD(m_Content),
              FIELD(m_TitleText), FIELD(m_TopDecoration), FIELD(m_LeftDecoration), FIELD(m_RightDecoration),
              FIELD(m_BottomLeftDecoration), FIELD(m_BottomRightDecoration), FIELD(m_ChristmasWindow),
              FIELD(m_ChristmasInk) };
}

void UI_SeasonalCalendarRewards::OnEnable()
{
    Listen<&UI_SeasonalCalendarRewards::OnPrevBtnClicked>(m_PrevBtn->Clicked);
}

void UI_SeasonalCalendarRewards::OnDisable()
{
    if (!PlayerUIManager::HasInstance())
        return; // the game ends
    StartUpPopups::Tell(&StartUpPopups::CheckCalendarRewards); // the daily one may be due too
}

void UI_SeasonalCalendarRewards::Init(bool isAutoOpen)
{
    Decorate();
    // The way to the other calendar is offered when this one didn't open by itself.
    m_PrevBtn->SetActive(!isAutoOpen);
    auto saved = PlayerPreferenceInterface::Instance();
    // Must stay above the reads of the id and the last day: if the call starts a new calendar,
    // values fetched earlier would belong to the old one.
    bool isDue = IsDue(); // begins a new season's calendar
    const auto& days = CalendarDataManager::Instance()->GetCalendarDataList(saved->GetSeasonalCalendarId());
    // A due reward counts as one day more: after day 3 the current day is 4, or still 3 if nothing
    // is due. After the last of 25 days, 26 is cut back to 25, so the last tile is the current one
    // again.
    int day = std::min(saved->GetLastSeasonalCalendarDay() + isDue, int(days.size()));
    // The last day is recognised by its address, so the loop has to take references; a copy would
    // never match. An empty list makes no tiles and never reaches back().
    for (const auto& data : days)
        ShowDay(&data == &days.back() ? m_LastDaySeasonalRewards : Create(m_Item, m_Content), data, day, isDue);
}

void UI_SeasonalCalendarRewards::Decorate()
{
    auto settings = Global_GameSettings::Instance();
    auto dress = RealSeasonalShopDataManager::GetSeasonalDecoration();
    m_TopDecoration->SetSprite(dress.top);
    m_LeftDecoration->SetSprite(dress.side);
    m_RightDecoration->SetSprite(dress.side);
    m_BottomLeftDecoration->SetSprite(settings->GetSeasonalSprite());
    m_BottomRightDecoration->SetSprite(settings->GetSeasonalSprite());
    m_TitleText->SetText(ToUpper(RealSeasonalShopDataManager::GetLocalisedSeasonalCalendarTitle()));
    // Other seasons keep the window and the outline they were laid out with.
    if (settings->m_CurrentSeason == CurrentSeason::CHRISTMAS) {
        Object().Get<Image>()->SetSprite(m_ChristmasWindow);
        m_TitleText->SetOutlineColour(m_ChristmasInk);
    }
}

void UI_SeasonalCalendarRewards::OnPrevBtnClicked()
{
    // Closes before it opens, so that the close hits this calendar and not the one that follows.
    UI_Panel::Instance()->OnCloseBtnClicked();
    StartUpPopups::Instance()->OpenCalendarRewards(false);
}

// ---- What fills it

bool UI_SeasonalCalendarRewards::IsDue() const
{
    return CalendarDataManager::Instance()->IsSeasonalCalendarRewardAvailable();
}

void UI_SeasonalCalendarRewards::Collect(const CalendarData& data, const std::string& today) const
{
    GlobalEvents::SendCollectSeasonalCalendarRewardEvent(data, today);
}
