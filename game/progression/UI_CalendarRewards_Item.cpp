/*
 * Dresses one card of a login calendar for its day and status, then shows it after a delay. A gift
 * being collected stays hidden until PopReward.
 */
#include "game/progression/UI_CalendarRewards_Item.h"
#include "engine/motion/Tween.h"
#include "game/core/PrefabDataManager.h"
#include "game/localisation/Global_Localisation.h"

COMPONENT(UI_CalendarRewards_Item);

Fields UI_CalendarRewards_Item::Bound()
{
    return { FIELD(m_Card), FIELD(m_Background), FIELD(m_Item), FIELD(m_Tick), FIELD(m_TextDay), FIELD(m_TextAmount),
        FIELD(m_CollectedColor), OPTIONAL(m_OtherRibbon), FIELD(m_DayEnding) };
}

void UI_CalendarRewards_Item::Init(RewardStatusEnum status, const CalendarData& data, double appearsAfter)
{
    using enum RewardStatusEnum;
    m_TextDay->SetText(Global_Localisation::GetText("MENU_REWARDS_DAYS", data.m_Day) + m_DayEnding);
    m_TextAmount->SetText(fmt::format("x{}", data.m_RewardAmount));
    m_Item->SetSprite(PrefabDataManager::Instance()->GetIconSprite(data.m_RewardType, data.m_RewardUniqueId));
    // This multiplies the present size, so Init may run only once on a card; a second call would
    // enlarge the picture again.
    if (data.m_RewardType == RewardTypeEnum::TROOPS || data.m_RewardType == RewardTypeEnum::BUILDINGS)
        m_Item->GetRect().SetSize(m_Item->GetRect().Size() * 1.35f); // such pictures have room round them
    if (m_OtherRibbon && data.m_RewardType != RewardTypeEnum::SEASONALS)
        m_Background->SetSprite(m_OtherRibbon);
    m_Tick->SetActive(status == COLLECTED || status == TODAY_COLLECTED);
    // Only earlier days are tinted. A gift collected today gets the tick but keeps its colours.
    if (status == COLLECTED)
        for (Graphic* part :
            std::initializer_list<Graphic*> { m_Background.Get(), m_Item.Get(), m_TextDay.Get(), m_TextAmount.Get() })
            part->SetTint(m_CollectedColor);
    // Scaled to nothing, the picture stays unseen even when the card appears; PopReward brings it
    // out.
    if (status == NOW_COLLECTING)
        m_Item->Object().SetLocalScale(Vector3(0));
    CallLater<&UI_CalendarRewards_Item::Appear>(appearsAfter);
}

void UI_CalendarRewards_Item::PopReward()
{
    Tween::Pop(&m_Item->Object(), 0, 1.15f);
}
