#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// The publisher's banner on the HUD, which leads into his event. Nothing is seen of it until its picture has come.
class EventButtonController : public Component {
public:
    void OnClick();

private:
    Fields Bound() override
    {
        return { FIELD(m_Banner), FIELD(myImg_EventBanner), FIELD(m_NameText), ACTION(OnClick) };
    }
    void OnEnable() override;
    void FitToScreen();
    Routine DownloadBanner();
    void Enter();

    Ref<SceneObject> m_Banner;
    Ref<Image> myImg_EventBanner;
    Ref<Text> m_NameText;
    std::unique_ptr<Sprite> m_Picture;
};
