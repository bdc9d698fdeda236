#pragma once
#include "engine/render/Renderer.h"

// Base of what changes the looks of tiles, buildings and troops.
class Object_ShaderController : public Component {
public:
    void TriggerDamage() { m_TriggerDamageFlashValue = 0.5f; }
    void TriggerFreeze() { m_TriggerFreezeFlashValue = 0.6f; } // holds until unfrozen
    void TriggerUnFreeze() { m_TriggerFreezeFlashValue = 0.5f; }

    float m_TriggerDamageFlashValue = 0, m_TriggerFreezeFlashValue = 0; // fade to 0, one a second

protected:
    using Renderers = std::vector<Ref<Renderer>>;

    static void Write(const Renderers& renderers, std::string_view parameter, float value);
    void UpdateFlashes(const Renderers& renderers);
};
