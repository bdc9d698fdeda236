/*
 * Fills one cell of the bag's grid and passes a press on it up to the list. UI_Inventory_List
 * calls Show whenever it fills a row, so the same cell can stand for another kind later;
 * m_ItemName holds the latest one, and the press reports that.
 */
#include "game/screens/UI_Inventory_ItemScript.h"
#include "game/core/PrefabDataManager.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/screens/UI_Inventory_List.h"

COMPONENT(UI_Inventory_ItemScript);

void UI_Inventory_ItemScript::OnEnable()
{
    Listen<&UI_Inventory_ItemScript::OnClickInventoryButton>(Object().Get<UI_Button>()->Clicked);
}

void UI_Inventory_ItemScript::Show(const std::string& name, bool isTroop, bool isChosen)
{
    const auto& player = UserAccountManager::Instance()->m_UserData;
    auto pictures = PrefabDataManager::Instance();
    m_ItemName = name;
    m_ItemIcon->SetSprite(isTroop ? pictures->LoadTroopSprite(name) : pictures->LoadBuildingSprite(name));
    m_Tile->SetSprite(pictures->GetTileSprite(name));
    int active = isTroop ? player.GetSpecificTroopPlacedCount(name) : player.GetSpecificBuildingPlacedCount(name);
    int owned = isTroop ? player.GetSpecificTroopOwnedCount(name) : player.GetSpecificBuildingOwnedCount(name);
    m_CountText->SetText(fmt::format("{} / {}", active, owned));
    // With 2 of 5 placed it reads "2 / 5" in the text colour; "0 / 5" takes the stored colour.
    m_CountText->SetColour(active > 0 ? m_TextColour : m_StoredColour);
    m_Chosen->SetActive(isChosen);
}

void UI_Inventory_ItemScript::OnClickInventoryButton()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
    // The list is looked up among the parents, so a cell has to lie below one in the scene.
    Object().GetInParents<UI_Inventory_List>()->Choose(m_ItemName);
}
