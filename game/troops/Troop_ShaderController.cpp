#include "game/troops/Troop_ShaderController.h"

COMPONENT(Troop_ShaderController);

void Troop_ShaderController::OnStart()
{
    m_Renderers = Object().GetAllInChildren<Renderer>();
}

void Troop_ShaderController::TurnInvisible(float invisibleValue, float duration)
{
    m_InvisibleValue = invisibleValue;
    m_IsInvisible = true;
    m_EndInvisibilityTime = Time::Game() + duration;
}

void Troop_ShaderController::StartFadeAway()
{
    m_CurrentFadeAwayValue = 1;
    m_FadeAway = true;
}

void Troop_ShaderController::OnUpdate()
{
    m_IsInvisible = m_IsInvisible && Time::Game() <= m_EndInvisibilityTime;
    if (m_FadeAway) {
        m_CurrentFadeAwayValue = std::max(m_CurrentFadeAwayValue - Time::Delta(), 0.0f);
        float left = std::min(m_IsInvisible ? m_InvisibleValue : 1, m_CurrentFadeAwayValue);
        Write(m_Renderers, "_Transparent", 1 - left); // materials ask for what is missing
    }
    if (m_WhichTexture != m_PrevTexture) {
        Write(m_Renderers, "_WhichTexture", float(m_WhichTexture));
        m_PrevTexture = m_WhichTexture;
    }
    UpdateFlashes(m_Renderers);
}
