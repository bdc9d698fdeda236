#pragma once
#include "engine/ui/InputField.h"
#include "game/presentation/SeasonalComponent.h"
#include "game/troops/TroopTemplate.h"
#include "game/ui/UI_Button.h"

enum class CountryData {
    SINGAPORE,
    THAILAND,
    GERMANY,
    JAPAN,
    ITALY,
    CHINA,
    TAIWAN,
    INDONESIA,
    AUSTRALIA,
    FRANCE,
    FINLAND,
    RUSSIA,
    MALAYSIA,
    COUNT
};

// A list of countries in two columns. The one that is clicked stands in one field, and once confirmed in the other.
class UI_CountryMenu : public Component {
public:
    void PopulateCountry();
    void ClearCountry(); // and what was picked
    void CountryButtonClicked(std::string countryButtonString);
    void ConfirmCountry();
    SceneObject& GetParentTransformForButtonIndexCountry(int index) const;

private:
    Fields Bound() override;
    void OnEnable() override { PopulateCountry(); }
    void OnDisable() override { ClearCountry(); }
    void OnUpdate() override;
    void RemoveButtons();

    Ref<InputField> m_LocationInputField, m_SelectLocationInputField;
    Ref<SceneObject> m_CountryButtonTemplate; // a button, with a text on it or below it
    std::vector<Ref<SceneObject>> m_CountryButton;
    Ref<Rect> m_CountryButtonsParent; // as high as the list
    Ref<SceneObject> m_CountryButtonsParentLeft, m_CountryButtonsParentRight;
    float m_ButtonPlacementOffsetY = -100; // from row to row
    // Buttons are hidden this far below the window's lower edge, and this far above its upper one.
    float m_ButtonYActiveMinimumOffset = -100, m_ButtonYActiveMaximumOffset = -100;
};

// A category's button: its name, how much of it the player has, and whether it is to come.
class UI_CategoryBanner : public Button {
public:
    void SetCategoryName(std::string_view CategoryNameString);
    void SetItemCount(int count) { m_ItemCount->SetText(count); }
    void SetItemCount(int have, int total); // "3 / 10", nothing for 0 of 0
    void SetItemCount(std::string_view shortTitle, int have, int total); // "Towers 3 / 10"
    void SetCategorySelected(bool isActive);
    void SetClickable(bool isClickable);
    void SetClickableWithoutComingSoonText(bool isClickable);

    std::string m_CategoryEnum; // its name
    bool isSelected = false;

private:
    Fields Bound() override;

    Ref<UI_TextmeshWithUnderlay> m_CategoryName, m_ItemCount, m_ComingSoonText;
    Ref<SceneObject> m_SelectedSprite;
    Ref<Image> m_DisableSprite;
};

// A troop to choose, and how many of it are produced at once.
class UI_BuildingEditorTroopButtonScript : public Component {
public:
    void SetSelected(bool selectValue);
    void SetUnitSelection() { SetSelected(true); }
    void ApplyIconMapping(const TroopDataToModelMapping& mapping);

    bool m_Selected = false;

private:
    Fields Bound() override;
    void OnStart() override;

    Ref<SceneObject> m_TroopIconSprite, m_PopUpData, m_SelectedUnitBorder, m_GlintObject;
    Ref<UI_TextmeshWithUnderlay> m_TroopCount;
};

// Marks the bar in the middle.
class UI_CenterBarScript : public Component {};

// A card's glitter, for those with five stars in their name.
class UI_FXCardSparkle : public Component {
public:
    void SparkleCheck();

private:
    Fields Bound() override { return { FIELD(m_SparkleParticle) }; }
    void OnStart() override { SparkleCheck(); }

    Ref<SceneObject> m_SparkleParticle;
};

// Gives a bubble's particles the picture of the season's money.
class BubbleSeasonParticleChange : public SeasonalParticleChange {};
