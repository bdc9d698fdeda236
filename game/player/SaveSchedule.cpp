#include "game/player/SaveSchedule.h"

void SaveSchedule::TriggerCloudSaveNow(SaveFileType) {}

void SaveSchedule::TriggerCloudSaveDeferred(SaveFileType unit)
{
    for (auto& interval : m_IntervalCloudSave)
        if (interval.m_SaveType == unit)
            interval.m_IsChanged = true;
}
