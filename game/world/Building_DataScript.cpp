#include "game/world/Building_DataScript.h"

COMPONENT(Building_DataScript);
