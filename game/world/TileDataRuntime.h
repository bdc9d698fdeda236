#pragma once
#include "game/world/TileDataSerializable.h"
#include <set>

class RoadWalk;
class Tile_ShaderController;

enum class MovementType { GROUND, FLYING };

// One hex tile of the live map. The map owns it; tile objects, buildings, neighbours and units hold references.
class TileDataRuntime : public Referable {
public:
    std::string m_TileTypeName; // names its template
    Ref<SceneObject> m_TileObject; // shows it
    Ref<Tile_ShaderController> m_TileShaderController;
    Vector3 m_GlobalPosition { 0 };
    Quaternion m_Rotation { 0, 0, 0, 0 };
    int m_DistrictID = -1, m_TileID = -1;
    Ref<SceneObject> m_GroundUnit; // the building that stands on it
    TileFlagsMask m_TileStatus = TileFlagsMask::None;
    std::shared_ptr<TileDataSerializable> m_LinkedSerializable; // kept at the same status
    std::array<Ref<TileDataRuntime>, 6> m_AdjacentTileRuntimes;
    std::vector<const RoadWalk*> m_Walkers; // on it
    int m_BookingCounter = 0, m_AirBookingCounter = 0;
    Ref<SceneObject> m_CurrentBooker, m_CurrentAirBooker;

    void SetGroundUnit(Ref<SceneObject> unit) { m_GroundUnit = std::move(unit); }
    Ref<SceneObject> GetGroundUnit() const { return m_GroundUnit; }

    // ---- Neighbours
    // The tile and all that can be reached over at most `range` neighbours.
    std::vector<Ref<TileDataRuntime>> GetNearbyMapTilesInclusive(int range);
    static void AddNearby(std::vector<Ref<TileDataRuntime>>& tiles, int range);
    int GetNumberOfAdjacentTiles() const { return int(GetAdjacentTileRuntimes().size()); }
    std::vector<Ref<TileDataRuntime>> GetAdjacentTileRuntimes() const;
    Ref<TileDataRuntime> GetRandomAdjacentTileRuntimeExcept(const Ref<TileDataRuntime>& notThisRuntime) const;
    void AddAdjacentRuntime(Ref<TileDataRuntime> adjRuntime); // a seventh finds no place
    bool IsAdjacentNonDistrict(const Ref<TileDataRuntime>& tileData) const;

    // ---- Bookings
    Ref<SceneObject> GetCurrentBooker() const { return m_CurrentBooker; }
    Ref<SceneObject> GetCurrentAirBooker() const { return m_CurrentAirBooker; }
    bool IsBooked() const { return bool(m_CurrentBooker); }
    bool IsBookedByOther(const Ref<SceneObject>& booker) const { return IsBooked() && m_CurrentBooker != booker; }
    bool IsBlocked(MovementType) const { return false; }

    // ---- Status
    bool GetIsAdjacentToWall() const { return Has(TileFlagsMask::Adjacent); }
    bool GetIsNotBuildable() const { return Has(TileFlagsMask::NotBuildable); }
    bool GetIsInitialDeployable() const { return Has(TileFlagsMask::InitialDeployable); }
    bool IsHole() const { return Has(TileFlagsMask::Hole); }
    void SetIsAdjacentToWall(bool value) { Change(TileFlagsMask::Adjacent, value); }
    void SetIsNotBuildable(bool value) { Change(TileFlagsMask::NotBuildable, value); }
    void SetIsInitialDeployable(bool value) { Change(TileFlagsMask::InitialDeployable, value); }
    void SetIsHole(bool value) { Change(TileFlagsMask::Hole, value); }

    float GetDistanceFromPosition(const Vector3& position) const { return glm::distance(m_GlobalPosition, position); }

private:
    bool Has(TileFlagsMask flag) const { return int(m_TileStatus) & int(flag); }
    void Change(TileFlagsMask flag, bool value);
};
