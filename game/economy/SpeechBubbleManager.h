#pragma once
#include "game/core/Singleton.h"

class SpeechBubbleSpawner;
class Troop_DataScript;
class UI_SpeechBubble;

// Lets the people of the island speak: every few seconds a troop or two have something to say, and now and then a
// house. While the camera is elsewhere all bubbles are hidden and keep their time; in a raid no new ones come.
class SpeechBubbleManager : public Singleton<SpeechBubbleManager> {
public:
    using Troop = Ref<Troop_DataScript>;
    using Spawner = Ref<SpeechBubbleSpawner>;
    using Bubble = Ref<UI_SpeechBubble>;

    // Troops that may speak; one that does is not among them.
    void AddTroop(Troop troop) { m_SpeechAvailableTroops.push_back(std::move(troop)); }
    void RemoveTroop(const Troop& troop);
    void ReAddTroop(Troop troop); // unless it has left the island

    void AddSpeechBubble(Bubble bubble) { m_ActiveSpeechBubbles.push_back(std::move(bubble)); }
    void RemoveSpeedBubble(const Bubble& bubble);
    void AddSpeechBubbleSpawner(Spawner spawner) { m_SpeechBubbleSpawnerList.push_back(std::move(spawner)); }
    void RemoveSpeechBubbleSpawner(const Spawner& spawner);

    void SpawnSpeechBubble(); // over a troop
    void SpawnSpeechBubble(Ref<SceneObject> house, const Vector3& offset);

    // Money of the season for each bubble: twice as much for the owner of its premium troop.
    int GetCandyCaneAmount() const;

    float m_TapMultiplierAmount = 5; // taps' worth of Koins for each bubble

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnUpdate() override;
    void HandleCameraModeChanged();
    float DrawLifetime() const;

    Ref<UI_SpeechBubble> m_SpeechBubblePrefab;
    float m_MinSpawnDelay = 5, m_MaxSpawnDelay = 10, m_MinFadingDelay = 5, m_MaxFadingDelay = 10; // seconds
    float m_SpawningDelay = 1, m_SpawningTimer = 0;
    int m_SpawnAmount = 2; // most troops that begin to speak at once
    int m_BaseCandyCaneAmount = 1;

    std::vector<Troop> m_SpeechAvailableTroops;
    std::vector<Spawner> m_SpeechBubbleSpawnerList;
    std::vector<Bubble> m_ActiveSpeechBubbles;
};
