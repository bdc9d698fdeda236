/*
 * Declares the statistics popup and the two kinds of cell it creates. UI_PlayerStats reads
 * everything itself; its cells hold only references to their own pictures.
 */
#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// What the player has come to, as it is when he looks.
class UI_PlayerStats : public Component {
public:
    // To be called once on a fresh popup: the cells are added below their parents without removing
    // earlier ones, so a second call would show them twice.
    void Initialise();

private:
    Fields Bound() override;
    void ShowPlayer();
    void ShowFigures();
    void ShowKinds();
    std::string_view CalculateTownType() const; // the id of its text
    static std::string ConvertToTimeFormat(int milliseconds);

    Ref<Text> m_PlayerName, m_TownType, m_HQLevel, m_AchievementsCompletedNumber;
    // The bar is a plain rectangle, filled by a part from 0 to 1.
    Ref<Rect> m_AchievementCompleteSlider;
    Ref<Image> m_HQ;
    Ref<Text> m_KoinsPerTap, m_KoinsPerSecond, m_CurrentKoinAmount, m_CurrentGemAmount, m_TotalBuildingCollected,
        m_TotalTroopsCollected, m_TotalFacilitiesUnlocked, m_OfflineKoinStorageTimeLimit, m_LifetimeSparkEarned,
        m_LifetimeSparkKoinBoost;
    Ref<Text> m_BuildingsCollectedTitle, m_TroopsCollectedTitle;
    Ref<SceneObject> m_FacilityParent, m_BuildingParent, m_TroopParent;
    // Each has to carry its cell's component, which is fetched right after creation.
    Ref<SceneObject> m_ItemDisplayObject, m_FacilityDisplayObject; // templates
};

class UI_PlayerStats_Item : public Component {
public:
    // Public because UI_PlayerStats sets the sprite directly.
    Ref<Image> m_ItemIcon;

private:
    Fields Bound() override { return { FIELD(m_ItemIcon) }; }
};

class UI_PlayerStats_Facility : public Component {
public:
    // The index has to lie within m_FacilitiesData.
    void Show(int index);

private:
    Fields Bound() override { return { FIELD(m_Tile), FIELD(m_Icon), FIELD(m_FacilityLockedImage) }; }

    Ref<Image> m_Tile, m_Icon;
    Ref<SceneObject> m_FacilityLockedImage;
};
