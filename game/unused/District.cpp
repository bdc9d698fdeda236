/*
 * Moves building data between records and scene components, and sorts building templates by their
 * function. A level script copies four numbers out of a record, works on its copies, and writes
 * them back to that same record when asked.
 */
#include "game/unused/District.h"
#include "engine/motion/Animator.h"
#include "game/world/Building_DataScript.h"
#include "game/world/Building_InteractionScript.h"
#include "game/world/Building_ShaderController.h"

COMPONENT(Building_LevelScript);
COMPONENT(Building_MainScript);
COMPONENT(Building_GateScript);

// ---- Records

Vector3 BuildingDataSerializable::GetPosition() const
{
    // A temporary tile with just its index set does the conversion, so buildings and tiles share
    // one formula.
    TileDataSerializable tile;
    tile.tileIndex = tileIndex;
    return tile.GetPosition();
}

Quaternion BuildingDataSerializable::GetQuaternion() const
{
    // Turns about the vertical axis by the angle alone; rotx to rotw are not read.
    return Math::AngleAxis(angle, { 0, 1, 0 });
}

bool BuildingTemplate::ProducesResources() const
{
    return m_BuildingFunction == BuildingFunction::RESOURCE || m_BuildingFunction == BuildingFunction::PROD_TROOP;
}
bool BuildingTemplate::StoresResources() const
{
    return m_BuildingFunction == BuildingFunction::STORAGE_COINS
        || m_BuildingFunction == BuildingFunction::STORAGE_FRUIT;
}
bool BuildingTemplate::IsHeart() const
{
    return m_BuildingFunction == BuildingFunction::PLAYER_HEART || m_BuildingFunction == BuildingFunction::GUILD_HEART;
}

// ---- Components

void Building_LevelScript::PortDataFromSerializable(BuildingLevelSerializable& data)
{
    // Keeps the record's address, so the record must not move: a vector of buildings that
    // reallocates would leave this pointer dangling.
    m_Serializable = &data;
    // The record holds no script ID, so the present one is passed back in and stays as it is.
    Set(data.m_CurrentRarity, data.m_MaxRarity, data.m_CurrentLevel, data.m_MaxLevel, m_uniqueId);
}

void Building_LevelScript::PortDataToSerializable()
{
    if (!m_Serializable)
        return;
    // The record's two experience values are not written and keep what they had.
    m_Serializable->m_ValidData = true;
    m_Serializable->m_CurrentRarity = m_CurrentRarity;
    m_Serializable->m_MaxRarity = m_MaxRarity;
    m_Serializable->m_CurrentLevel = m_CurrentLevel;
    m_Serializable->m_MaxLevel = m_MaxLevel;
}

void Building_LevelScript::Set(int currRarity, int maxRarity, int currLevel, int maxLevel, int scriptId)
{
    m_uniqueId = scriptId;
    m_CurrentRarity = currRarity;
    m_MaxRarity = maxRarity;
    m_CurrentLevel = currLevel;
    m_MaxLevel = maxLevel;
}

std::string Building_LevelScript::OnSaveDistrictData() const
{
    // Each value is followed by a space, the last one too: rarity 1 of 3 at level 2 of 10 gives
    // "Script_LevelScript 1 3 2 10 ".
    return fmt::format("Script_LevelScript {} {} {} {} ", m_CurrentRarity, m_MaxRarity, m_CurrentLevel, m_MaxLevel);
}

Fields Building_MainScript::Bound()
{
    return { FIELD(m_DistrictId), FIELD(m_BuildingId), FIELD(m_TileIndex), FIELD(m_Angle), FIELD(m_Function),
        OPTIONAL(m_InteractionScript), OPTIONAL(m_LevelScript), OPTIONAL(m_DataScript), OPTIONAL(m_ShaderController),
        FIELD(m_AnimatorInChildren) };
}

void Building_MainScript::UpdateBuildingLocation(int districtId, const Vector3& position, const Quaternion& rotation)
{
    m_DistrictId = districtId;
    Object().SetPosition(position);
    Object().SetRotation(rotation);
}

void Building_MainScript::UpdateBuildingLocation(int districtId, int tileIndex, float angle)
{
    m_DistrictId = districtId;
    m_TileIndex = tileIndex;
    m_Angle = angle;
}
