#include "game/player/Preference.h"
#include "engine/platform/Services.h"
#include "engine/scene/Time.h"

AnyPreference::AnyPreference(PreferenceList& list, std::string key, BelongsTo owner)
    : m_Key(std::move(key))
    , m_Owner(owner)
{
    list.push_back(this);
}

void AnyPreference::Delete()
{
    Services::The().preferences.Delete(m_Key);
    m_DeletedInFrame = Time::Frame();
}

bool AnyPreference::IsDeleted() const
{
    return m_DeletedInFrame == Time::Frame();
}

void AnyPreference::Store(int value) const
{
    if (!IsDeleted())
        Services::The().preferences.SetInt(m_Key, value);
}

void AnyPreference::Store(float value) const
{
    if (!IsDeleted())
        Services::The().preferences.SetFloat(m_Key, value);
}

void AnyPreference::Store(const std::string& value) const
{
    if (!IsDeleted())
        Services::The().preferences.SetText(m_Key, value);
}

int AnyPreference::Stored(int otherwise) const
{
    return Services::The().preferences.GetInt(m_Key, otherwise);
}

float AnyPreference::Stored(float otherwise) const
{
    return Services::The().preferences.GetFloat(m_Key, otherwise);
}

std::string AnyPreference::Stored(const std::string& otherwise) const
{
    return Services::The().preferences.GetText(m_Key, otherwise);
}
