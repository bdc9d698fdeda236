#pragma once
#include "engine/ui/Image.h"

// A button that hides the HUD to take pictures, and brings it back.
class UI_CameraModeButtonScript : public Component {
public:
    Fields Bound() override
    {
        return { FIELD(m_HideCanvasGroups), FIELD(m_ButtonIconImage), FIELD(m_EnterCameraModeSprite),
            FIELD(m_ExitCameraModeSprite), ACTION(ToggleCameraMode) };
    }

    void ToggleCameraMode();
    void EnterCameraMode();
    void ExitCameraMode();

private:
    void ShowHUD(bool shown);

    std::vector<Ref<SceneObject>> m_HideCanvasGroups;
    bool m_IsInCameraMode = false;
    Ref<Image> m_ButtonIconImage;
    Ref<Sprite> m_EnterCameraModeSprite, m_ExitCameraModeSprite;
};
