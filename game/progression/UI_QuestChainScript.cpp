/*
 * Draws the quest card from the saved progress, the required number and the status, and changes
 * none of them. UpdateUI sets every part in one go; HandleQuestUIUpdate calls it between two
 * counts of the ticks to find out whether a stamp was added, and shakes the card if so. The timer
 * event refreshes the remaining time, and the collect button leads to UI_QuestChainPopup, which
 * pays.
 */
#include "game/progression/UI_QuestChainScript.h"
#include "engine/motion/Tween.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/GlobalEvents/Quests.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/progression/AchievementsDataManager.h"
#include "game/progression/UI_QuestChainPopup.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_QuestChainScript);

Fields UI_QuestChainScript::Bound()
{
    return { FIELD(m_Days), FIELD(m_CollectButton), FIELD(m_ReadyHalo), FIELD(m_QuestClaimed),
        FIELD(m_QuestChainComplete), FIELD(m_TimerText), FIELD(m_TimerColor), FIELD(m_Inspekta), FIELD(m_SternInspekta),
        FIELD(m_HappyInspekta) };
}

void UI_QuestChainScript::OnEnable()
{
    Listen<&UI_QuestChainScript::CreateQuestRewardPopup>(m_CollectButton->Clicked);
    Listen<&UI_QuestChainScript::HandleQuestUIUpdate>(GlobalEvents::OnQuestUIUpdate);
    Listen<&UI_QuestChainScript::HandleTimerEvent>(GlobalEvents::OnDailyAchievementTimer);
    // Called directly and not through HandleQuestUIUpdate, so that stamps earned earlier don't
    // shake the card when the screen opens.
    UpdateUI();
    HandleTimerEvent();
}

void UI_QuestChainScript::UpdateUI()
{
    auto saved = PlayerPreferenceInterface::Instance();
    int progress = saved->GetQuestChainProgress(), required = saved->GetQuestChainRequiredNumber();
    // With 5 days required and a progress of 2, days 0 to 4 are shown, 0 and 1 have a tick, and
    // the labels are given 1 to 5.
    for (int day = 0; day < int(m_Days.size()); ++day) {
        m_Days[day]->SetActive(day < required);
        m_Days[day]->Find("Tick")->SetActive(day < progress);
        m_Days[day]->Find("Label")->Get<Text>()->SetText(Global_Localisation::GetText("MENU_REWARDS_DAYS", day + 1));
    }
    auto status = saved->GetQuestChainStatus();
    bool isDone = status == QuestChainStatus::QUESTCHAIN_WAITING_FOR_RESET;
    m_QuestClaimed->SetActive(status == QuestChainStatus::QUESTCHAIN_COMPLETED_TODAY);
    m_QuestChainComplete->SetActive(isDone);
    m_CollectButton->SetActive(!isDone);
    // In the other states, apart from the finished one, the button stays visible but locked,
    // without its icon and halo.
    bool isReady = status == QuestChainStatus::QUESTCHAIN_REWARD_READY;
    m_CollectButton->SetInteractable(isReady);
    m_CollectButton->iconImage->Object().SetActive(isReady);
    m_ReadyHalo->SetActive(isReady);
    m_Inspekta->SetSprite(isDone ? m_HappyInspekta : m_SternInspekta);
}

void UI_QuestChainScript::HandleQuestUIUpdate()
{
    auto isStamped = [](const Ref<SceneObject>& day) { return day->Find("Tick")->IsShown(); };
    // The ticks on the screen are the only memory of the earlier progress, so they must be counted
    // before UpdateUI overwrites them.
    auto stamps = std::ranges::count_if(m_Days, isStamped);
    UpdateUI();
    // From 2 stamps to 3 the card shakes; an unchanged card, or one that went from 5 back to 0,
    // stays still.
    if (std::ranges::count_if(m_Days, isStamped) <= stamps)
        return;
    constexpr float Aside = 4, Fall = 0.1f, Shake = 0.03f; // when the new stamp hits the card
    Ref<SceneObject> card = &Object();
    Vector3 place = card->LocalPosition(), aside(Aside, 0, 0);
    // The middle move covers twice the way in twice the time, so the speed stays even: 4 units
    // left, 8 right, 4 back. The last one ends exactly where the card stood.
    Tween::Pause(Fall)
        .Then(Tween::Move(card, place - aside, Shake))
        .Then(Tween::Move(card, place + aside, 2 * Shake))
        .Then(Tween::Move(card, place, Shake));
}

void UI_QuestChainScript::HandleTimerEvent()
{
    auto manager = AchievementsDataManager::Instance();
    m_TimerText->SetText(manager->GetTimeLeftToday());
    if (manager->m_SecondsToResetDailyAchievements <= 0)
        m_TimerText->SetColour(m_TimerColor); // for as long as this screen is open
}

void UI_QuestChainScript::CreateQuestRewardPopup()
{
    UI_Panel::Instance()->Open<UI_QuestChainPopup>();
}
