#pragma once
#include "engine/motion/Easing.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "game/ui/UnlockFeedbackManager.h"

// An icon that pops up, floats a moment, and flies to the control that it belongs to. A tap sends it off at once.
class UI_FeedbackUnlockIcon : public Component, public PointerTarget {
public:
    void Init(UnlockFeedbackData unlockFeedbackData, Vector2 startingPos, float volume); // in pixels

    void OnPointerClick(const PointerEvent& event) override;

private:
    Fields Bound() override;
    Routine Show();
    Routine Fly();
    void Arrive();
    void DropSparkle();

    Ref<Image> m_DisplayIcon;
    float m_AppearTime = 0.25f, m_DisplayDelay = 0.5f, m_FlightTime = 0.2f; // seconds
    float m_FloatingSpeed = 10, m_MaxRotationSpeed = 30; // pixels and degrees a second
    Easing m_FlightEasing = Easing::In;
    float m_Arc = 0, m_LastSize = 0; // how far the flight swings out, in canvas units; part of its size on arrival
    Ref<SceneObject> m_Rays; // behind it until it flies; may be none
    Ref<SceneObject> m_TrailDot; // a template; may be none

    UnlockFeedbackData m_UnlockFeedbackData;
    Ref<SceneObject> m_InstantiatedUnlockFX; // the sparkle around it
    float m_Volume = 1; // of its sounds
};
