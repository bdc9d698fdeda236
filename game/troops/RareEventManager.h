#pragma once
#include "game/core/Singleton.h"
#include "game/core/ZimzimNumber.h"
#include "game/troops/PirateDataScript.h"

class RareSpawnScript;
class UI_PirateTimer;
class WorldLight;

enum class RareEventState {
    RARE_EVENT_WAITINGTOSTART,
    RARE_EVENT_WAITINGFORBANNER, // announced
    RARE_EVENT_STARTED, // ships are out
    RARE_EVENT_COLLECTREWARD, // the last one sinks
    RARE_EVENT_ENDED,
};

// Now and then pirates raid the island: they are announced, their ships come, and the player has a minute to sink them
// all. One raid comes in each cycle, at a moment drawn when the cycle begins.
class RareEventManager : public Singleton<RareEventManager> {
public:
    RareEventState GetRareEventState() const { return m_RareEventState; }
    bool IsEventInProgress() const;
    float GetTimeLeft() const { return m_EventTimeLeft; } // to sink the ships, in seconds
    void ResetTimer(); // a new cycle

    // A place for a wave around the island, and one for a ship of it.
    Vector3 GetPirateSpawnCenter() const;
    Vector3 GetRandomPirateSpawnOffset(const Vector3& spawnPos) const;
    Ref<RareSpawnScript> SpawnPirateEventTroop(const Vector3& spawnPos); // null where no ship is known

    void AddLoot(const ZimzimNumber& koins) { m_Loot += koins; } // that a ship has paid

    std::vector<Ref<RareSpawnScript>> m_PiratesList; // afloat, in the order in which they came

private:
    using State = RareEventState;

    Fields Bound() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnPause() override { StoreTime(); }
    void OnQuit() override { StoreTime(); }
    void StoreTime();

    // ---- In the order of a raid
    Routine StartWhenFree();
    void StartRareEvent();
    void StartPirateEventIntro();
    void HandleDialogueComplete(int dialogueType);
    void HandleRareEventStart(int whichEvent);
    bool StartPirateProper(); // false where nobody came
    const PirateDataScript* GetMostRelevantPirateData() const;
    void CountDown();
    void HandleRareSpawnDestroyed();
    void HandleRareSpawnDestroyedFX();
    void EndRaid();

    void HandlePrestigeEvent();
    void HandleUpdateForced();
    void ShowWar(bool isOn); // light, music, and what else changes on the island

    // ---- Set in the scene
    float m_SpawnWindowMinInterval = 1, m_SpawnWindowMaxInterval = 300; // seconds; the latter is a whole cycle
    float m_PirateSpawnHeightMin = 1, m_PirateSpawnHeightMax = 4;
    float m_PirateSpawnRadiusMin = 15, m_PirateSpawnRadiusMax = 20; // of the wave's middle, from that of the island
    float m_PirateIndividualSpawnOffsetMin = 1.5f, m_PirateIndividualSpawnOffsetMax = 3; // of a ship
    float m_PirateIndividualHeightOffsetMin = -1.5f, m_PirateIndividualHeightOffsetMax = 1.5f;
    std::vector<Ref<PirateDataScript>> m_PirateData; // the first that fits the HQ's level is taken
    float m_EventLifetime = 60; // seconds
    float m_RepeatDialogueChance = 0.05f; // that a dialogue announces them to one who has beaten them before
    Ref<UI_PirateTimer> m_PirateTimer;
    Ref<WorldLight> m_Light;
    std::vector<Ref<SceneObject>> m_InPeace, m_InWar; // are shown only then

    State m_RareEventState = State::RARE_EVENT_WAITINGTOSTART;
    float m_TimeElapsed = 0, m_RandomSpawnTime = 0; // of the cycle; when its raid may come
    RunningRoutine m_Waiting; // until it can
    Ref<SceneObject> m_Announcement;
    int m_NumSpawned = 0, m_NumDestroyed = 0;
    ZimzimNumber m_Loot;
    float m_EventTimeLeft = 0;
    bool m_IsWar = false, m_ForcedUpdateInProgress = false;
};
