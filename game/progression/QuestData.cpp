#include "game/progression/QuestData.h"
#include "engine/base/Strings.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/player/SaveRecords.h"
#include "game/progression/Measure.h"
#include <charconv>

namespace {

QuestProgress ProgressOfCount(int current, const QuestData& data, int timesCompleted)
{
    int target = ToInt(data.m_SecondaryCompleteString).value_or(0)
        + ToInt(data.m_RepeatableString).value_or(0) * timesCompleted;
    float ratio = target > 0 ? float(current) / float(target) : 0; // a target of 0 is a fault of the table
    return { ratio, std::to_string(current), std::to_string(target) };
}

// The part of a shown amount before its unit: 12.345 of "12.345M".
float Mantissa(const std::string& shown)
{
    float number = 0;
    std::from_chars(shown.data(), shown.data() + shown.size(), number);
    return number;
}

QuestProgress ProgressOfRate(const ZimzimNumber& rate, const QuestData& data, int timesCompleted)
{
    ZimzimNumber target(data.m_SecondaryCompleteString, 0);
    auto factor = float(ToInt(data.m_RepeatableString).value_or(1));
    for (int i = 0; i < timesCompleted; ++i)
        target = target * factor;
    QuestProgress progress { 0, rate.GetBigNumberFormat(), target.GetBigNumberFormat() };
    if (progress.nomString == "0" || progress.denomString == "0")
        return progress;
    // By size first, then by what is shown: 999 on the way to 1,000 is no progress yet.
    auto size = [](const ZimzimNumber& number) { return number.GetNumberCount() + number.GetExponent() / 3; };
    if (size(rate) != size(target))
        progress.progressRatio = size(rate) > size(target);
    else
        progress.progressRatio = Mantissa(progress.nomString) / Mantissa(progress.denomString);
    return progress;
}

}

QuestProgress QuestUtility::GetQuestProgressData(const QuestData& data, const QuestSaveData& saveData)
{
    constexpr int MostTimes = 10'000; // a stored count beyond it is damaged
    int times = std::clamp(saveData.m_QuestTimesCompleted, 0, MostTimes);
    const Measure& measure = *data.m_CompleteCondition;
    if (measure.count)
        return ProgressOfCount(measure.count({}), data, times);
    return KoinsGenerationManager::Instance()->IsKoinRateUpdated() ? ProgressOfRate(measure.rate(), data, times)
                                                                   : QuestProgress();
}
