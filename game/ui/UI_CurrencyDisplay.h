#pragma once
#include "engine/ui/Image.h"
#include "game/ui/UI_TextmeshWithUnderlay.h"

// The counters of Koins, gems and the season's currency. They receive texts that are ready to show.
class UI_CurrencyDisplay : public Component {
public:
    void SetKoin(std::string_view newKoin) { Count(m_KoinCounter, m_KoinsIcon, newKoin); }
    void SetGems(std::string_view newGem) { Count(m_GemCounter, m_GemsIcon, newGem); }
    void SetSeasonalCurrency(std::string_view newSeasonalCurrency); // its plate is hidden outside of a season

private:
    Fields Bound() override;
    void OnStart() override;
    void Count(const Ref<UI_TextmeshWithUnderlay>& counter, const Ref<Image>& icon, std::string_view amount);

    Ref<UI_TextmeshWithUnderlay> m_KoinCounter, m_GemCounter, m_SeasonalCurrencyCounter;
    Ref<SceneObject> m_SeasonalCurrencyCounterBacking;
    Ref<Image> m_KoinsIcon, m_GemsIcon, m_SeasonalCurrencyIcon;
};
