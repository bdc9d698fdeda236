#pragma once
#include "engine/ui/Image.h"
#include "game/progression/CalendarDataManager.h"
#include "game/ui/UI_TextmeshWithUnderlay.h"

// A day of a login calendar: what it pays, and whether it has been collected.
class UI_CalendarRewards_Item : public Component {
public:
    enum class RewardStatusEnum { NOT_COLLECTED, COLLECTED, TODAY_COLLECTED, NOW_COLLECTING };

    virtual void Init(RewardStatusEnum status, const CalendarData& data, double appearsAfter);
    void PopReward(); // of a day that is being collected: it was hidden until now

protected:
    Fields Bound() override;

    Ref<Image> m_Background, m_Item;
    Ref<UI_TextmeshWithUnderlay> m_TextDay, m_TextAmount;

private:
    void Appear() { m_Card->SetActive(true); }

    Ref<SceneObject> m_Card, m_Tick;
    Colour m_CollectedColor; // of a day before today
};
