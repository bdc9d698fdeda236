#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "game/progression/DialogueKey.h"
#include "game/ui/UI_TextmeshWithUnderlay.h"

// What a dialogue is about. Whoever waits for its end hears this number.
enum DialogueType {
    TUTORIAL_DIALOGUE,
    PIRATE_DIALOGUE,
    STORY_START_DIALOGUE,
    STORY_END_DIALOGUE,
    PRESTIGE_DIALOGUE = 5,
    PRESTIGE_OVER_DIALOGUE,
    NAMING_DIALOGUE,
};

// One of the two who stand behind the dialogue box. Who speaks is larger and brighter.
class UI_DialogueCharacter : public Component {
public:
    void Show(DialogueCharacter character, bool speaks);

private:
    Fields Bound() override { return { FIELD(m_Face), FIELD(m_ListenerTint) }; }

    Ref<Image> m_Face;
    Colour m_ListenerTint;
};

// A conversation over everything else. Each line types itself; a tap shows the rest of it, the next one the line after
// it. Nothing on the island can be tapped meanwhile.
class UI_DialogueScript : public Component, public PointerTarget {
public:
    // One that is opened while another still speaks waits for its end.
    static Ref<UI_DialogueScript> Open(std::string_view script, int type);
    static Ref<UI_DialogueScript> Speaking(); // or none
    void SkipDialogue(); // to its end
    bool IgnoresTaps() const; // it has just begun

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnStart() override;
    void OnFixedUpdate() override;
    void OnPointerClick(const PointerEvent& event) override;
    void NextLine();
    void SkipLine();
    void TakeLateTaps(Vector2 finger) const;
    void ShowSpeaker(const DialogueKey::Line& line);

    DialogueKey m_DialogueKey;
    int m_DialogueType = 0;
    size_t m_NextLine = 0;
    int m_LetterCounter = 0; // of the line that types itself
    bool m_RevealText = false;
    double m_Begun = 0;
    float m_TimeElapsed = 0, m_LetterDelay = 0.1f;

    Ref<SceneObject> m_Box, m_Company, m_GoOn;
    Ref<UI_DialogueCharacter> m_Left, m_Right;
    Ref<UI_TextmeshWithUnderlay> m_DialogueText;
    std::vector<Ref<SceneObject>> m_Names; // plates of Pip, Bobbin and the Inspekta
};
