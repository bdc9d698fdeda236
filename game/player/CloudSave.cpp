#include "game/player/CloudSave.h"
#include "game/core/TimeUtility.h"
#include "game/player/PlayerPreferenceInterface.h"

CloudSave::CloudSave(SaveFileType saveType)
    : m_SaveType(saveType)
{
    constexpr int LongAgo = 300; // seconds
    int last = PlayerPreferenceInterface::Instance()->GetCloudLastSavedTimestamp(saveType);
    m_IsFirstSave = last <= 0 || TimeUtility::GetCurrentTimeStampInSeconds() - last >= LongAgo;
}

void CloudSave::SetIsChanged()
{
    m_IsChanged = true;
    m_CooldownTimer = std::max(m_CooldownTimer, DefaultCooldown); // the pause after a failure is not begun anew
}

bool CloudSave::IsCanSaveNow(float seconds)
{
    if (!m_IsChanged || m_IsUploading)
        return false;
    m_CooldownTimer -= seconds;
    return m_CooldownTimer <= 0 || m_IsFirstSave;
}

void CloudSave::StartUploading()
{
    m_IsChanged = m_IsFirstSave = false;
    m_IsUploading = true;
    m_CooldownTimer = DefaultCooldown;
}

void CloudSave::FinishUploading(bool isSuccess)
{
    m_IsUploading = false;
    if (isSuccess) {
        m_RetryPause = 0;
        PlayerPreferenceInterface::Instance()->SetCloudLastSavedTimestamp(
            m_SaveType, TimeUtility::GetCurrentTimeStampInSeconds());
        return;
    }
    m_CooldownTimer = m_RetryPause = std::min(std::max(DefaultCooldown, m_RetryPause * 2), LongestPause);
    m_IsChanged = true;
}
