#pragma once
#include "game/core/Singleton.h"

// Lets a few coins jump out of every place that was tapped. The coins are made once and used in turn.
class KoinFXPoolManager : public Singleton<KoinFXPoolManager> {
public:
    void SpawnFromPool(const Vector2& spawnPosition); // on screen

private:
    struct Koin {
        Ref<SceneObject> object;
        Vector2 speed { 0 }; // canvas units a second
        float age = 0, swing = 0; // seconds; radians a second
        bool flies = false;
    };

    Fields Bound() override
    {
        return { FIELD(m_KoinFX), FIELD(m_UIFXCanvas), FIELD(m_PoolSize), FIELD(m_FX_CoinsCount) };
    }
    void OnStart() override;
    void OnUpdate() override;

    Ref<SceneObject> m_KoinFX, m_UIFXCanvas; // one coin, and what they fly on
    int m_PoolSize = 10, m_FX_CoinsCount = 6; // bursts at once, and coins in each
    std::vector<Koin> m_KoinPool;
    size_t m_Next = 0;
};
