#pragma once
#include "game/progression/UI_CalendarRewards_Item.h"

// What the screens of the daily and the seasonal calendar share. Filling one collects the day that is due: whoever
// opens it has his reward, even if he closes it at once.
class LoginCalendar : public Component {
protected:
    Fields Bound() override { return { FIELD(m_Rays), FIELD(m_Won) }; }

    // `lastDay` is the one that was collected last or, when one is due, that one.
    void ShowDay(Ref<UI_CalendarRewards_Item> item, const CalendarData& data, int lastDay, bool isDue);

    virtual bool IsDue() const = 0;
    virtual void Collect(const CalendarData& data, const std::string& today) const = 0;

private:
    using Status = UI_CalendarRewards_Item::RewardStatusEnum;
    Status CollectIfDue(const CalendarData& data, int lastDay, bool isDue) const;
    void Celebrate();

    Ref<SceneObject> m_Rays, m_Won; // behind all days, and above them
    Ref<UI_CalendarRewards_Item> m_Collected; // now
};
