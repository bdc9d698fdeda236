/*
 * Each time it is enabled, it starts small and chains two tweens: by default 0.143 seconds from
 * 0.8 to 1.04, then 0.077 seconds back to 1.
 */
#include "game/ui/UI_Entrance.h"
#include "engine/motion/Tween.h"

COMPONENT(UI_Entrance);

void UI_Entrance::OnEnable()
{
    constexpr float Growing = 0.65f; // of the time
    Ref<SceneObject> self = &Object();
    self->SetLocalScale(Vector3(m_From));
    Tween::Scale(self, Vector3(m_Beyond), m_Seconds * Growing)
        .OnRealTime()
        .Then(Tween::Scale(self, Vector3(1), m_Seconds * (1 - Growing)).With(Easing::InOut));
}
