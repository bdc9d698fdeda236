#pragma once
#include "game/ui/UI_TextmeshWithUnderlay.h"

// A short message: stays for three seconds, fades and removes itself.
class UI_ErrorMessage : public Component {
public:
    void Init(std::string_view content);
    void ShowAnew(); // the player has asked for the same again

    static constexpr float DisplayTime = 3; // seconds
    std::string m_MessageContents;
    float m_DisplayTimeRemaining = DisplayTime; // 0 lets it fade at once

private:
    Fields Bound() override { return { FIELD(m_DisplayTimeRemaining), FIELD(m_Text), FIELD(m_Plate) }; }
    void OnUpdate() override;

    Ref<UI_TextmeshWithUnderlay> m_Text;
    Ref<Graphic> m_Plate; // fades with the text
    float lerpAmount = 0; // seconds since the fade began
};
