/*
 * Fills a window for one tutorial quest, new or completed, and reports to TutorialManager when the
 * player closes it. Init has to come before that, as the m_IsComplete it stores is what
 * ConfirmQuest is told. The button and the back key share one way out.
 */
#include "game/progression/UI_QuestPopup.h"
#include "game/localisation/Global_Localisation.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/progression/TutorialManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_QuestPopup);

Fields UI_QuestPopup::Bound()
{
    return { FIELD(m_CloseBtn), FIELD(m_QuestComplete), FIELD(m_QuestStarted), FIELD(m_PopupTitleText),
        FIELD(m_QuestTitleText), FIELD(m_QuestDescriptionText), FIELD(m_RewardText), FIELD(m_Window),
        FIELD(m_RewardIcon), FIELD(m_CompleteWindow), FIELD(m_KoinSprite), FIELD(m_GemSprite),
        FIELD(m_CompleteTitleColour) };
}

void UI_QuestPopup::OnEnable()
{
    Listen<&UI_QuestPopup::ConfirmButtonPress>(m_CloseBtn->Clicked);
}

void UI_QuestPopup::Init(int number, bool isComplete, bool paysKoins, int amount)
{
    using Texts = Global_Localisation;
    m_IsComplete = isComplete;
    m_PopupTitleText->SetText(Texts::GetText(isComplete ? "ZIM_TUTORIAL_QUEST_COMPLETE" : "ZIM_TUTORIAL_QUEST_NEW"));
    m_QuestTitleText->SetText(Texts::GetText("ZIM_TUTORIAL_QUEST_TRACKER", number));
    // The number is padded to three digits: 4 gives ZIM_TUTORIAL_QUEST_004.
    m_QuestDescriptionText->SetText(Texts::GetText(fmt::format("ZIM_TUTORIAL_QUEST_{:03}", number)));
    m_RewardText->SetText(amount);
    m_RewardIcon->SetSprite(paysKoins ? m_KoinSprite : m_GemSprite);
    m_QuestComplete->SetActive(isComplete);
    m_QuestStarted->SetActive(!isComplete);
    // The window comes dressed for a new quest. What follows changes it for a completed one, and
    // nothing changes it back.
    if (!isComplete)
        return;
    m_Window->SetSprite(m_CompleteWindow);
    m_PopupTitleText->SetOutlineColour(m_CompleteTitleColour);
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIFacilityLevelUp);
}

void UI_QuestPopup::ConfirmButtonPress()
{
    if (IsDestroyed())
        return; // a second press would begin the quest after the next one
    // Closing goes first: if ConfirmQuest opens a screen, a later close could hit that one
    // instead.
    UI_Panel::Instance()->OnCloseBtnClicked();
    TutorialManager::Instance()->ConfirmQuest(m_IsComplete);
}
