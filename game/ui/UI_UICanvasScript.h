#pragma once
#include "game/core/Singleton.h"

// The root of the canvas in which every screen opens.
class UI_UICanvasScript : public Singleton<UI_UICanvasScript> {};
