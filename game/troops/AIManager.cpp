#include "game/troops/AIManager.h"

COMPONENT(AIManager);
