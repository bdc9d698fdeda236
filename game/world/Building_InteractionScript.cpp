#include "game/world/Building_InteractionScript.h"
#include "game/world/BuildingPlacement.h"

COMPONENT(Building_InteractionScript);

void Building_InteractionScript::OnPointerClick(const PointerEvent&)
{
    BuildingPlacement::Tell(&BuildingPlacement::PickUp, &Object());
}
