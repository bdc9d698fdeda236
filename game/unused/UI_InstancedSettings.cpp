#include "game/unused/UI_InstancedSettings.h"

COMPONENT(UI_InstancedSettings);
