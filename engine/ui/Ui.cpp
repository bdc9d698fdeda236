/*
 * Ties the widgets into the world's frame and draws them with one shared Painter, which the first
 * drawing creates, so a game that does not draw has none.
 */
#include "engine/ui/Ui.h"
#include "engine/render/Gl.h"
#include "engine/ui/Fades.h"
#include "engine/ui/Input.h"
#include "engine/ui/Painter.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Screen.h"
#include "engine/ui/ScrollView.h"

namespace {
std::unique_ptr<Painter> s_Painter; // made with the first picture

Painter& GetPainter()
{
    if (!s_Painter)
        s_Painter = std::make_unique<Painter>();
    return *s_Painter;
}
}

void Ui::Attach(World& world)
{
    world.m_Hooks.pointer = [] {
#ifndef NDEBUG
        s_ShowsFrames ^= Input::IsKeyPressed(Input::DebugKey);
#endif
        Fades::Update(Time::RealDelta());
        Pointer::Update();
    };
    world.m_Hooks.layout = [] {
        WidgetTree::Refresh();
        return ScrollView::TellAll();
    };
}

void Ui::DrawInWorld()
{
    GetPainter().DrawCanvases(true);
}

void Ui::Draw()
{
    // Set anew because the world's picture may have left another viewport.
    glViewport(0, 0, Screen::Width(), Screen::Height());
    GetPainter().DrawCanvases(false);
}

void Ui::LoseGraphics()
{
    // Drawing after this would make a new Painter.
    s_Painter = nullptr;
}
