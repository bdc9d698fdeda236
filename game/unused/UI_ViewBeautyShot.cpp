/*
 * Registers the component whose one action destroys its own object.
 */
#include "game/unused/UI_ViewBeautyShot.h"

COMPONENT(UI_ViewBeautyShot);
