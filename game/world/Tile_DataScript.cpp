/*
 * Holds just the component's COMPONENT line; its members are in the header.
 */
#include "game/world/Tile_DataScript.h"

COMPONENT(Tile_DataScript);
