#pragma once
#include "game/localisation/LanguageEnum.h"
#include "game/ui/UI_Button.h"

class UI_Languages;

// One language in the picker.
class UI_Languages_Entity : public Component {
public:
    void Init(Ref<UI_Languages> parent, const std::string& displayText, int index);
    void UpdateChosen(bool isChosen) { m_Mark->SetActive(isChosen); }

private:
    Fields Bound() override { return { FIELD(m_Button), FIELD(m_Mark) }; }
    void OnEnable() override;
    void OnButtonClicked();

    Ref<UI_Button> m_Button;
    Ref<SceneObject> m_Mark;
    Ref<UI_Languages> m_Parent;
    int m_Index = 0;
};

// Chooses the language of the game's texts. The game starts anew in it.
class UI_Languages : public Component {
public:
    void Init(); // called once, right after opening
    void UpdateChosenLanguage(int chosenIndex);

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnConfirmButtonClicked();

    Ref<UI_Languages_Entity> m_OriginalEntity; // the others are copies of it
    Ref<UI_Button> m_ConfirmButton;
    std::vector<Ref<UI_Languages_Entity>> m_EntityArray;
    int m_ChosenIndex = -1; // none, when the game is in a language that is not offered
    LanguageEnum m_CurrentLanguage = LanguageEnum::EN;
};
