#include "game/economy/UI_SpeechBubbleFloatingTextFX.h"
#include "game/economy/FloatingTextFXScript.h"

COMPONENT(UI_SpeechBubbleFloatingTextFX);

Fields UI_SpeechBubbleFloatingTextFX::Bound()
{
    return { FIELD(m_FloatingText), FIELD(m_DestroyOnAnimEnd) };
}

void UI_SpeechBubbleFloatingTextFX::Init(const std::string& textAmount)
{
    m_FloatingText->Object().SetActive(true);
    m_FloatingText->Object().SetLocalPosition(Vector3(0));
    m_FloatingText->SetText(textAmount);
}

void UI_SpeechBubbleFloatingTextFX::OnUpdate()
{
    if (m_DestroyOnAnimEnd && !m_FloatingText->Object().IsActiveSelf())
        Object().Destroy();
}
