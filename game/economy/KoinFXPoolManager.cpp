#include "game/economy/KoinFXPoolManager.h"
#include "engine/ui/Image.h"

COMPONENT(KoinFXPoolManager);

namespace {
constexpr float KoinLife = 0.6f, KoinFade = 0.2f; // seconds
constexpr float KoinGravity = 2600; // canvas units by second squared
constexpr float KoinSwing = 25; // degrees to both sides: further on its Z reads as an N
}

void KoinFXPoolManager::OnStart()
{
    for (int i = 0; i < m_PoolSize * m_FX_CoinsCount; ++i) {
        m_KoinPool.push_back({ Create(m_KoinFX, m_UIFXCanvas) });
        m_KoinPool.back().object->SetActive(false);
    }
}

void KoinFXPoolManager::SpawnFromPool(const Vector2& spawnPosition)
{
    for (int i = 0; i < m_FX_CoinsCount && !m_KoinPool.empty(); ++i) {
        Koin& koin = m_KoinPool[m_Next];
        m_Next = (m_Next + 1) % m_KoinPool.size();
        koin.object->SetActive(true);
        koin.object->SetPosition({ spawnPosition, 0 });
        koin.speed = { Random::Range(-330.0f, 330.0f), Random::Range(450.0f, 900.0f) };
        koin.swing = Random::Range(-7.0f, 7.0f);
        koin.age = 0;
        koin.flies = true;
    }
}

void KoinFXPoolManager::OnUpdate()
{
    float seconds = Time::Delta();
    for (Koin& koin : m_KoinPool) {
        if (!koin.flies)
            continue;
        koin.age += seconds;
        koin.speed.y -= KoinGravity * seconds;
        SceneObject& object = *koin.object;
        object.SetLocalPosition(object.LocalPosition() + Vector3(koin.speed * seconds, 0));
        object.SetLocalRotation(Math::Euler(0, 0, KoinSwing * std::sin(koin.swing * koin.age)));
        object.Get<Image>()->SetOpacity(Math::Clamp01((KoinLife - koin.age) / KoinFade));
        if (koin.age < KoinLife)
            continue;
        koin.flies = false;
        object.SetActive(false);
    }
}
