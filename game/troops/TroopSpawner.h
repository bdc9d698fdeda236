#pragma once
#include "game/core/Singleton.h"

class TileDataRuntime;
class Troop_DataScript;
struct TroopCreatedData;

// Brings troops to the island: at once, or before the player's eyes.
class TroopSpawner : public Singleton<TroopSpawner> {
public:
    using Record = std::shared_ptr<TroopCreatedData>;

    // The camera flies to where it will stand; there it appears, and is followed. False for a name that no troop has.
    bool SpawnTroop(Record record);
    // Somewhere on the island. Null for a name that no troop has, and where there is no road for a walker.
    Ref<SceneObject> PlaceTroop(Record record);

private:
    struct Place {
        Vector3 position { 0 };
        Ref<TileDataRuntime> tile; // of one that walks
    };

    void OnEnable() override;
    void HandleRepopulateTroops();
    Routine Appear(Record record, Place place);
    static Place ChoosePlace(const Troop_DataScript& kind);
    static bool HasNowhereToStand(const Troop_DataScript& kind, const Place& place);
    Ref<SceneObject> CreateAt(const Place& place, Record record);

    Ref<SceneObject> m_Newcomer; // the last that appeared
};
