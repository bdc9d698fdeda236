#pragma once
#include "game/player/SaveFileType.h"
#include "game/player/UserData.h"
#include <bitset>

// When each save unit is written to the device and sent to the cloud. A change only flags its unit; all flagged ones
// are written together at the end of the frame.
class SaveSchedule {
public:
    void TriggerLocalSaveNow(SaveFileType unit) { m_LocalSaves.set(size_t(unit)); }
    void TriggerCloudSaveNow(SaveFileType unit); // 5 s after its last change
    void TriggerCloudSaveDeferred(SaveFileType unit); // with the next interval

    void SaveLocally(UserData& player);
    void CheckSaveToCloud(UserData& player, float seconds); // once a frame

    bool m_PauseCloudSave = false;
    bool m_IsPermanentlyOffline = false; // the account belongs to another device by now
    // The last record in the cloud, to compare with. Nothing goes up before it is known.
    UserData m_LastSaveUserData;
    bool m_LastSaveUserDataReady = false;

private:
    // Units that change all the time go up at intervals.
    struct IntervalCloudSave {
        SaveFileType m_SaveType;
        float m_CloudSaveInterval;
        float m_CloudSaveTimeElapsed = 0;
        bool m_IsChanged = false;
    };

    std::bitset<size_t(SaveFileType::COUNT)> m_LocalSaves;
    std::array<IntervalCloudSave, 3> m_IntervalCloudSave { {
        { SaveFileType::USER, 300 },
        { SaveFileType::ACHIEVEMENTS, 180 },
        { SaveFileType::DAILYACHIEVEMENTS, 180 },
    } };
    float m_CheckInternetConnectionCountdown = 0;
};
