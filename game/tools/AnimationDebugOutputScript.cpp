#include "game/tools/AnimationDebugOutputScript.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"

COMPONENT(AnimationDebugOutputScript);

void AnimationDebugOutputScript::OnUpdate()
{
    auto animator = m_CurrentWorldSpaceAnchor ? m_CurrentWorldSpaceAnchor->Get<Animator>() : nullptr;
    bool isMoving = animator && !animator->State().empty();
    Object().Get<Text>()->SetText(!isMoving ? "NO DATA"
                                            : fmt::format("{}<br>Length: {:.2f}<br>Ratio: {:.2f}", animator->State(),
                                                  animator->StateSeconds(), animator->StatePart()));
}
