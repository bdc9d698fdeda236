/*
 * Plays a scripted talk line by line, letter by letter, and lets further talks wait their turn.
 * Open adds a copy to the popup canvas, inactive if another is there; SkipDialogue ends the
 * current one and wakes the next. Within a talk, a tap first completes the line being written and
 * only the next tap calls NextLine, which ends the talk after the last line.
 */
#include "game/progression/UI_DialogueScript.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Afterimage.h"
#include "game/core/GlobalEvents/Tutorial.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_DialogueScript);
COMPONENT(UI_DialogueCharacter);

Fields UI_DialogueScript::Bound()
{
    return { FIELD(m_LetterDelay), FIELD(m_Box), FIELD(m_Company), FIELD(m_Left), FIELD(m_Right), FIELD(m_GoOn),
        FIELD(m_DialogueText), FIELD(m_Names) };
}

// ---- Beginning and end

Ref<UI_DialogueScript> UI_DialogueScript::Speaking()
{
    // Waiting talks are found too, in the canvas's order; only those already destroyed are passed
    // over.
    for (const auto& child : PlayerUIManager::Instance()->m_PopupCanvas->Children())
        if (auto dialogue = child->Get<UI_DialogueScript>(); dialogue && !dialogue->IsDestroyed())
            return dialogue;
    return nullptr;
}

Ref<UI_DialogueScript> UI_DialogueScript::Open(std::string_view script, int type)
{
    // This has to be asked before the copy is added, or the new talk would find itself and wait
    // for ever.
    bool waits = bool(Speaking());
    auto canvas = PlayerUIManager::Instance()->m_PopupCanvas;
    auto dialogue = canvas->AddCopy(*Assets::Load<SceneObject>("Prefab/UI_Dialogue"))->Get<UI_DialogueScript>();
    dialogue->m_DialogueKey = DialogueKey::Load(script);
    dialogue->m_DialogueType = type;
    dialogue->Object().SetActive(!waits);
    return dialogue;
}

void UI_DialogueScript::OnEnable()
{
    constexpr float Rise = 40, Seconds = 0.22f, Later = 0.08f;
    // IgnoresTaps counts from here, so a talk that had to wait also ignores taps just after it
    // appears.
    m_Begun = Time::Game();
    for (auto [object, delay] : { std::pair(m_Box, 0.0f), { m_Company, Later } }) {
        Vector3 place = object->LocalPosition();
        object->SetLocalPosition(place - Vector3(0, Rise, 0));
        Tween::Pause(delay).Then(Tween::Move(object, place, Seconds));
    }
}

void UI_DialogueScript::OnStart()
{
    constexpr float Bob = 6, Seconds = 0.3f;
    Tween::Field(m_GoOn, "position.y", m_GoOn->LocalPosition().y - Bob, Seconds)
        .With(Easing::InOut)
        .Then(Tween::Field(m_GoOn, "position.y", m_GoOn->LocalPosition().y, Seconds).With(Easing::InOut))
        .Repeat();
    GlobalEvents::SendDialogPlaying(true);
    NextLine();
}

// Who taps his way through the lines often does so once too often. That tap isn't for what lay behind the talk.
void UI_DialogueScript::TakeLateTaps(Vector2 finger) const
{
    constexpr float Near = 200; // canvas units; whoever presses something else means it
    // The invisible square goes to the parent, because the talk itself is destroyed right after.
    // It lasts in real time, whatever the game's clock does.
    auto cover = Object().Parent()->AddCopy(*Assets::Load<SceneObject>("Widgets/Dim"));
    cover->Get<Image>()->SetOpacity(0);
    cover->Get<Rect>()->SetAnchors({});
    cover->Get<Rect>()->SetSize(Vector2(Near));
    cover->SetPosition(Vector3(finger, 0));
    Tween::Pause(UI_Panel::IgnoresTapsFor).OnRealTime().OnEnd(To<&SceneObject::Destroy>(cover.Get()));
}

void UI_DialogueScript::SkipDialogue()
{
    if (IsDestroyed())
        return;
    Afterimage::Leave(Object(), 0.12f, 1);
    // Destroyed first, so that Speaking below passes over this talk. A talk opened by a listener
    // of the complete event is found there as well, and the playing state then stays on.
    Object().Destroy();
    GlobalEvents::SendDialogueCompleteEvent(m_DialogueType);
    if (auto next = Speaking())
        next->Object().SetActive(true);
    else
        GlobalEvents::SendDialogPlaying(false);
}

// ---- Lines

bool UI_DialogueScript::IgnoresTaps() const
{
    return Time::Game() - m_Begun < UI_Panel::IgnoresTapsFor;
}

void UI_DialogueScript::OnPointerClick(const PointerEvent& event)
{
    if (IgnoresTaps())
        return;
    if (m_RevealText)
        return SkipLine();
    // The index already points behind the line on show, so equality means that the last line has
    // been read and this tap ends the talk.
    if (m_NextLine == m_DialogueKey.m_Lines.size())
        TakeLateTaps(event.position);
    NextLine();
}

void UI_DialogueScript::NextLine()
{
    // A script without lines ends here as soon as it starts.
    if (m_NextLine >= m_DialogueKey.m_Lines.size())
        return SkipDialogue();
    const auto& line = m_DialogueKey.m_Lines[m_NextLine++];
    m_DialogueText->SetText(line.text);
    m_DialogueText->SetVisibleLetters(0);
    m_LetterCounter = 0;
    m_RevealText = true;
    m_GoOn->SetActive(false);
    ShowSpeaker(line);
}

void UI_DialogueScript::OnFixedUpdate()
{
    m_TimeElapsed += Time::Delta();
    if (!m_RevealText || m_TimeElapsed <= m_LetterDelay)
        return;
    m_TimeElapsed = 0;
    m_DialogueText->SetVisibleLetters(m_LetterCounter);
    // With 3 letters the steps show 0, 1, 2 and 3 of them, and the last one finishes the line.
    // SkipLine then lifts the limit with -1.
    if (m_LetterCounter++ >= m_DialogueText->LetterCount())
        SkipLine();
}

void UI_DialogueScript::SkipLine()
{
    m_RevealText = false;
    m_DialogueText->SetVisibleLetters(-1);
    m_GoOn->SetActive(true);
}

// ---- Characters

void UI_DialogueScript::ShowSpeaker(const DialogueKey::Line& line)
{
    enum { Pip, Bobbin, Inspekta };
    // Side 0 is Pip, and a negative side is nobody: no name is shown and both characters listen.
    // On the right, the character's name decides which name plate is used.
    int speaker = line.side <= 0 ? line.side : EnumName(line.right).starts_with("COLL") ? Inspekta : Bobbin;
    for (int who = Pip; who <= Inspekta; ++who) {
        m_Names[size_t(who)]->SetActive(who == speaker);
        m_Names[size_t(who)]->GetInChildren<Text>(true)->SetText(line.name);
    }
    m_Left->Show(line.left, speaker == Pip);
    m_Right->Show(line.right, speaker > Pip);
}

void UI_DialogueCharacter::Show(DialogueCharacter character, bool speaks)
{
    constexpr float Swollen = 1.04f, SwellTime = 0.06f, ListenerSize = 0.86f, ChangeTime = 0.15f;
    auto face = Assets::Load<Sprite>(fmt::format("Dialogue/{}", EnumName(character)));
    // A character without a picture is hidden. The swelling runs only when the picture changes,
    // while size and tint follow who speaks on every line.
    Object().SetActive(bool(face));
    if (m_Face->GetSprite() != face) {
        m_Face->SetSprite(face);
        Ref<SceneObject> picture = &m_Face->Object();
        Tween::Scale(picture, Vector3(Swollen), SwellTime).Then(Tween::Scale(picture, Vector3(1), SwellTime));
    }
    Tween::Scale(&Object(), Vector3(speaks ? 1 : ListenerSize), ChangeTime);
    m_Face->FadeTint(speaks ? Colour() : m_ListenerTint, ChangeTime);
}
