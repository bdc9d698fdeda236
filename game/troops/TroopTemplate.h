#pragma once
#include "game/core/ZimzimNumber.h"
#include "game/troops/TroopMappingData.h"
#include "game/world/TileDataRuntime.h"

enum class MovementSpeed { NONE, VERYSLOW, SLOW, MEDIUM, FAST };
enum class AttackType { NONE, MELEE, RANGED, HEALING, BUFF, SPECIAL };
enum class AttackZone { SINGLE, RADIUS, CONE, CLEAVE, ADJACENT, MORTAR, CHAIN, MULTI };
enum class TargetsHittable { GROUND, AIR, ALL };

// The design of a unit, as item cards and building editors show it.
struct TroopTemplate {
    Ref<TroopMappingData> m_TroopMappingData;
    std::string m_ModelName, m_ProducingBuildingName, m_LoreName, m_Description, m_Race, m_TroopIcon, m_TroopPortrait;
    int m_CurrentRarity = 0, m_SellPrice = 0;

    // ---- Production
    int m_Cost_FLAM = 0, m_Cost_WINTA = 0, m_Cost_WATA = 0, m_Cost_SHADO = 0, m_Cost_ROK = 0, m_Cost_COIN = 0,
        m_Cost_GEMS = 0;
    float m_TroopProductionRate = 0; // seconds for each unit
    int m_MaxTroopQuantity = 0; // that are produced at once

    // ---- In the field
    float m_DeploymentCapSize = 0, m_DeploymentCooldown = 0;
    MovementSpeed m_MovementSpeed = MovementSpeed::NONE;
    MovementType m_MovementType = MovementType::GROUND;
    float m_EnemyDetectionRange = 0;
    AttackType m_AttackType = AttackType::NONE;
    float m_AttackSpeed = 0, m_AttackRange = 0;
    AttackZone m_AttackEffectZone = AttackZone::SINGLE;
    TargetsHittable m_CanHit = TargetsHittable::GROUND;
    int m_AttackPower = 0, m_DefensePower = 0, m_Health = 0;
    std::string m_TroopPassiveAbility, m_TroopActiveSkill, m_TargetType, m_PreferredEnemy;
};

// What buildings produce.
struct ProductionItemData {};

struct TroopDataToModelMapping : ProductionItemData {
    Ref<SceneObject> m_TroopModel; // a template
    TroopTemplate m_TroopTemplate;
};

// A price as spreadsheets write it.
struct TroopCostData {
    void CalculateZimzimNumber() { m_TroopCost.InitWithFloatExponentString(m_OriginalText); }

    std::string m_OriginalText;
    ZimzimNumber m_TroopCost;
};
