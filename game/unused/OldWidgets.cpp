/*
 * Drives separate widgets: a country picker in two columns, a category button with item counts, a
 * troop button with selection marks, and a card's glitter. The picker works in steps:
 * PopulateCountry builds the buttons, a click writes a name into the selection field, and
 * ConfirmCountry removes the buttons and copies the name to the location field. Meanwhile OnUpdate
 * hides the buttons that lie outside the visible band.
 */
#include "game/unused/OldWidgets.h"

COMPONENT(UI_CountryMenu);
COMPONENT(UI_CategoryBanner);
COMPONENT(UI_BuildingEditorTroopButtonScript);
COMPONENT(UI_CenterBarScript);
COMPONENT(UI_FXCardSparkle);
COMPONENT(BubbleSeasonParticleChange);

// ---- The list of countries

Fields UI_CountryMenu::Bound()
{
    return { FIELD(m_LocationInputField), FIELD(m_SelectLocationInputField), FIELD(m_CountryButtonTemplate),
        FIELD(m_CountryButtonsParent), FIELD(m_CountryButtonsParentLeft), FIELD(m_CountryButtonsParentRight),
        FIELD(m_ButtonPlacementOffsetY), FIELD(m_ButtonYActiveMinimumOffset), FIELD(m_ButtonYActiveMaximumOffset),
        ACTION(ConfirmCountry) };
}

// Adds to the buttons already listed, so ConfirmCountry or ClearCountry must run before it is
// called again, or countries appear twice.
void UI_CountryMenu::PopulateCountry()
{
    // The loop casts each number below COUNT to a country, so the enum has to run from 0 without
    // gaps.
    constexpr int Countries = int(CountryData::COUNT);
    // The offset is the signed step between rows, negative for rows that run downwards. With -50
    // and 10 countries this is -50 * (1 - 5) = 200, the four steps between five rows.
    float height = m_ButtonPlacementOffsetY * (1 - Countries / 2.0f);
    m_CountryButtonsParent->SetHeight(height);
    m_CountryButtonsParent->SetPosition({ m_CountryButtonsParent->Position().x, -height / 2 });

    for (int i = 0; i < Countries; ++i) {
        std::string name(EnumName(CountryData(i)));
        auto button = Create(m_CountryButtonTemplate, &GetParentTransformForButtonIndexCountry(i));
        button->SetName(name);
        button->SetActive(true);
        button->GetInChildren<UI_TextmeshWithUnderlay>()->SetText(name);
        button->Get<Button>()->Clicked.Add(To<&UI_CountryMenu::CountryButtonClicked>(this, name));
        // Integer division puts two buttons in a row: indices 4 and 5 both give row 2. With the
        // height 200 and step -50 from above, they lie at 100 - 50 * 2.5 = -25.
        int row = i / 2;
        button->SetLocalPosition({ 0, height / 2 + m_ButtonPlacementOffsetY * (0.5f + float(row)), 0 });
        m_CountryButton.push_back(button);
    }
}

SceneObject& UI_CountryMenu::GetParentTransformForButtonIndexCountry(int index) const
{
    // Even indices go left and odd ones right, so the countries read across, row by row.
    return index % 2 == 0 ? *m_CountryButtonsParentLeft : *m_CountryButtonsParentRight;
}

void UI_CountryMenu::OnUpdate()
{
    // The first offset counts from 0, the second from the screen's height: -100 and 100 on a
    // screen 1080 high keep buttons from -100 to 1180 active.
    float lowest = m_ButtonYActiveMinimumOffset, highest = float(Screen::Height()) + m_ButtonYActiveMaximumOffset;
    for (auto& button : m_CountryButton) {
        float height = button->Position().y;
        // Hidden buttons stay in the list and are measured too, so they return when scrolled back.
        button->SetActive(height >= lowest && height <= highest);
    }
}

void UI_CountryMenu::CountryButtonClicked(std::string countryButtonString)
{
    Log::Info("Country Button clicked = {}", countryButtonString);
    m_SelectLocationInputField->SetText(countryButtonString);
}

void UI_CountryMenu::ConfirmCountry()
{
    // The selection field is separate from the buttons, so its text can still be read after they
    // are gone.
    RemoveButtons();
    m_LocationInputField->SetText(m_SelectLocationInputField->GetText());
}

void UI_CountryMenu::ClearCountry()
{
    // Unlike ConfirmCountry, this discards the selection and leaves the location field alone.
    RemoveButtons();
    m_SelectLocationInputField->SetText("");
}

void UI_CountryMenu::RemoveButtons()
{
    for (auto& button : m_CountryButton)
        button->Destroy();
    // Without this, OnUpdate would go on using destroyed buttons.
    m_CountryButton.clear();
}

// ---- A category's button

Fields UI_CategoryBanner::Bound()
{
    // The base class's fields are included because returning just the new ones would leave the
    // Button part unbound.
    return Button::Bound()
        + Fields { FIELD(m_CategoryName), OPTIONAL(m_ItemCount), OPTIONAL(m_ComingSoonText), FIELD(m_SelectedSprite),
              OPTIONAL(m_DisableSprite) };
}

void UI_CategoryBanner::SetCategoryName(std::string_view CategoryNameString)
{
    m_CategoryEnum = CategoryNameString;
    m_CategoryName->SetText(CategoryNameString);
}

void UI_CategoryBanner::SetItemCount(int have, int total)
{
    // Blank when neither number is above zero: 0 of 12 shows "0 / 12", 0 of 0 shows nothing.
    m_ItemCount->SetText(have <= 0 && total <= 0 ? "" : fmt::format("{} / {}", have, total));
}

void UI_CategoryBanner::SetItemCount(std::string_view shortTitle, int have, int total)
{
    m_ItemCount->SetText(have <= 0 && total <= 0 ? "" : fmt::format("{} {} / {}", shortTitle, have, total));
}

void UI_CategoryBanner::SetCategorySelected(bool isActive)
{
    isSelected = isActive;
    m_SelectedSprite->SetActive(isActive);
}

void UI_CategoryBanner::SetClickable(bool isClickable)
{
    SetInteractable(isClickable);
    if (m_DisableSprite)
        m_DisableSprite->Object().SetActive(!isClickable);
    if (m_ComingSoonText)
        m_ComingSoonText->Object().SetActive(!isClickable);
    if (m_ItemCount)
        m_ItemCount->Object().SetActive(isClickable);
}

void UI_CategoryBanner::SetClickableWithoutComingSoonText(bool isClickable)
{
    // Has to come first, since it shows the coming-soon text whenever the button is not clickable.
    SetClickable(isClickable);
    if (m_ComingSoonText)
        m_ComingSoonText->Object().SetActive(false);
}

// ---- A troop's button

Fields UI_BuildingEditorTroopButtonScript::Bound()
{
    return { OPTIONAL(m_TroopIconSprite), OPTIONAL(m_PopUpData), FIELD(m_SelectedUnitBorder), FIELD(m_GlintObject),
        FIELD(m_TroopCount) };
}

void UI_BuildingEditorTroopButtonScript::OnStart()
{
    if (auto button = Object().Get<Button>())
        ListenForLife<&UI_BuildingEditorTroopButtonScript::SetUnitSelection>(button->Clicked);
}

void UI_BuildingEditorTroopButtonScript::SetSelected(bool selectValue)
{
    m_Selected = selectValue;
    // The flag is stored in any case, but the border and glint change just on objects that have a
    // Button.
    if (Object().Has<Button>())
        for (auto& part : { m_SelectedUnitBorder, m_GlintObject })
            part->SetActive(selectValue);
}

void UI_BuildingEditorTroopButtonScript::ApplyIconMapping(const TroopDataToModelMapping& mapping)
{
    m_TroopCount->SetText(mapping.m_TroopTemplate.m_MaxTroopQuantity);
}

// ---- A card's glitter

void UI_FXCardSparkle::SparkleCheck()
{
    // Goes by the object's name, case included, so it must be called again after a renaming.
    m_SparkleParticle->SetActive(Object().Name().find("5STAR") != std::string::npos);
}
