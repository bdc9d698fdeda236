#pragma once
#include "engine/ui/Input.h"
#include "game/core/Singleton.h"

enum class QuillfenInputMode { PC, MOBILE };

// What the hand does that moves CameraManager, whether it has a mouse or touches the screen.
class QuillfenInputManager : public Singleton<QuillfenInputManager> {
public:
    QuillfenInputMode Mode() const
    {
        return Input::TouchCount() == 2 ? QuillfenInputMode::MOBILE : QuillfenInputMode::PC;
    }
    bool IsZoomInputActive() const { return Mode() == QuillfenInputMode::MOBILE || Input::Wheel() != 0; }
    // Notches of the wheel, or pixels by which two fingers have come nearer.
    float GetZoomInputDelta() const { return Mode() == QuillfenInputMode::MOBILE ? Input::Pinch() : Input::Wheel(); }
    bool IsInputButtonDown() const { return Is(Touch::Phase::Began); }
    bool IsInputButtonUp() const { return Is(Touch::Phase::Ended); }
    bool IsRightMouseDown() const { return Input::IsKeyPressed(Input::RightButton); }
    bool IsRightMouseUp() const { return Input::IsKeyReleased(Input::RightButton); }

private:
    static bool Is(Touch::Phase phase) { return Input::TouchCount() == 1 && Input::Touches()[0].phase == phase; }
};
