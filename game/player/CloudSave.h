#pragma once
#include "game/player/SaveFileType.h"

// Decides when one save unit goes up to the cloud: a quiet moment after its last change, or at once when it has not
// been there for a while. One upload at a time; one that fails is tried again after a growing pause.
class CloudSave {
public:
    explicit CloudSave(SaveFileType saveType);

    void SetIsChanged();
    bool IsCanSaveNow(float seconds); // asked once a frame
    bool IsBusy() const { return m_IsUploading || m_RetryPause > 0; }

    void StartUploading();
    void FinishUploading(bool isSuccess);

private:
    static constexpr float DefaultCooldown = 5, LongestPause = 600;

    SaveFileType m_SaveType;
    bool m_IsChanged = false, m_IsUploading = false;
    bool m_IsFirstSave = false; // the next change need not wait
    float m_CooldownTimer = DefaultCooldown;
    float m_RetryPause = 0; // after the last failure; 0 once one has succeeded
};
