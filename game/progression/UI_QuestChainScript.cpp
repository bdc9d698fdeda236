#include "game/progression/UI_QuestChainScript.h"
#include "game/core/GlobalEvents.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/progression/AchievementsDataManager.h"
#include "game/progression/UI_QuestChainPopup.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_QuestChainScript);

Fields UI_QuestChainScript::Bound()
{
    return { FIELD(m_Days), FIELD(m_CollectButton), FIELD(m_QuestClaimed), FIELD(m_QuestChainComplete),
        FIELD(m_TimerText), FIELD(m_Inspekta), FIELD(m_SternInspekta), FIELD(m_HappyInspekta) };
}

void UI_QuestChainScript::OnEnable()
{
    Listen<&UI_QuestChainScript::CreateQuestRewardPopup>(m_CollectButton->Clicked);
    Listen<&UI_QuestChainScript::UpdateUI>(GlobalEvents::OnQuestUIUpdate);
    Listen<&UI_QuestChainScript::HandleTimerEvent>(GlobalEvents::OnDailyAchievementTimer);
    UpdateUI();
    HandleTimerEvent();
}

void UI_QuestChainScript::UpdateUI()
{
    auto store = PlayerPreferenceInterface::Instance();
    int progress = store->GetQuestChainProgress(), required = store->GetQuestChainRequiredNumber();
    for (int day = 0; day < int(m_Days.size()); ++day) {
        m_Days[day]->SetActive(day < required);
        m_Days[day]->Find("Tick")->SetActive(day < progress);
        m_Days[day]->Find("Label")->Get<Text>()->SetText(Global_Localisation::GetText("MENU_REWARDS_DAYS", day + 1));
    }
    auto status = store->GetQuestChainStatus();
    bool isDone = status == QuestChainStatus::QUESTCHAIN_WAITING_FOR_RESET;
    m_QuestClaimed->SetActive(status == QuestChainStatus::QUESTCHAIN_COMPLETED_TODAY);
    m_QuestChainComplete->SetActive(isDone);
    m_CollectButton->SetActive(!isDone);
    m_CollectButton->SetInteractable(status == QuestChainStatus::QUESTCHAIN_REWARD_READY);
    m_Inspekta->SetSprite(isDone ? m_HappyInspekta : m_SternInspekta);
}

void UI_QuestChainScript::HandleTimerEvent()
{
    m_TimerText->SetText(AchievementsDataManager::Instance()->GetTimeLeftToday());
}

void UI_QuestChainScript::CreateQuestRewardPopup()
{
    UI_Panel::Instance()->Open<UI_QuestChainPopup>();
}
