/*
 * Moves the quest chain through its states, which are stored in the preferences. Progress acts
 * only while the chain waits to be completed and ends in COMPLETED_TODAY or, at the last step, in
 * REWARD_READY, from where CollectReward leads to WAITING_FOR_RESET. Reset opens the chain again.
 */
#include "game/progression/QuestChain.h"
#include "game/core/GlobalEvents/Quests.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"

void QuestChain::Progress()
{
    auto saved = PlayerPreferenceInterface::Instance();
    if (saved->GetQuestChainStatus() != QuestChainStatus::QUESTCHAIN_WAITING_TO_COMPLETE)
        return;
    int required = saved->GetQuestChainRequiredNumber(), progress = saved->GetQuestChainProgress() + 1;
    // With 3 required and 1 done, this step gives 2 and COMPLETED_TODAY, which blocks further
    // steps until Reset; the next one gives 3 and REWARD_READY.
    saved->SetQuestChainStatus(
        progress < required ? QuestChainStatus::QUESTCHAIN_COMPLETED_TODAY : QuestChainStatus::QUESTCHAIN_REWARD_READY);
    saved->SetQuestChainProgress(std::min(progress, required));
    GlobalEvents::SendQuestUIUpdate();
}

bool QuestChain::CollectReward()
{
    auto saved = PlayerPreferenceInterface::Instance();
    if (saved->GetQuestChainStatus() != QuestChainStatus::QUESTCHAIN_REWARD_READY)
        return false;
    // StoreRequiredNumber reads this total at the next Reset, which makes the next chain longer.
    saved->SetQuestChainCompletedTotal(saved->GetQuestChainCompletedTotal() + 1);
    saved->SetQuestChainStatus(QuestChainStatus::QUESTCHAIN_WAITING_FOR_RESET);
    saved->SetQuestChainRewardClaimed(1);
    UserAccountManager::Instance()->Changed({ SaveFileType::QUEST });
    GlobalEvents::SendQuestUIUpdate();
    return true;
}

void QuestChain::Reset()
{
    auto saved = PlayerPreferenceInterface::Instance();
    auto status = saved->GetQuestChainStatus();
    if (status == QuestChainStatus::QUESTCHAIN_WAITING_TO_COMPLETE
        || status == QuestChainStatus::QUESTCHAIN_REWARD_READY)
        return;
    StoreRequiredNumber();
    saved->SetQuestChainRewardClaimed(0);
    saved->SetQuestChainStatus(QuestChainStatus::QUESTCHAIN_WAITING_TO_COMPLETE);
    // This tests the status read at the start, as the stored one is already overwritten. A chain
    // under way keeps its steps; a rewarded one starts from 0.
    if (status != QuestChainStatus::QUESTCHAIN_COMPLETED_TODAY)
        saved->SetQuestChainProgress(0);
    UserAccountManager::Instance()->Changed({ SaveFileType::QUEST });
    GlobalEvents::SendQuestUIUpdate();
}

void QuestChain::StoreRequiredNumber() const
{
    auto saved = PlayerPreferenceInterface::Instance();
    constexpr int Steps[] = { 1, 2, 3, 5 }; // by the number of chains completed; the last one stays
    saved->SetQuestChainRequiredNumber(
        Steps[std::clamp(saved->GetQuestChainCompletedTotal(), 0, int(std::size(Steps)) - 1)]);
}
