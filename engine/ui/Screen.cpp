/*
 * Divides the window between column and view and finds the pixels in a canvas unit. SetWindow()
 * works everything out before it tells Resized, so listeners read finished values.
 */
#include "engine/ui/Screen.h"

namespace {
constexpr float WideFrom = 1.1f; // width by height
constexpr float ColumnUnits = 1080, LeastUnitsHigh = 1600, MostUnitsHigh = 1920;
constexpr float WideUnit = 0.5f; // pixels, as far as the heights above allow
}

void Screen::SetWindow(int width, int height)
{
    width = std::max(width, 1);
    height = std::max(height, 1);
    if (width == s_Width && height == s_Height)
        return;
    s_Width = width;
    s_Height = height;
    float wide = float(width), high = float(height);
    s_IsWide = wide >= WideFrom * high;
    // A window of 1920 by 1080 is wide: 0.5 is raised to 1080 / 1920 = 0.5625, which makes the
    // column 608 pixels and leaves 1312 for the view.
    s_Unit = s_IsWide ? std::clamp(WideUnit, high / MostUnitsHigh, high / LeastUnitsHigh)
                      : std::min(wide / ColumnUnits, high / LeastUnitsHigh);
    s_ColumnWidth = s_IsWide ? int(std::round(ColumnUnits * s_Unit)) : width;
    Resized();
}

Area Screen::Column()
{
    return { { s_Width - s_ColumnWidth, 0 }, Size() };
}

Area Screen::View()
{
    return { Vector2(0), { s_IsWide ? s_Width - s_ColumnWidth : s_Width, s_Height } };
}

Area Screen::AreaOf(Part part)
{
    return part == Part::View ? View() : part == Part::Window ? Area { Vector2(0), Size() } : Column();
}

float Screen::Shape()
{
    return float(s_Height) / float(s_ColumnWidth);
}
