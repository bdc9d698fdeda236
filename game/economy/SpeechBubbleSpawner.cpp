#include "game/economy/SpeechBubbleSpawner.h"
#include "engine/base/Random.h"
#include "game/economy/SpeechBubbleManager.h"
#include "game/world/BuildingPlacementSettings.h"

COMPONENT(SpeechBubbleSpawner);

void SpeechBubbleSpawner::OnStart()
{
    if (auto settings = Object().Get<BuildingPlacementSettings>())
        for (const Vector3& tile : settings->m_ActualPositions)
            m_Places.push_back({ m_SpeechBubbleOffset + tile / settings->m_InitialScale, DrawTime() });
    else
        m_Places.push_back({ m_SpeechBubbleOffset, DrawTime() });
    SpeechBubbleManager::Tell(&SpeechBubbleManager::AddSpeechBubbleSpawner, this);
}

void SpeechBubbleSpawner::OnDestroy()
{
    SpeechBubbleManager::Tell(&SpeechBubbleManager::RemoveSpeechBubbleSpawner, this);
}

float SpeechBubbleSpawner::DrawTime() const
{
    return Random::Range(m_MinSpawnTime, m_MaxSpawnTime);
}

void SpeechBubbleSpawner::Wait(float seconds)
{
    for (Place& place : m_Places) {
        place.left -= seconds;
        if (place.left > 0)
            continue;
        place.left = DrawTime();
        SpeechBubbleManager::Instance()->SpawnSpeechBubble(&Object(), place.position);
    }
}
