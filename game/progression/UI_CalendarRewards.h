#pragma once
#include "game/progression/LoginCalendar.h"
#include "game/ui/UI_Button.h"

// The daily calendar: a gift a day, one week after the other.
class UI_CalendarRewards : public LoginCalendar {
public:
    void Init(bool isAutoOpen);

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnNextBtnClicked();

    bool IsDue() const override;
    void Collect(const CalendarData& data, const std::string& today) const override;

    Ref<UI_Button> m_NextBtn; // to the season's calendar
    Ref<UI_CalendarRewards_Item> m_Item; // template
    Ref<SceneObject> m_Content;
};
