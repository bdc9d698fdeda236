#pragma once
#include "engine/math/Area.h"
#include "engine/render/QuadMesh.h"
#include <functional>

// What all widgets on the screen show, in one picture of which only the changed parts are drawn anew. They lie on each
// other in many layers: without a graphics card, laying this picture over the world costs a tenth of drawing them.
class KeptWidgets {
public:
    void Change(const Area& area); // in pixels; something else is shown there now
    // Brings the picture up to date with `draw`, which draws the widgets in an area. Answers false where they are
    // better drawn themselves: by a graphics card, or while so much changes that the picture would be seen once only.
    bool Refresh(const std::function<void(const Area&)>& draw);
    void Draw() const;

private:
    static constexpr int Cell = 32; // pixels
    enum class Shows : uint8_t { Nothing, Something, NoWorld, Old }; // what hides the world needs no blending

    static bool IsOfUse();
    void Resize();
    void Look(const Area& area);
    std::vector<Area> AreasOf(Shows what) const; // rectangles of such cells, as few as are easily found
    Shows& At(int column, int row) { return m_Cells[size_t(row * m_Columns + column)]; }

    std::unique_ptr<GlTarget> m_Picture;
    std::vector<Shows> m_Cells;
    int m_Columns = 0, m_Rows = 0;
    int m_Changed = 0; // cells in this frame, each as often as it did
    int m_Calm = 0; // frames in which little did
    QuadMesh m_Mesh { { 2 }, { 2 } };
    int m_Blended = 0, m_Opaque = 0; // quads in it, in this order
};
