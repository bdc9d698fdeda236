#pragma once
#include "game/world/Object_ShaderController.h"

// On every troop: it flashes when it is hit, freezes, turns invisible for a while, and fades away for good.
class Troop_ShaderController : public Object_ShaderController {
public:
    void TurnInvisible(float invisibleValue, float duration); // what is left of it, for so many seconds
    void StartFadeAway();

    int m_WhichTexture = 0; // colour variant told to the materials

private:
    Fields Bound() override { return { FIELD(m_WhichTexture) }; }
    void OnStart() override;
    void OnUpdate() override;

    Renderers m_Renderers;
    int m_PrevTexture = -1;
    bool m_IsInvisible = false, m_FadeAway = false;
    double m_EndInvisibilityTime = 0;
    float m_InvisibleValue = 0.5f, m_CurrentFadeAwayValue = 1; // what is left of it
};
