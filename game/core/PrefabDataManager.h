#pragma once
#include "engine/ui/Sprite.h"
#include "game/core/RewardTypeEnum.h"
#include "game/core/Singleton.h"

// Finds the templates that the game places and the icons that it shows, by the names of what they stand for.
class PrefabDataManager : public Singleton<PrefabDataManager> {
public:
    using Template = Ref<SceneObject>;

    Template GetTroopPrefab(const std::string& troopName) const; // null where there is none
    Template GetBuildingPrefab(const std::string& buildingName) const;
    Template GetTileWithName(std::string_view tileName) const;

    Ref<Sprite> LoadBuildingSprite(const std::string& name) const;
    Ref<Sprite> LoadTroopSprite(const std::string& modelName) const;
    // The hexagon behind an icon: in turn, or for each name always in the same colour.
    Ref<Sprite> GetTileSprite(size_t number) const;
    Ref<Sprite> GetTileSprite(const std::string& name) const { return GetTileSprite(std::hash<std::string>()(name)); }
    Ref<Sprite> LoadHQSprite(int level) const;
    Ref<Sprite> LoadAchievementSprite(const std::string& categoryName) const;
    Ref<Sprite> GetIconSprite(RewardTypeEnum rewardType, const std::string& technicalName) const;
    Ref<Sprite> GetAchievementIconSpriteWithName(const std::string& name);
    Ref<Sprite> GetIconIncreasePkg() const; // Koins a second
    Ref<Sprite> GetIconIncreaseAkg() const; // Koins a tap

    std::vector<Template> m_TilePrefabs;
    std::vector<Ref<Sprite>> m_BoostIcons, m_AchievementIcons;
    Ref<Sprite> m_KoinsImage, m_GemsImage;

    // ---- Effects in the world
    Template m_FXHQLevelUp, m_FXFacilityLevelUp, m_FXFacilitySpawn, m_FXTroopSpawn, m_FXIslandSmolUnlock, m_FXCandyCane,
        m_FXKoinRain;
    Template m_FXBuildingHit1Tile, m_FXBuildingHit2Tile, m_FXBuildingHit3Tile, m_FXBuildingHit4Tile;
    Template m_FXBuildingSpawn1Tile, m_FXBuildingSpawn2Tile, m_FXBuildingSpawn3Tile, m_FXBuildingSpawn4Tile;
    Template m_FXPirateCannonFire, m_LightningChain, m_SonarRings; // shots

    // ---- Effects among the widgets
    Template m_FXBoostUnlocked, m_FXItemsUnlocked, m_FXUnlockIconFeedback, m_FXInventoryIconFeedback;
    Template m_FXCandyCaneBought, m_FXGemBought, m_FXSparksUsed;

private:
    Fields Bound() override;
};
