#include "game/screens/UI_Inventory_DescriptionScript.h"
#include "game/core/PrefabDataManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/troops/TroopDataManager.h"
#include "game/world/BuildingDataManager.h"

COMPONENT(UI_Inventory_DescriptionScript);

Fields UI_Inventory_DescriptionScript::Bound()
{
    return { FIELD(m_ItemName), FIELD(m_Description), FIELD(m_TotalCountText), FIELD(m_ActiveCountText),
        FIELD(m_StoredCountText), FIELD(m_ItemImage), FIELD(m_Tile), FIELD(m_RaceIcon), FIELD(m_PlaceBuildingButton),
        FIELD(m_KeepBuildingButton), FIELD(m_Pointer), FIELD(m_ItemPitch) };
}

void UI_Inventory_DescriptionScript::OnEnable()
{
    Listen<&UI_Inventory_DescriptionScript::PlaceItem>(m_PlaceBuildingButton->Clicked);
    Listen<&UI_Inventory_DescriptionScript::KeepItem>(m_KeepBuildingButton->Clicked);
}

void UI_Inventory_DescriptionScript::MapItemInfo(const std::string& techName, bool isTroop, int column)
{
    auto pictures = PrefabDataManager::Instance();
    m_TechName = techName;
    m_IsTroop = isTroop;
    m_ItemName->SetText(Global_Localisation::GetText(techName + "_NAME"));
    m_Description->SetText(Global_Localisation::GetText(techName + "_DESC"));
    m_ItemImage->SetSprite(isTroop ? pictures->LoadTroopSprite(techName) : pictures->LoadBuildingSprite(techName));
    m_Tile->SetSprite(pictures->GetTileSprite(techName));
    m_RaceIcon->SetSprite(Assets::Load<Sprite>(fmt::format("UI/UIAssets/UI_ICON_{}", EnumName(RaceOf(techName)))));
    constexpr int Middle = 2;
    m_Pointer->SetPosition({ float(column - Middle) * m_ItemPitch, m_Pointer->Position().y });
    ResetUIState();
}

void UI_Inventory_DescriptionScript::ResetUIState()
{
    const auto& player = UserAccountManager::Instance()->m_UserData;
    int owned
        = m_IsTroop ? player.GetSpecificTroopOwnedCount(m_TechName) : player.GetSpecificBuildingOwnedCount(m_TechName),
        active = m_IsTroop ? player.GetSpecificTroopPlacedCount(m_TechName)
                           : player.GetSpecificBuildingPlacedCount(m_TechName);
    m_TotalCountText->SetText(owned);
    m_ActiveCountText->SetText(active);
    m_StoredCountText->SetText(owned - active);
    bool hasRoom = !m_IsTroop || TroopDataManager::Instance()->HasRoomForMore();
    m_PlaceBuildingButton->SetInteractable(active < owned && hasRoom);
    m_KeepBuildingButton->SetInteractable(active > 0);
}

void UI_Inventory_DescriptionScript::PlaceItem()
{
    if (m_IsTroop) {
        TroopDataManager::Instance()->PlaceTroop(m_TechName);
    } else if (BuildingDataManager::Instance()->PlaceBuilding(m_TechName)) {
        UI_BottomSlidingPanel::Instance()->CloseAtNextToggle();
    } else {
        return; // the player was told why
    }
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
}

void UI_Inventory_DescriptionScript::KeepItem()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIBack);
    if (m_IsTroop) {
        TroopDataManager::Instance()->KeepTroop(m_TechName);
        ResetUIState(); // the rest follows when it is gone
    } else if (BuildingDataManager::Instance()->KeepBuilding(m_TechName)) {
        UI_BottomSlidingPanel::Instance()->CloseAtNextToggle();
    }
}
