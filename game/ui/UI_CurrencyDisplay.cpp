/*
 * Writes finished texts into three counters and lets the icon beside a changed one jump. The
 * season decides about the third: its sprite is set once at the start, its plate is checked again
 * with each amount.
 */
#include "game/ui/UI_CurrencyDisplay.h"
#include "engine/motion/Tween.h"
#include "game/core/Global_GameSettings.h"

COMPONENT(UI_CurrencyDisplay);

Fields UI_CurrencyDisplay::Bound()
{
    return { FIELD(m_KoinCounter), FIELD(m_GemCounter), FIELD(m_SeasonalCurrencyCounter),
        FIELD(m_SeasonalCurrencyCounterBacking), FIELD(m_KoinsIcon), FIELD(m_GemsIcon), FIELD(m_SeasonalCurrencyIcon) };
}

void UI_CurrencyDisplay::OnStart()
{
    auto season = Global_GameSettings::Instance()->m_CurrentSeason;
    // DEFAULT means no season: the icon keeps its sprite and the plate is hidden.
    if (season != CurrentSeason::DEFAULT)
        m_SeasonalCurrencyIcon->SetSprite(Global_GameSettings::Instance()->GetSeasonalSprite());
    m_SeasonalCurrencyCounterBacking->SetActive(season != CurrentSeason::DEFAULT);
}

void UI_CurrencyDisplay::SetSeasonalCurrency(std::string_view newSeasonalCurrency)
{
    bool isSeason = Global_GameSettings::Instance()->m_CurrentSeason != CurrentSeason::DEFAULT;
    // Before Count, which lets only an icon that is shown jump.
    m_SeasonalCurrencyCounterBacking->SetActive(isSeason);
    if (isSeason)
        Count(m_SeasonalCurrencyCounter, m_SeasonalCurrencyIcon, newSeasonalCurrency);
}

// The number changes at once. Its icon gives a little jump, but not with every one of many quick taps.
void UI_CurrencyDisplay::Count(
    const Ref<UI_TextmeshWithUnderlay>& counter, const Ref<Image>& icon, std::string_view amount)
{
    constexpr float Jump = 0.2f;
    counter->SetText(amount);
    Ref<SceneObject> object = &icon->Object();
    // A scale other than 1 is the sign of a running jump, so several changes within 0.2 seconds
    // share one. The icon therefore has to rest at exactly 1.
    bool isJumping = object->LocalScale() != Vector3(1);
    if (!object->IsShown() || isJumping)
        return;
    // Up in a third of the time, about 0.07 seconds, and back in the rest.
    Tween::Scale(object, Vector3(1.12f), Jump / 3).Then(Tween::Scale(object, Vector3(1), Jump * 2 / 3));
}
