#include "engine/ui/Screen.h"

void Screen::SetWindow(int width, int height)
{
    height = std::max(height, 1);
    int widest = height * 3 / 4;
    int picture = std::clamp(width, 1, std::max(widest, 1));
    s_Left = (std::max(width, 1) - picture) / 2;
    if (picture == s_Width && height == s_Height)
        return;
    s_Width = picture;
    s_Height = height;
    Resized();
}
