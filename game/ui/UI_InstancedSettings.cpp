/*
 * Makes UI_InstancedSettings known as a component, with no behaviour defined here.
 */
#include "game/ui/UI_InstancedSettings.h"

COMPONENT(UI_InstancedSettings);
