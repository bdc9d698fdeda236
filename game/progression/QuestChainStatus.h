#pragma once

// State of the daily quest chain; stored as its number.
enum class QuestChainStatus {
    QUESTCHAIN_WAITING_TO_COMPLETE,
    QUESTCHAIN_COMPLETED_TODAY,
    QUESTCHAIN_REWARD_READY,
    QUESTCHAIN_WAITING_FOR_RESET
};
