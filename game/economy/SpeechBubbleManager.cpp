#include "game/economy/SpeechBubbleManager.h"
#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "game/core/GlobalEvents/Camera.h"
#include "game/economy/SpeechBubbleSpawner.h"
#include "game/economy/UI_SpeechBubble.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/shop/RealSeasonalShopDataManager.h"
#include "game/troops/Troop_DataScript.h"
#include "game/ui/Occupation.h"

COMPONENT(SpeechBubbleManager);

Fields SpeechBubbleManager::Bound()
{
    return { FIELD(m_SpeechBubblePrefab), FIELD(m_MinSpawnDelay), FIELD(m_MaxSpawnDelay), FIELD(m_MinFadingDelay),
        FIELD(m_MaxFadingDelay), FIELD(m_SpawnAmount), FIELD(m_TapMultiplierAmount), FIELD(m_BaseCandyCaneAmount) };
}

void SpeechBubbleManager::OnEnable()
{
    Singleton::OnEnable();
    Listen<&SpeechBubbleManager::HandleCameraModeChanged>(GlobalEvents::OnCameraModeChanged);
}

void SpeechBubbleManager::OnUpdate()
{
    if (Occupation::Is(Occupation::Raid | Occupation::Elsewhere))
        return;
    for (auto& spawner : m_SpeechBubbleSpawnerList)
        spawner->Wait(Time::Delta());
    m_SpawningTimer += Time::Delta();
    if (m_SpawningTimer <= m_SpawningDelay || m_SpeechAvailableTroops.empty())
        return;
    int count = std::min(Random::Range(1, m_SpawnAmount + 1), int(m_SpeechAvailableTroops.size()));
    while (count-- > 0)
        SpawnSpeechBubble();
    m_SpawningDelay = Random::Range(m_MinSpawnDelay, m_MaxSpawnDelay);
    m_SpawningTimer = 0;
}

void SpeechBubbleManager::HandleCameraModeChanged()
{
    for (auto& bubble : m_ActiveSpeechBubbles)
        bubble->Object().SetActive(ZimzimCameraManager::Instance()->GetCameraMode() == CameraMode::STATIC);
}

// ---- Bubbles

int SpeechBubbleManager::GetCandyCaneAmount() const
{
    const auto& player = UserAccountManager::Instance()->m_UserData;
    const std::string& premium = RealSeasonalShopDataManager::Instance()->GetPremiumTroopTechName();
    return player.GetSpecificTroopOwnedCount(premium) > 0 ? 2 * m_BaseCandyCaneAmount : m_BaseCandyCaneAmount;
}

float SpeechBubbleManager::DrawLifetime() const
{
    return Random::Range(m_MinFadingDelay, m_MaxFadingDelay);
}

void SpeechBubbleManager::SpawnSpeechBubble()
{
    constexpr float OwnSize = 100; // of a troop that has not grown: the bubble rises with it
    auto& troops = m_SpeechAvailableTroops;
    Troop troop = troops[size_t(Random::Range(0, int(troops.size())))];
    RemoveTroop(troop);
    auto bubble = Create(m_SpeechBubblePrefab, &troop->Object());
    bubble->Object().SetLocalPosition({ 0, troop->m_SpeechBubbleOffset / OwnSize, 0 });
    bubble->Initialize(troop, DrawLifetime());
}

void SpeechBubbleManager::SpawnSpeechBubble(Ref<SceneObject> house, const Vector3& offset)
{
    auto bubble = Create(m_SpeechBubblePrefab, std::move(house));
    bubble->Object().SetLocalPosition(offset);
    bubble->Initialize(nullptr, DrawLifetime());
}

void SpeechBubbleManager::RemoveSpeedBubble(const Bubble& bubble)
{
    RemoveFirst(m_ActiveSpeechBubbles, bubble);
}

// ---- Who may speak

void SpeechBubbleManager::RemoveTroop(const Troop& troop)
{
    RemoveFirst(m_SpeechAvailableTroops, troop);
}

void SpeechBubbleManager::ReAddTroop(Troop troop)
{
    if (troop && !troop->IsDestroyed())
        AddTroop(std::move(troop));
}

void SpeechBubbleManager::RemoveSpeechBubbleSpawner(const Spawner& spawner)
{
    RemoveFirst(m_SpeechBubbleSpawnerList, spawner);
}
