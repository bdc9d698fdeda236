#pragma once
#include <string>

struct QuestSaveData;

enum class QuestCompleteCondition {
    HQ_LEVEL,
    BUILDING_BOUGHT_QTY,
    TROOP_BOUGHT_QTY,
    COMBINED_FAC_LEVEL,
    AKG_RATE, // Koins a tap
    PKG_RATE // Koins a second
};

// A quest that comes again, each time with a higher target.
struct QuestData {
    std::string m_QuestID, m_QuestTitle, m_QuestDescription;
    int m_QuestUnlockHQLevel = 0;
    QuestCompleteCondition m_CompleteCondition = QuestCompleteCondition::HQ_LEVEL;
    std::string m_SecondaryCompleteString; // the first target
    std::string m_RepeatableString; // what each completion adds to it, or multiplies a rate's by
    int m_RewardGems = 0;
};

struct QuestProgress {
    float progressRatio = 0; // 1 or more is ready to collect
    std::string nomString, denomString; // as shown; empty while the rates are not known yet
};

class QuestUtility {
public:
    static QuestProgress GetQuestProgressData(const QuestData& data, const QuestSaveData& saveData);
};
