#pragma once
#include <string>

struct Measure;
struct QuestSaveData;

// A quest that comes again, each time with a higher target.
struct QuestData {
    std::string m_QuestID, m_QuestTitle, m_QuestDescription;
    int m_QuestUnlockHQLevel = 0;
    const Measure* m_CompleteCondition = nullptr;
    std::string m_SecondaryCompleteString; // the first target
    std::string m_RepeatableString; // what each completion adds to it, or multiplies a rate's by
    int m_RewardGems = 0;
    std::string m_IconName;
};

struct QuestProgress {
    float progressRatio = 0; // 1 or more is ready to collect
    std::string nomString, denomString; // as shown; empty while the rates are not known yet
};

class QuestUtility {
public:
    static QuestProgress GetQuestProgressData(const QuestData& data, const QuestSaveData& saveData);
};
