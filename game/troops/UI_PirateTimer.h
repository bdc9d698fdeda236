#pragma once
#include "engine/ui/Image.h"
#include "game/ui/UI_TextmeshWithUnderlay.h"

// The time that a raid has left, in the place of the HQ's bar, or in short where the build menu covers that. In the
// last seconds the edges of the screen glow red.
class UI_PirateTimer : public Component {
public:
    void TurnOnUI();
    void TurnOffUI();
    void UpdateProgress(float progressRatio, float timeLeft); // each frame
    void PutOutVignette();

private:
    Fields Bound() override
    {
        return { FIELD(m_TimerParentGO), FIELD(m_TimerTransform), FIELD(m_InShort), FIELD(m_TimerTexts),
            FIELD(m_TimerBar), FIELD(m_LastFill), FIELD(m_LastColour), OPTIONAL(m_Vignette), FIELD(m_PulseRate) };
    }
    void OnStart() override;
    void CheckForReposition();
    void HandleCameraModeChange();
    void Pulse();

    Ref<SceneObject> m_TimerParentGO; // all of it
    Ref<SceneObject> m_TimerTransform; // is moved up and down
    Ref<SceneObject> m_InShort; // is seen instead while the menu lies over that
    std::vector<Ref<UI_TextmeshWithUnderlay>> m_TimerTexts; // whole seconds
    Ref<Image> m_TimerBar, m_Vignette;
    Ref<Sprite> m_LastFill; // of the bar, in the last seconds
    Colour m_LastColour, m_OwnColour; // of the text, then and before
    float m_PulseRate = 1; // opacity a second

    int m_CachedSeconds = 0;
    float m_InterpolationValue = 0; // the vignette's opacity
    bool m_FadingOut = false;
};
