/*
 * Registers the component UI_ViewBeautyShot and defines nothing else.
 */
#include "game/ui/UI_ViewBeautyShot.h"

COMPONENT(UI_ViewBeautyShot);
