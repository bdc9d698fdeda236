#include "engine/render/Camera.h"
#include "engine/platform/Services.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "game/core/GlobalEvents/Camera.h"
#include "game/player/PlayerPreference.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "tests/engine/EngineTest.h"

namespace {

class CameraTest : public EngineTest {
protected:
    CameraTest()
    {
        PlayerPreference::SetTutorialStarted(6);
        Input::Reset();
        LoadScene(R"(Test {
            AI { + AIManager { } }
            Eye { + Camera { } + ZimzimCameraManager { } }
            Troop { + Object { position: [3 0 0] } }
        })");
        m_Camera = ZimzimCameraManager::Instance();
        Frames(1);
    }
    ~CameraTest() override { Input::Reset(); }

    void Frames(int count)
    {
        while (count-- > 0) {
            Input::NextFrame();
            m_World->Frame(1 / 30.0f);
        }
    }
    void Drag(Vector2 from, Vector2 to, int frames)
    {
        Input::Press(from);
        Frames(2);
        for (int i = 1; i <= frames; ++i) {
            Input::Move(glm::mix(from, to, float(i) / float(frames)));
            Frames(1);
        }
    }
    Ref<SceneObject> Troop() { return m_World->FindScene("Test")->Root().Find("Troop"); }
    Vector3 Eye() { return m_Camera->Object().Position(); }

    Services m_Services { { .data = Assets::Folder() / "player", .settings = Assets::Folder() / "settings" } };
    Ref<ZimzimCameraManager> m_Camera;
};

TEST_F(CameraTest, AFlightBegunInAFlightStartsFromWhereTheCameraIs)
{
    m_Camera->ZoomToNewLocation({ 4, 0, 0 }, 90, 30, 0.5f, CameraMode::EDIT);
    EXPECT_EQ(m_Camera->m_CameraMode, CameraMode::ZOOM);
    Frames(7);
    Vector3 before = Eye();
    m_Camera->ZoomToNewLocation({ 0, 0, 4 }, 90, 30, 0.5f, CameraMode::PICTURE);
    EXPECT_EQ(Eye(), before);
    Frames(1);
    EXPECT_LT(glm::distance(Eye(), before), 3);
    Frames(14);
    EXPECT_EQ(m_Camera->m_CameraMode, CameraMode::PICTURE);
    Frames(1);
    Vector3 forward = Math::Forward(Math::Euler(30, 90, 0));
    EXPECT_NEAR(glm::distance(Eye(), Vector3(0, 0, 4) - forward * 12.5f), 0, 0.5f);
}

TEST_F(CameraTest, AFingerTurnsAndTiltsAndItsReleaseCostsAFrame)
{
    Drag({ 500, 900 }, { 600, 850 }, 10);
    EXPECT_NEAR(m_Camera->m_RotationAngle, 100 * 0.15f, 0.01f);
    EXPECT_NEAR(m_Camera->m_TiltAngle, 45 + 50 * 0.15f, 0.01f);
    EXPECT_TRUE(m_Camera->m_MoveCameraActive);

    m_Camera->ZoomToNewLocation({ 4, 0, 0 }, 0, 45, 1, CameraMode::STATIC);
    Vector3 before = Eye();
    Input::Release();
    Frames(1);
    EXPECT_EQ(Eye(), before); // flights wait too
    EXPECT_FALSE(m_Camera->m_MoveCameraActive);
    Frames(1);
    EXPECT_NE(Eye(), before);
}

TEST_F(CameraTest, SpreadingTwoFingersComesNearerWithinTheLimits)
{
    Input::Press({ 400, 900 }, 1);
    Input::Press({ 500, 900 }, 2);
    Frames(2);
    Input::Move({ 400.5f, 900 }, 1);
    Frames(1);
    EXPECT_NEAR(m_Camera->m_TargetCameraZoomValue, 1.5f, 1e-4); // half a pixel closer: further away
    Input::Move({ 800, 900 }, 2);
    Frames(1);
    EXPECT_NEAR(m_Camera->m_TargetCameraZoomValue, 0.1f, 1e-4);

    PlayerPreference::SetTutorialStarted(0); // in the first quest the view stays near
    Input::Move({ 500, 900 }, 2);
    Frames(1);
    EXPECT_NEAR(m_Camera->m_TargetCameraZoomValue, 0.1f, 1e-4);
}

TEST_F(CameraTest, TheGrabbedGroundStaysUnderTheFingerUpToTheLimit)
{
    m_Camera->SetCameraMode(CameraMode::EDIT);
    Vector2 middle = Screen::Size() / 2.0f;
    Drag(middle, middle - Vector2(0, 200), 5);
    Ray ray = Camera::Main()->ScreenToRay(middle - Vector2(0, 200));
    EXPECT_NEAR(glm::length(ray.At(-ray.origin.y / ray.direction.y)), 0, 0.8f); // a frame behind
    EXPECT_TRUE(m_Camera->HasCameraMovedAtLeast(0.5f));
    for (int i = 0; i < 20; ++i) {
        Input::Release();
        Frames(2);
        Drag(middle, middle - Vector2(0, 600), 5);
    }
    EXPECT_NEAR(glm::length(m_Camera->m_CurrentCameraAnchor), 15, 1e-3);
}

TEST_F(CameraTest, WhatIsFollowedMayDisappear)
{
    m_Camera->FollowTarget(Troop(), 0.2f, true);
    Frames(17);
    EXPECT_EQ(m_Camera->m_CameraMode, CameraMode::FOLLOW);
    EXPECT_EQ(m_Camera->m_CurrentCameraAnchor, Vector3(3, 0, 0));
    m_Camera->m_ViewingTroop = true;
    int resets = 0;
    Callback<> count(std::function<void()>([&] { ++resets; }));
    GlobalEvents::OnCameraReset.Add(count);
    Troop()->Destroy();
    Frames(3);
    GlobalEvents::OnCameraReset.Remove(count);
    EXPECT_EQ(resets, 1);
    EXPECT_EQ(m_Camera->m_CameraMode, CameraMode::PICTURE);
    EXPECT_FALSE(m_Camera->m_ViewingTroop);
}

TEST_F(CameraTest, RepulsorsKeepTheCameraOut)
{
    Ref<SceneObject> eye = &m_Camera->Object();
    auto& root = m_World->FindScene("Test")->Root();
    Write("Sphere.scene", "Sphere { + Camera_Repulsor { m_RepulseRadius: 30 } }");
    root.AddCopy(*Assets::Load<SceneObject>("Sphere"));
    Frames(2);
    EXPECT_NEAR(glm::length(Eye()), 30, 1e-3);
    EXPECT_NEAR(glm::distance(eye->Forward(), Math::Normalize(-Eye())), 0, 1e-4);
    root.Find("Sphere")->Destroy();
    Frames(2);
    EXPECT_NEAR(glm::length(Eye()), 25, 1e-3);
}

}
