/*
 * Draws a row of the build menu from an Item, either open with its price or locked with its goal.
 * The derived row supplies the item and decides what a purchase and a press on the row do. Show
 * sets the parts that differ for both states, so a row can be filled again with another item.
 */
#include "game/screens/UI_ItemRow.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"

Fields UI_ItemRow::Bound()
{
    return { FIELD(m_NameText), FIELD(m_CountsText), FIELD(m_StateText), FIELD(m_BuyButton), FIELD(m_RowButton),
        FIELD(m_Icon), FIELD(m_Plate), FIELD(m_Tile), FIELD(m_Lock), FIELD(m_OpenPlate), FIELD(m_LockedPlate),
        FIELD(m_LockedTile), FIELD(m_TextColour) };
}

void UI_ItemRow::OnEnable()
{
    // Both handlers are virtual, so the presses reach the overrides of the derived row.
    Listen<&UI_ItemRow::Buy>(m_BuyButton->Clicked);
    Listen<&UI_ItemRow::ShowInfo>(m_RowButton->Clicked);
}

void UI_ItemRow::Show(const Item& item)
{
    using Texts = Global_Localisation;
    constexpr float Faint = 0.4f;
    bool isLocked = !item.locked.empty();
    m_NameText->SetText(Texts::GetText(item.name + "_NAME"));
    m_CountsText->SetText(fmt::format("{} {}", Texts::GetText("ITEM_STATUS_OWNED"), item.owned)
        + (item.owned == 0 ? "" : fmt::format(" {} {}", Texts::GetText("ITEM_STATUS_PLACED"), item.placed)));
    m_Icon->SetSprite(item.icon);
    m_Icon->SetOpacity(isLocked ? Faint : 1);
    m_Lock->SetActive(isLocked);
    m_Plate->SetSprite(isLocked ? m_LockedPlate : m_OpenPlate);
    m_Tile->SetSprite(isLocked ? m_LockedTile : PrefabDataManager::Instance()->GetTileSprite(item.name));

    m_StateText->SetText(isLocked ? std::string_view(item.locked) : item.buy);
    // The lines are counted on the text just set, so this has to follow SetText. Two lines get a
    // button of 96 instead of 108, set 6 lower.
    bool takesTwoLines = m_StateText->LineCount() > 1; // then the button makes room
    auto button = Rect::Of(m_BuyButton->Object());
    button->SetHeight(takesTwoLines ? 96 : 108);
    button->SetPosition({ button->Position().x, takesTwoLines ? -114 : -108 });
    if (isLocked)
        m_BuyButton->ShowGoal(item.goal);
    else
        m_BuyButton->ShowPrice(item.price.GetBigNumberFormat());
    // Having exactly the price is enough. A locked item counts as not affordable however many
    // koins there are.
    bool canBuy = !isLocked && item.price <= UserAccountManager::Instance()->GetKoins();
    m_BuyButton->SetAffordable(canBuy);
    m_StateText->SetColour(canBuy ? m_TextColour : Global_GameSettings::Instance()->m_DarkenedButtonFontColor);
}
