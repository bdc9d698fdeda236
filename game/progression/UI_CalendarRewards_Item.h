#pragma once
#include "engine/ui/Image.h"
#include "game/progression/CalendarDataManager.h"
#include "game/ui/UI_TextmeshWithUnderlay.h"

// A day of a login calendar: what it pays, and whether it has been collected.
class UI_CalendarRewards_Item : public Component {
public:
    enum class RewardStatusEnum { NOT_COLLECTED, COLLECTED, TODAY_COLLECTED, NOW_COLLECTING };

    void Init(RewardStatusEnum status, const CalendarData& data, double appearsAfter);
    void PopReward(); // of a day that is being collected: it was hidden until now

private:
    Fields Bound() override;
    void Appear() { m_Card->SetActive(true); }

    Ref<SceneObject> m_Card, m_Tick;
    Ref<Image> m_Background, m_Item;
    Ref<Sprite> m_OtherRibbon; // in the season's calendar, of what is not its money
    Ref<UI_TextmeshWithUnderlay> m_TextDay, m_TextAmount;
    std::string m_DayEnding; // "++" for a day that comes again and again
    Colour m_CollectedColor; // of a day before today
};
