#pragma once
#include "engine/ui/Canvas.h"
#include "game/core/Singleton.h"

// Finds the canvas around it, for what is shown before the main scene is there.
class UI_MainCanvasScript : public Singleton<UI_MainCanvasScript> {
public:
    Ref<Canvas> m_ParentCanvas;

private:
    void OnStart() override { m_ParentCanvas = Object().GetInParents<Canvas>(); }
};
