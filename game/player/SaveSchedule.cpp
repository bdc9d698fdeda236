#include "game/player/SaveSchedule.h"
#include "game/player/Connection.h"

void SaveSchedule::TriggerCloudSaveNow(SaveFileType unit)
{
    if (Connection::HasInstance())
        Connection::Instance()->GetCloudSave(unit).SetIsChanged();
}

void SaveSchedule::TriggerCloudSaveDeferred(SaveFileType unit)
{
    for (auto& interval : m_IntervalCloudSave)
        if (interval.m_SaveType == unit)
            interval.m_IsChanged = true;
}

void SaveSchedule::SaveLocally(UserData& player)
{
    if (m_LocalSaves.none())
        return;
    auto flagged = std::exchange(m_LocalSaves, {});
    for (size_t unit = 0; unit < flagged.size(); ++unit)
        if (flagged[unit])
            player.Save(SaveFileType(unit));
    Services::The().preferences.Commit(); // a power cut takes a few frames at most
}

void SaveSchedule::CheckSaveToCloud(UserData& player, float seconds)
{
    // A temporary account, "-1" in its first run and "" later, has no place in the cloud.
    bool isTemporary = player.m_UniqueUserID.empty() || player.m_UniqueUserID == "-1";
    if (m_PauseCloudSave || m_IsPermanentlyOffline || isTemporary || !Connection::HasInstance())
        return;
    if (m_CheckInternetConnectionCountdown > 0) {
        m_CheckInternetConnectionCountdown -= seconds;
        return;
    }
    auto connection = Connection::Instance();
    if (!connection->IsInternetConnected()) {
        constexpr float Pause = 60;
        m_CheckInternetConnectionCountdown = Pause;
        return Log::Info("NO INTERNET CONNECTION FOUND! Wait for 1 MINUTE before retrying");
    }
    if (!m_LastSaveUserDataReady)
        return;

    for (int unit = 0; unit < int(SaveFileType::COUNT); ++unit) {
        auto saveType = SaveFileType(unit);
        CloudSave& gate = connection->GetCloudSave(saveType);
        bool isDue = gate.IsCanSaveNow(seconds);
        for (auto& interval : m_IntervalCloudSave) {
            if (interval.m_SaveType != saveType)
                continue;
            interval.m_CloudSaveTimeElapsed += seconds;
            bool isOver = interval.m_CloudSaveTimeElapsed > interval.m_CloudSaveInterval;
            isDue |= interval.m_IsChanged && isOver && !gate.IsBusy();
            if (isDue) {
                interval.m_CloudSaveTimeElapsed = 0;
                interval.m_IsChanged = false;
            }
        }
        if (isDue)
            connection->UploadObject(saveType, player.m_UniqueUserID, player.GetDataForServer(saveType));
    }
}
