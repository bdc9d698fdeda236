#pragma once
#include "engine/ui/Rect.h"

// The ground of a tree of widgets. It is 1080 units wide, its height follows the picture; its object's scale is the
// number of pixels in a unit. One in the world has the size and place that it is given, and its widgets are pressed
// like colliders. A canvas below another one is a group of its own that fills the outer one, or lies as its Rect says.
class Canvas : public Component {
public:
    static constexpr float Width = 1080;

    Vector2 Size() const; // in units
    bool IsInWorld() const { return m_InWorld; }
    int Order() const { return m_Order; }
    void SetOrder(int order);

    Fields Bound() override;

private:
    friend class Layout;
    void OnAwake() override;
    void OnEnable() override;
    void OnDisable() override;
    void Fit();

    bool m_InWorld = false;
    Vector2 m_Size { 100 }; // of one in the world
    int m_Order = 0; // higher ones lie above; equal ones in the order of the scene
};

// A branch of widgets that fades, or takes no presses, as a whole.
class Group : public Component {
public:
    float Opacity() const { return m_Opacity; }
    void SetOpacity(float opacity);
    bool IsInteractable() const { return m_Interactable; } // what is below looks disabled otherwise
    void SetInteractable(bool interactable);
    bool TakesPointer() const { return m_TakesPointer; }
    void SetTakesPointer(bool takes) { m_TakesPointer = takes; } // false: presses go through to what lies below

    Fields Bound() override;

private:
    void OnFieldsWritten() override;

    float m_Opacity = 1;
    bool m_Interactable = true, m_TakesPointer = true;
};
