#pragma once
#include "engine/ui/Controls.h"
#include "engine/ui/InputField.h"
#include "game/ui/UI_Button.h"

// Sound, music, language, the town's name, what is new, where the island has its copy, the player's id, the privacy
// policy, and what version this is. While it is open no copies go up.
class UI_Settings : public Component {
public:
    void Initialise(); // called once, right after opening

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnDestroy() override;

    Routine Watch();
    void ShowCloud();
    void SetLastCloudSaveDisplay();
    void FBLoggedIn();

    void OnSoundButtonClicked(bool isOn);
    void OnMusicButtonClicked(bool isOn);
    void OnLangButtonClicked();
    void OnChangeNameButtonClicked();
    void OnViewPatchNotesButtonClicked();
    void OnFacebookButtonClicked();
    void OnFollowUsOnFacebook();
    void OnPrivacyButtonClicked();

    // For developers
    void OnGoogleButtonClicked(); // makes him rich
    void OnReloadButtonClicked();
    void OnResetStarterPackClicked();
    void OnShareLinkButtonClicked();

    Ref<Toggle> m_SoundButton, m_MusicButton;
    Ref<UI_Button> m_LanguageButton, m_ChangeNameButton, m_ViewPatchNotesButton, m_FacebookButton,
        m_FollowFacebookButton, m_ViewPrivacyButton;
    Ref<UI_Button> m_GoogleButton, m_ReloadButton, m_ResetStarterPack, m_ShareLinkButton;
    Ref<SceneObject> m_FacebookLoggedInButton, m_FollowOnSocialMedia, m_ForDevelopers;
    Ref<Text> m_LastSaveText, m_LastSaveDetailsText, m_LoginName, m_LoadingText, m_TextVersion;
    Ref<InputField> m_UserIdInput;
    bool m_IsServerSilent = false;
    bool m_WasOffline = false; // since the screen opened
};
