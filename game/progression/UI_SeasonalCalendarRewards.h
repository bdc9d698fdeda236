#pragma once
#include "game/progression/LoginCalendar.h"
#include "game/ui/UI_Button.h"

// The calendar of the season in force, in its dress. Its last day pays again on every later day.
class UI_SeasonalCalendarRewards : public LoginCalendar {
public:
    void Init(bool isAutoOpen);

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnPrevBtnClicked();
    void Decorate();

    bool IsDue() const override;
    void Collect(const CalendarData& data, const std::string& today) const override;

    Ref<UI_Button> m_PrevBtn; // to the daily calendar
    Ref<UI_CalendarRewards_Item> m_Item, m_LastDaySeasonalRewards; // a template, and the last day's own tile
    Ref<SceneObject> m_Content;
    Ref<UI_TextmeshWithUnderlay> m_TitleText;
    Ref<Image> m_TopDecoration, m_LeftDecoration, m_RightDecoration, m_BottomLeftDecoration, m_BottomRightDecoration;
    Ref<Sprite> m_ChristmasWindow;
    Colour m_ChristmasInk;
};
