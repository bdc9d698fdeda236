/*
 * Counts the player's taps against a goal and shows the score. When the goal is reached, the
 * bubble removes itself and completes the tutorial quest.
 */
#include "game/progression/UI_TutorialBubbleScript.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Afterimage.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/localisation/Global_Localisation.h"
#include "game/progression/TutorialManager.h"

COMPONENT(UI_TutorialBubbleScript);

void UI_TutorialBubbleScript::OnEnable()
{
    Listen<&UI_TutorialBubbleScript::HandleTap>(GlobalEvents::OnAchievementProgress);
}

void UI_TutorialBubbleScript::OnStart()
{
    m_TextAction->SetText(Global_Localisation::GetText("ZIM_TUTORIAL_QUEST_TAPBUBBLE", m_ProgressionTotal));
    ShowProgress();
}

void UI_TutorialBubbleScript::HandleTap(const std::string& achievementName, int progress)
{
    // The second test drops taps that arrive after the goal, which would complete the quest twice.
    if (achievementName != "TAP_MANUAL" || IsDestroyed())
        return;
    constexpr float Swollen = 1.12f, Seconds = 0.075f;
    // One event can bring several taps and overshoot the goal: 18 and 5 make 23 of 20.
    // ShowProgress caps this at 20/20, and the test below asks for less than the total, not for
    // equality.
    m_ProgressionNumber += progress;
    ShowProgress();
    Ref<SceneObject> count = &m_TextProgression->Object();
    Tween::Scale(count, Vector3(Swollen), Seconds).Then(Tween::Scale(count, Vector3(1), Seconds));
    if (m_ProgressionNumber < m_ProgressionTotal)
        return;
    // The afterimage is taken from the object, so it comes before Destroy.
    Afterimage::Leave(Object(), 0.12f, 0.9f);
    Object().Destroy();
    TutorialManager::Instance()->CompleteQuest();
}

void UI_TutorialBubbleScript::ShowProgress()
{
    m_TextProgression->SetText(
        fmt::format("{}/{}", std::min(m_ProgressionNumber, m_ProgressionTotal), m_ProgressionTotal));
}
