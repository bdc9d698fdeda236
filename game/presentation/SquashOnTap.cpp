#include "game/presentation/SquashOnTap.h"
#include "engine/motion/ModelMotion.h"

COMPONENT(SquashOnTap);

void SquashOnTap::OnPointerDown(const PointerEvent&)
{
    Object().GetInChildren<ModelMotion>()->Tap();
}
