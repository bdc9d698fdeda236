#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Screen.h"

struct Ray {
    Vector3 origin { 0 }, direction { 0, 0, 1 }; // of length 1
    Vector3 At(float distance) const { return origin + direction * distance; }
    bool FindGround(Vector3& point) const; // at height 0; false where it doesn't meet it
};

// The eye of the scene: looks along its object's forward axis.
class Camera : public Component {
public:
    // The first running one, which the player's picture shows. Null where there is none.
    static Ref<Camera> Main();

    Fields Bound() override
    {
        return { FIELD(m_FieldOfView), FIELD(m_Near), FIELD(m_Far), FIELD(m_Shift), FIELD(m_On) };
    }

    // Positions on screen are in pixels from the lower left. z is the distance in front of the camera, negative behind.
    Vector3 WorldToScreen(const Vector3& point) const;
    Ray ScreenToRay(const Vector2& pixel) const;

    Matrix View() const;
    Matrix Projection() const;

    float m_FieldOfView = 50; // upright, in degrees; more in views narrower than 9:16, less in wide windows
    float m_Near = 0.1f, m_Far = 400;
    Vector2 m_Shift { 0, 0 }; // moves the picture by this share of the view: 0.1 up is a tenth of its height
    Screen::Part m_On = Screen::Part::View; // of the window; what it shows goes on around it

private:
    void OnEnable() override;
    void OnDisable() override;
    static inline std::vector<Camera*> s_All;
};
