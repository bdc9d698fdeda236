#pragma once
#include "engine/scene/Component.h"

class FloatingTextFXScript;

// An amount that rises where it was earned, on the island.
class UI_SpeechBubbleFloatingTextFX : public Component {
public:
    void Init(const std::string& textAmount);

    bool m_DestroyOnAnimEnd = false;

private:
    Fields Bound() override;
    void OnUpdate() override;

    Ref<FloatingTextFXScript> m_FloatingText;
};
