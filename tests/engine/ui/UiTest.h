#pragma once
#include "engine/ui/Input.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Ui.h"
#include "tests/engine/EngineTest.h"

// A world with widgets on a screen of half the canvas's size: a canvas unit is half a pixel.
class UiTest : public EngineTest {
protected:
    UiTest()
    {
        Screen::SetWindow(540, 960);
        Ui::Attach(*m_World);
    }
    ~UiTest() override
    {
        Input::Reset();
        Frame(2);
        Pointer::Reset();
        Screen::SetWindow(1080, 1920);
    }

    // `widgets` stand on a canvas.
    void Show(const std::string& widgets)
    {
        m_Canvas = LoadScene("Scene { Canvas { + Canvas " + widgets + " } }").Root().Find("Canvas");
    }
    void Frame(int count = 1)
    {
        for (; count > 0; --count) {
            Input::NextFrame();
            m_World->Frame(1 / 30.0f);
        }
    }
    SceneObject& Find(std::string_view path) { return *m_Canvas->Find(path); }
    template <class T> T& Get(std::string_view path) { return *Find(path).Get<T>(); }
    Vector2 MiddleOf(std::string_view path) { return Get<Rect>(path).ScreenArea().Middle(); }
    void Tap(std::string_view path)
    {
        Input::Tap(MiddleOf(path));
        Frame(3);
    }

    SceneObject* m_Canvas = nullptr;
};
