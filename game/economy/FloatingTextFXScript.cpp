#include "game/economy/FloatingTextFXScript.h"

COMPONENT(FloatingTextFXScript);

void FloatingTextFXScript::SetText(const std::string& text)
{
    m_TextAsset->SetText(m_Sign + text);
    m_TextAsset->SetOpacity(1);
    m_TimeElapsed = 0;
}

void FloatingTextFXScript::OnUpdate()
{
    m_TimeElapsed += Time::Delta();
    Object().SetLocalPosition(Object().LocalPosition() + Vector3(0, m_FloatSpeed * Time::Delta(), 0));
    float opacity = Math::Clamp01((m_Lifetime - m_TimeElapsed) / std::max(m_FadeTime, 0.01f));
    m_TextAsset->SetOpacity(opacity);
    if (m_Icon)
        m_Icon->SetOpacity(opacity);
    if (m_TimeElapsed >= m_Lifetime)
        Object().SetActive(false);
}
