#pragma once
#include "engine/motion/Tween.h"
#include "engine/platform/Reply.h"
#include "game/ui/UI_Button.h"

// The layer over the island in picture mode. A picture is kept as a file, and hangs before the player like a print: to
// share, or to close.
class UI_ScreenshotCanvas : public Component {
private:
    enum class ModeEnum { SCREENSHOT, TAKING_SCREENSHOT, SHARE };

    Fields Bound() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnPause() override { OnLeaveApplication(); }
    void OnQuit() override { OnLeaveApplication(); }
    void OnResume() override;
    void UpdateView(ModeEnum currentMode);

    void OnScreenshotButtonClicked();
    Routine CaptureScreenshot();
    bool KeepPicture();
    void HangUp(); // the print
    void FitPrint();
    void Swing();
    void TakeDown();

    void OnShareButtonClicked();
    void HandleShared(const Answer<Nothing>& answer);
    void OnLeaveApplication();
    void OnCancelShareButtonClicked();

    Ref<SceneObject> m_ScreenshotMode, m_ShareMode; // while the player looks for a picture, and when he has one
    Ref<SceneObject> m_Logo; // on every picture
    std::vector<Ref<SceneObject>> m_NotOnPictures;
    Ref<UI_Button> m_ScreenshotButton, m_ShareButton, m_CancelShareButton;
    Ref<SceneObject> m_Swing, m_Flash;
    Ref<Rect> m_Print;
    Ref<Image> m_RawImage;

    std::unique_ptr<Sprite> m_ScreenImage; // the last picture, until its preview is closed
    std::filesystem::path m_Path; // its file
    bool m_IsSharingInProgress = false; // until the player is back
    std::optional<Tween> m_Moving; // the print
};
