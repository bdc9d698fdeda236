/*
 * Fades the damage and freeze flash values over time and writes each into every renderer of the
 * list given; the triggers merely set a value, and UpdateFlashes carries it out.
 */
#include "game/world/Object_ShaderController.h"

void Object_ShaderController::Write(const Renderers& renderers, std::string_view parameter, float value)
{
    for (auto& renderer : renderers)
        if (renderer)
            renderer->m_Material.Set(parameter, value);
}

void Object_ShaderController::UpdateFlashes(const Renderers& renderers)
{
    // Tested before the subtraction, so the closing 0 is still written once.
    if (m_TriggerDamageFlashValue > 0) {
        m_TriggerDamageFlashValue = std::max(m_TriggerDamageFlashValue - Time::Delta(), 0.0f);
        Write(renderers, "_DamageFlash", m_TriggerDamageFlashValue);
    }
    if (m_TriggerFreezeFlashValue > 0) {
        constexpr float Frozen = 0.55f; // above, it holds
        if (m_TriggerFreezeFlashValue < Frozen)
            m_TriggerFreezeFlashValue = std::max(m_TriggerFreezeFlashValue - Time::Delta(), 0.0f);
        Write(renderers, "_FreezeFlash", m_TriggerFreezeFlashValue);
    }
}
