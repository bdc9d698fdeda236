/*
 * Holds the records that describe a district, the template that sets a building's costs, output
 * and fighting values, and the components that stand for buildings in a scene. A district record
 * contains its tiles and buildings by value, and each building its construction, level and
 * production data, so copying a district copies all of these. The level component is tied to its
 * record by a plain pointer, while the main component refers to the other scripts of its building.
 */
#pragma once
#include "game/troops/TroopTemplate.h"
#include "game/unused/BuildingMappingData.h"
#include "game/world/TileDataSerializable.h"

// Declared by name, which is enough for the references below; District.cpp includes the full
// headers.
class Animator;
class Building_DataScript;
class Building_InteractionScript;
class Building_ShaderController;

// Districts: parts of a larger world, each with tiles and buildings that are built, levelled and made to produce.

struct BuildingConstructionSerializable {
    // Starts false here and in the two records below, so that one nobody has filled can be told
    // from one whose numbers really are zero.
    bool m_ValidData = false;
    std::string m_TimeCompleted, m_TimeStarted;
    int m_StartTimestamp = 0, m_EndTimestamp = 0;
};

struct BuildingLevelSerializable {
    bool m_ValidData = false;
    int m_CurrentRarity = 0, m_MaxRarity = 0, m_CurrentLevel = 0, m_MaxLevel = 0, m_CurrentExp = 0, m_MaxExp = 0;
};

struct BuildingProductionSerializable {
    bool m_ValidData = false;
    int m_ProducedItemType = 0;
    float m_ResourceProductionRate = 0;
    std::string m_ProducedItemName;
    int m_CurrentQuantity = 0, m_MaxQuantity = 0, m_LastCollectedTimestamp = 0, m_StartTroopProductionTimestamp = 0,
        m_EndTroopProductionTimestamp = 0, m_CanCollectTroop = 0;
};

struct BuildingDataSerializable {
    Vector3 GetPosition() const; // zero where it stands on no tile
    Quaternion GetQuaternion() const;

    int id = 0;
    std::string name;
    // The default 0 does not mean "none", so a building without a tile has to be given -1.
    int tileIndex = 0; // in the hex grid; -1 for none
    // All zero by default, which is no valid rotation if read as a quaternion. GetQuaternion goes
    // by the angle below.
    float rotx = 0, roty = 0, rotz = 0, rotw = 0;
    float angle = 0; // degrees
    // Text here, but a BuildingFunction in the template and the main script, so it must be
    // converted between them.
    std::string buildingFunction;
    BuildingConstructionSerializable constructionData;
    BuildingLevelSerializable levelData;
    BuildingProductionSerializable productionData;
};

struct DistrictDataSerializable {
    bool m_IsWallData = false;
    int m_DistrictID = 0;
    std::vector<TileDataSerializable> m_TileData;
    std::vector<BuildingDataSerializable> m_BuildingData;
};

// The design of a building, as TroopTemplate is that of a unit.
struct BuildingTemplate {
    // These three tests look at m_BuildingFunction alone, not at rates or quantities: a WALL with
    // a coin rate of 5 still does not produce.
    bool ProducesResources() const;
    bool StoresResources() const;
    bool IsHeart() const;

    std::string m_ModelName, m_LoreName, m_BuildingDescription, m_BuildingIcon, m_BuildingPortrait, m_LevelData;
    int m_isAvailable = 0, m_SellPrice = 0;
    // The mapping data has a function field of its own. Changing that one does not affect the
    // tests above.
    BuildingFunction m_BuildingFunction = BuildingFunction::Unset;
    Ref<BuildingMappingData> m_BuildingMappingData;
    int m_CurrentRarity = 0, m_MaxRarity = 0, m_MaxLevel = 0, m_TileSize = 0;

    // ---- Costs and production
    int m_Cost_FLAM = 0, m_Cost_WINTA = 0, m_Cost_WATA = 0, m_Cost_SHADO = 0, m_Cost_ROK = 0, m_Cost_ANYFRUIT = 0,
        m_Cost_COIN = 0, m_Cost_GEMS = 0;
    float m_ConstructionTimeSecs = 0;
    float m_FLAMProductionRate = 0, m_WINTAProductionRate = 0, m_WATAProductionRate = 0, m_SHADOProductionRate = 0,
          m_ROKProductionRate = 0, m_COINProductionRate = 0, m_BuffProductionRate = 0, m_PillageLimit = 0;
    int m_MaxFLAMQuantity = 0, m_MaxWINTAQuantity = 0, m_MaxWATAQuantity = 0, m_MaxSHADOQuantity = 0,
        m_MaxROKQuantity = 0, m_MaxCOINQuantity = 0, m_MaxBuffQuantity = 0, m_MaxTroopSlot = 0;

    // ---- In a fight
    TargetsHittable m_CanHit = TargetsHittable::GROUND;
    AttackType m_AttackType = AttackType::NONE;
    float m_AttackRange = 0, m_AttackSpeed = 0;
    int m_Health = 0, m_Defence = 0, m_AttackDamage = 0;
    float m_DeployFirstCooldown = 0, m_DeployCooldown = 0;
    bool m_SpawnTroops = false;
    float m_SpawnRange = 0;
    int m_SpawnQuantity = 0;
    bool m_Buildable = false;
    std::string m_BuildingPassiveAbility;
};

// A price as spreadsheets write it.
struct BuildingCostData {
    // The number follows the text at this call and not by itself, so call it again whenever
    // m_OriginalText changes.
    void CalculateZimzimNumber() { m_BuildingCost.InitWithFloatExponentString(m_OriginalText); }

    std::string m_OriginalText;
    ZimzimNumber m_BuildingCost;
};

class Building_LevelScript : public Component {
public:
    void PortDataFromSerializable(BuildingLevelSerializable& data);
    // Does nothing until PortDataFromSerializable has supplied a record.
    void PortDataToSerializable(); // into the record that it was given
    // Changes the component but not the record. Current values are not checked against their
    // maxima, so that is up to the caller.
    void Set(int currRarity, int maxRarity, int currLevel, int maxLevel, int scriptId);
    std::string OnSaveDistrictData() const;

    int m_uniqueId = 0, m_CurrentRarity = 0, m_MaxRarity = 0, m_CurrentLevel = 0, m_MaxLevel = 0;

private:
    // Null until a record is taken over. It belongs to the caller and is not deleted here.
    BuildingLevelSerializable* m_Serializable = nullptr; // outlives it
};

class Building_MainScript : public Component {
public:
    // Leaves m_TileIndex and m_Angle as they were, so a building that changes its tile needs the
    // other overload too.
    void UpdateBuildingLocation(int districtId, const Vector3& position, const Quaternion& rotation);
    void UpdateBuildingLocation(int districtId, int tileIndex, float angle); // the object stays where it is

    int m_DistrictId = 0, m_BuildingId = 0, m_TileIndex = 0;
    float m_Angle = 0;
    BuildingFunction m_Function = BuildingFunction::Unset;

private:
    Fields Bound() override;

    Ref<Building_InteractionScript> m_InteractionScript;
    Ref<Building_LevelScript> m_LevelScript;
    Ref<Building_DataScript> m_DataScript;
    Ref<Building_ShaderController> m_ShaderController;
    std::vector<Ref<Animator>> m_AnimatorInChildren;
};

// A gate between two districts.
class Building_GateScript : public Component {
public:
    // Both start at -1, unlike the 0 of a new district record, so an unassigned gate can be
    // recognised.
    int m_OwnDistrictID = -1, m_AdjacentDistrictID = -1;

private:
    Fields Bound() override { return { FIELD(m_OwnDistrictID), FIELD(m_AdjacentDistrictID) }; }
};
