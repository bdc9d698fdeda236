#include "game/core/PrefabDataManager.h"
#include "game/core/Global_GameSettings.h"
#include "game/world/HQ_Stages.h"

COMPONENT(PrefabDataManager);

Fields PrefabDataManager::Bound()
{
    return { FIELD(m_TilePrefabs), FIELD(m_BoostIcons), FIELD(m_AchievementIcons), OPTIONAL(m_KoinsImage),
        OPTIONAL(m_GemsImage), OPTIONAL(m_FXHQLevelUp), OPTIONAL(m_FXFacilityLevelUp), OPTIONAL(m_FXFacilitySpawn),
        OPTIONAL(m_FXTroopSpawn), OPTIONAL(m_FXIslandSmolUnlock), OPTIONAL(m_FXCandyCane), OPTIONAL(m_FXKoinRain),
        OPTIONAL(m_FXBuildingHit1Tile), OPTIONAL(m_FXBuildingHit2Tile), OPTIONAL(m_FXBuildingHit3Tile),
        OPTIONAL(m_FXBuildingHit4Tile), OPTIONAL(m_FXBuildingSpawn1Tile), OPTIONAL(m_FXBuildingSpawn2Tile),
        OPTIONAL(m_FXBuildingSpawn3Tile), OPTIONAL(m_FXBuildingSpawn4Tile), OPTIONAL(m_FXPirateCannonFire),
        OPTIONAL(m_LightningChain), OPTIONAL(m_SonarRings), OPTIONAL(m_FXBoostUnlocked), OPTIONAL(m_FXItemsUnlocked),
        OPTIONAL(m_FXUnlockIconFeedback), OPTIONAL(m_FXInventoryIconFeedback), OPTIONAL(m_FXCandyCaneBought),
        OPTIONAL(m_FXGemBought), OPTIONAL(m_FXSparksUsed) };
}

// ---- Templates. Those of troops and buildings are no files: UnitTemplates.h makes them from their names.

Ref<SceneObject> PrefabDataManager::GetTroopPrefab(const std::string& troopName) const
{
    return Assets::Load<SceneObject>((troopName.starts_with("TROOP") ? "Troops/" : "ZIM_ZIM/Troops/") + troopName);
}

Ref<SceneObject> PrefabDataManager::GetBuildingPrefab(const std::string& buildingName) const
{
    return Assets::Load<SceneObject>(
        (buildingName.starts_with("BUILD") ? "Buildings/" : "ZIM_ZIM/Buildings/") + buildingName);
}

Ref<SceneObject> PrefabDataManager::GetTileWithName(std::string_view tileName) const
{
    for (const auto& tile : m_TilePrefabs)
        if (tile->Name() == tileName)
            return tile;
    Log::Error("PrefabDataManager.GetTileWithName: Unable to get tile with name: {}", tileName);
    return nullptr;
}

// ---- Icons

Ref<Sprite> PrefabDataManager::LoadBuildingSprite(const std::string& name) const
{
    return Assets::Load<Sprite>("UI/UIAssets/BuildingIcons/" + name);
}
Ref<Sprite> PrefabDataManager::LoadTroopSprite(const std::string& modelName) const
{
    return Assets::Load<Sprite>("UI/UIAssets/UnitIcons/" + modelName);
}
Ref<Sprite> PrefabDataManager::GetTileSprite(size_t number) const
{
    constexpr const char* colours[] = { "Violet", "Gold", "Blue", "Red", "Teal", "Green", "Pink" };
    return Assets::Load<Sprite>(fmt::format("Shapes/Tile.tile{}", colours[number % std::size(colours)]));
}
Ref<Sprite> PrefabDataManager::LoadHQSprite(int level) const
{
    return HQ_Stages::PictureAt(level);
}
Ref<Sprite> PrefabDataManager::LoadAchievementSprite(const std::string& categoryName) const
{
    return Assets::Load<Sprite>("UI/UIAssets/" + categoryName);
}

Ref<Sprite> PrefabDataManager::GetIconSprite(RewardTypeEnum rewardType, const std::string& technicalName) const
{
    switch (rewardType) {
    case RewardTypeEnum::KOINS:
        return m_KoinsImage;
    case RewardTypeEnum::GEMS:
        return m_GemsImage;
    case RewardTypeEnum::TROOPS:
        return LoadTroopSprite(technicalName);
    case RewardTypeEnum::BUILDINGS:
        return LoadBuildingSprite(technicalName);
    case RewardTypeEnum::SEASONALS:
        return Global_GameSettings::Instance()->m_CurrentSeason == CurrentSeason::DEFAULT
            ? m_KoinsImage // which it becomes
            : Global_GameSettings::Instance()->GetSeasonalSprite();
    default:
        return nullptr;
    }
}

Ref<Sprite> PrefabDataManager::GetAchievementIconSpriteWithName(const std::string& name)
{
    for (const auto& icon : m_AchievementIcons) {
        const std::string& path = icon->Path();
        if (std::string_view(path).substr(path.rfind('/') + 1).starts_with(name))
            return icon;
    }
    auto icon = LoadAchievementSprite(name);
    if (icon)
        m_AchievementIcons.push_back(icon);
    return icon;
}

Ref<Sprite> PrefabDataManager::GetIconIncreasePkg() const
{
    return Assets::Load<Sprite>("UI/UIAssets/UI_ICON_INCREASEPKG");
}
Ref<Sprite> PrefabDataManager::GetIconIncreaseAkg() const
{
    return Assets::Load<Sprite>("UI/UIAssets/UI_ICON_INCREASEAKG");
}
