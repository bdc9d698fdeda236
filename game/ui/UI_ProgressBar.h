#pragma once
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/core/Singleton.h"
#include "game/ui/UI_Button.h"

// How far the Koins have come towards the next level of the HQ, with a button that buys it. It fades in while the
// player taps, and out two seconds after his last tap.
class UI_ProgressBar : public Singleton<UI_ProgressBar> {
public:
    void RefreshBarTimer(); // in each frame with taps
    void ForceFadeOutProgressBar(bool fadeout) { m_ForceFadeOut = fadeout; } // while pirates attack
    void CheckForReposition();
    void HandleBarInteraction(); // the button
    bool CanAffordNextUpgrade() const;
    float GetRelevantOffset() const; // of its place from its holder, upwards

    void TurnOnUI();
    void TurnOffUI();

    bool m_ForceFadeOut = false;

private:
    Fields Bound() override;
    void OnStart() override;
    void OnUpdate() override;

    void HandleCameraModeChange();
    void HandleBarProgress();
    void HandleTutorialProgressBar();
    void HandleUIVisibility(bool isVisible) { isVisible ? TurnOnUI() : TurnOffUI(); }
    void SetColorAlpha(float alpha);

    Ref<SceneObject> m_ProgressBarParentTransform; // is moved up and down
    Ref<Rect> m_ProgressBarRect; // the fill
    Ref<UI_TextmeshWithUnderlay> m_ProgressText, m_HQLevelText;
    Ref<Image> m_ButtonImage1; // the face of the button
    Ref<UI_Button> m_Button; // refuses every press until the tutorial is over
    Ref<Group> m_Group; // all of it
    // From the holder upwards, on a tablet, a regular and a tall screen.
    std::array<float, 3> m_Tutorial0Position { 40, -150, -250 }; // before the tutorial has begun
    std::array<float, 3> m_PreboostPosition { 170, -80, -160 };
    std::array<float, 3> m_PostboostPosition { 400, 180, 100 }; // boosts stand below it

    float m_DefaultFadeOutTime = 2, m_FadeSpeed = 5; // seconds; opacity a second
    float m_TimerTillFadeout = 0, m_ColorAlpha = 0;
    bool m_ShowBar = false;
};
