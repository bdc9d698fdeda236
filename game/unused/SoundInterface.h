#pragma once
#include "engine/scene/Component.h"

// Through which buttons and animations of templates reach the sounds of screens.
class SoundInterface : public Component {
    Fields Bound() override;

    void PlayUIClick();
    void PlayUIBack();
    void PlayUIPopup();
    void PlayUISelect();
    void PlayUIHighlight();
    void PlayUIZoom();
    void PlayUISlideSmall();
    void KillAudioBGM();
};
