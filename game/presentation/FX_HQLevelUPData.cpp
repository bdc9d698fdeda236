/*
 * Registers the component, whose members are all in the header.
 */
#include "game/presentation/FX_HQLevelUPData.h"

COMPONENT(FX_HQLevelUPData);
