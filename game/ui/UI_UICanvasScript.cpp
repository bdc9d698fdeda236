/*
 * Registers UI_UICanvasScript and UI_MainCanvasScript, which have no further code here.
 */
#include "game/ui/UI_UICanvasScript.h"
#include "game/ui/UI_MainCanvasScript.h"

COMPONENT(UI_UICanvasScript);
COMPONENT(UI_MainCanvasScript);
