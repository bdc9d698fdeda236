#pragma once
#include "engine/ui/Measured.h"
#include "engine/ui/Rect.h"

// Places the shown children of its object. With m_Fit on its Rect it is as large as they need.
class Arranger : public Component, public Measured {
private:
    void OnEnable() override { RectChanged(); }
    void OnDisable() override { RectChanged(); }
    void OnFieldsWritten() override { RectChanged(); }
    void RectChanged();
};

// One after the other.
class Stack : public Arranger {
public:
    Fields Bound() override;
    float Measure(int axis, float width) const override;

protected:
    explicit Stack(int axis)
        : m_Axis(axis)
    {
    }

private:
    friend class Layout;

    const int m_Axis;
    float m_Spacing = 0;
    Vector4 m_Padding { 0 }; // left, bottom, right, top
    Vector2 m_Align { 0.5f }; // where the children stand in the room that is left: [0 1] is the upper left
    bool m_Stretch = false; // children are as large as the stack across its direction
};

class Row : public Stack { // from the left
public:
    Row()
        : Stack(0)
    {
    }
};

class Column : public Stack { // from the top
public:
    Column()
        : Stack(1)
    {
    }
};

// In equal cells, row by row from the upper left.
class Grid : public Arranger {
public:
    Fields Bound() override;
    float Measure(int axis, float width) const override;

private:
    friend class Layout;
    int Columns(float width) const;

    Vector2 m_Cell { 100 }, m_Spacing { 0 };
    Vector4 m_Padding { 0 }; // left, bottom, right, top
    int m_Columns = 0; // 0: as many as there is room for
    float m_Align = 0.5f; // of a row that is not full: 0 left, 1 right
};
