#include "game/progression/QuestChain.h"
#include "game/core/GlobalEvents/Quests.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"

void QuestChain::Progress()
{
    auto store = PlayerPreferenceInterface::Instance();
    if (store->GetQuestChainStatus() != QuestChainStatus::QUESTCHAIN_WAITING_TO_COMPLETE)
        return;
    int required = store->GetQuestChainRequiredNumber(), progress = store->GetQuestChainProgress() + 1;
    store->SetQuestChainStatus(
        progress < required ? QuestChainStatus::QUESTCHAIN_COMPLETED_TODAY : QuestChainStatus::QUESTCHAIN_REWARD_READY);
    store->SetQuestChainProgress(std::min(progress, required));
    GlobalEvents::SendQuestUIUpdate();
}

bool QuestChain::CollectReward()
{
    auto store = PlayerPreferenceInterface::Instance();
    if (store->GetQuestChainStatus() != QuestChainStatus::QUESTCHAIN_REWARD_READY)
        return false;
    store->SetQuestChainCompletedTotal(store->GetQuestChainCompletedTotal() + 1);
    store->SetQuestChainStatus(QuestChainStatus::QUESTCHAIN_WAITING_FOR_RESET);
    store->SetQuestChainRewardClaimed(1);
    UserAccountManager::Instance()->Changed({ SaveFileType::QUEST });
    GlobalEvents::SendQuestUIUpdate();
    return true;
}

void QuestChain::Reset()
{
    auto store = PlayerPreferenceInterface::Instance();
    auto status = store->GetQuestChainStatus();
    if (status == QuestChainStatus::QUESTCHAIN_WAITING_TO_COMPLETE
        || status == QuestChainStatus::QUESTCHAIN_REWARD_READY)
        return;
    StoreRequiredNumber();
    store->SetQuestChainRewardClaimed(0);
    store->SetQuestChainStatus(QuestChainStatus::QUESTCHAIN_WAITING_TO_COMPLETE);
    if (status != QuestChainStatus::QUESTCHAIN_COMPLETED_TODAY)
        store->SetQuestChainProgress(0);
    UserAccountManager::Instance()->Changed({ SaveFileType::QUEST });
    GlobalEvents::SendQuestUIUpdate();
}

void QuestChain::StoreRequiredNumber() const
{
    auto store = PlayerPreferenceInterface::Instance();
    constexpr int Steps[] = { 1, 2, 3, 5 }; // by the number of chains completed; the last one stays
    store->SetQuestChainRequiredNumber(
        Steps[std::clamp(store->GetQuestChainCompletedTotal(), 0, int(std::size(Steps)) - 1)]);
}
