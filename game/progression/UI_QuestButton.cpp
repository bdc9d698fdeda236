#include "game/progression/UI_QuestButton.h"
#include "game/core/GlobalEvents.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/PlayerPreference.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/progression/AchievementsDataManager.h"
#include "game/progression/UI_AchievementsNew.h"
#include "game/ui/UI_Transition_Interface.h"

COMPONENT(UI_QuestButton);

Fields UI_QuestButton::Bound()
{
    return { FIELD(m_Button), FIELD(m_NotificationIcon), FIELD(m_QuestStage), FIELD(m_DailyIcon), FIELD(m_QuestIcon) };
}

void UI_QuestButton::OnEnable()
{
    using This = UI_QuestButton;
    Listen<&This::OnClick>(m_Button->Clicked);
    Listen<&This::CheckQuestProgress>(GlobalEvents::OnTutorialStageComplete);
    Listen<&This::CheckQuestProgress>(GlobalEvents::OnDialogueComplete); // of the tutorial's last one
    for (auto* event : { &GlobalEvents::OnPopupClosed, &GlobalEvents::OnDailyAchievementCompleted,
             &GlobalEvents::OnAllDailyAchievementCleared, &GlobalEvents::OnQuestComplete,
             &GlobalEvents::OnQuestCollected, &GlobalEvents::OnHQLevelChanged, &GlobalEvents::OnConfirmBuilding })
        Listen<&This::CheckQuestProgress>(*event);
    CheckQuestProgress();
}

UI_QuestButton::QuestButtonState UI_QuestButton::EvaluateButtonState() const
{
    constexpr const char* AllDailies = "DAILYQUEST_006";
    using enum QuestButtonState;
    auto achievements = AchievementsDataManager::Instance();
    if (!PlayerPreference::IsTutorialOver())
        return TUTORIAL;
    if (achievements->ShouldActivateQuestNotification())
        return QUEST;
    if (achievements->ShouldActivateDailyNotification())
        return DAILY;
    return PlayerPreferenceInterface::Instance()->GetDailyAchievementCleared(AllDailies) == 1 ? QUEST : DAILY;
}

void UI_QuestButton::CheckQuestProgress()
{
    constexpr int QuestCount = 6;
    m_ButtonState = EvaluateButtonState();
    auto achievements = AchievementsDataManager::Instance();
    bool isQuest = m_ButtonState == QuestButtonState::QUEST;
    m_Button->ChangeIconSprite(isQuest ? m_QuestIcon : m_DailyIcon);
    if (m_ButtonState == QuestButtonState::TUTORIAL) {
        m_NotificationIcon->SetActive(false);
        return m_QuestStage->SetText(fmt::format("{} / {}", PlayerPreference::GetTutorialStarted() + 1, QuestCount));
    }
    m_NotificationIcon->SetActive(
        isQuest ? achievements->ShouldActivateQuestNotification() : achievements->ShouldActivateDailyNotification());
    m_QuestStage->SetText(Global_Localisation::GetText(isQuest ? "MENU_ACHIEVEMENTS_TAB_QUEST" : "DAILY_QUEST"));
}

void UI_QuestButton::OnClick()
{
    if (m_ButtonState == QuestButtonState::TUTORIAL)
        return GlobalEvents::SendTutorialButtonClicked();
    m_NotificationIcon->SetActive(false);
    auto tab = m_ButtonState == QuestButtonState::DAILY ? AchievementTabEnum::DAILY : AchievementTabEnum::QUEST;
    UI_Transition_Interface::Instance()->LoadAchievement(int(tab));
}
