#pragma once
#include "engine/ui/InputField.h"
#include "game/ui/AwaitedScreen.h"
#include "game/ui/UI_Button.h"

// Where the player names his town: once in a story, which goes on only when he has, and later whenever he likes.
class UI_Register : public AwaitedScreen {
public:
    void Initialise(bool isNewPlayer);
    void OnBackKey() override; // a town needs a name

private:
    Fields Bound() override;
    void OnEnable() override;
    void ShowFault(const char* textId); // null for a good name
    void CheckNameValidity(const std::string& name);
    void OnConfirmButtonClicked();

    Ref<InputField> nameInput;
    Ref<UI_TextmeshWithUnderlay> titleText, errorText;
    Ref<UI_Button> confirmButton;
    Ref<SceneObject> closeButton;
    Ref<Image> m_Field;
    Ref<Sprite> m_FieldSprite, m_WrongFieldSprite;
    bool m_IsNewPlayer = false;
};
