#pragma once
#include "engine/ui/Controls.h"
#include "game/ui/UI_Button.h"

// Sound, music, language, the town's name, the privacy policy, and what version this is.
class UI_Settings : public Component {
public:
    void Initialise(); // called once, right after opening

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnSoundButtonClicked(bool isOn);
    void OnMusicButtonClicked(bool isOn);
    void OnLangButtonClicked();
    void OnChangeNameButtonClicked();
    void OnPrivacyButtonClicked();

    Ref<Toggle> m_SoundButton, m_MusicButton;
    Ref<UI_Button> m_ChangeNameButton, m_LanguageButton, m_ViewPrivacyButton;
    Ref<Text> m_TextVersion;
};
