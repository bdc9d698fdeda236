#pragma once
#include "game/ui/UI_TextmeshWithUnderlay.h"

// Koins a tap and Koins a second.
class UI_FinalKoinGeneratedDisplay : public Component {
private:
    Fields Bound() override { return { FIELD(m_AKGText), FIELD(m_PKGText) }; }
    void OnStart() override;
    void UpdateAKGText();
    void UpdatePKGText();

    Ref<UI_TextmeshWithUnderlay> m_AKGText, m_PKGText;
};
