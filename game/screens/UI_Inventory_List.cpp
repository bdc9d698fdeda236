/*
 * Gathers the owned kinds of one tab, lays them out in rows and remembers which is chosen. A press
 * on a cell comes back through Choose, which opens the card below that row and fills the rows
 * again. Rows and cells are tied by arithmetic on the index in m_Kinds.
 */
#include "game/screens/UI_Inventory_List.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/screens/UI_Inventory_DescriptionScript.h"
#include "game/screens/UI_Inventory_ItemScript.h"
#include "game/troops/TroopDataManager.h"
#include "game/world/BuildingDataManager.h"

COMPONENT(UI_Inventory_List);

namespace {

// What is owned, in the order of the catalogue; after it what seasons brought, and last what cost gems.
template <class Manager, class Owned> std::vector<std::string> Sort(const Manager& manager, const Owned& owned)
{
    std::vector<std::string> names;
    // A name has to be owned and not yet listed, so one found in both the catalogue and a special
    // list keeps its first place.
    auto add = [&](const std::string& name) {
        if (std::ranges::count(owned, name, &Owned::value_type::m_TechName) && !std::ranges::count(names, name))
            names.push_back(name);
    };
    for (const auto& row : manager.m_UnlockData)
        add(row.m_TechnicalName);
    for (const auto* special : { &manager.m_SeasonalItems, &manager.m_GemItems })
        std::ranges::for_each(*special, add);
    return names;
}

}

Fields UI_Inventory_List::Bound()
{
    return { FIELD(m_IsTroops), FIELD(m_List), FIELD(m_Card), FIELD(m_Empty), FIELD(m_ItemsInRow) };
}

void UI_Inventory_List::OnEnable()
{
    if (!m_Kinds.empty())
        return; // a tab is left and found again as it was
    const auto& player = UserAccountManager::Instance()->m_UserData;
    m_Kinds = m_IsTroops ? Sort(*TroopDataManager::Instance(), player.m_AllTroopData.m_AllOwnedTroops)
                         : Sort(*BuildingDataManager::Instance(), player.m_AllBuildingData.m_AllOwnedBuildings);
    m_Empty->SetActive(m_Kinds.empty());
    // Rounds up: 11 kinds at 5 in a row give (11 + 4) / 5 = 3 rows, and none give 0.
    int rows = (int(m_Kinds.size()) + m_ItemsInRow - 1) / m_ItemsInRow;
    m_List->Show(rows, To<&UI_Inventory_List::FillRow>(this));
}

void UI_Inventory_List::FillRow(SceneObject& row, int index)
{
    for (int i = 0; i < m_ItemsInRow; ++i) {
        // With 11 kinds, row 2 begins at kind 10; its first cell is shown and the other four are
        // hidden.
        size_t kind = size_t(index * m_ItemsInRow + i);
        auto item = row.Child(i);
        item->SetActive(kind < m_Kinds.size());
        if (kind < m_Kinds.size())
            item->Get<UI_Inventory_ItemScript>()->Show(m_Kinds[kind], m_IsTroops, m_Kinds[kind] == m_Chosen);
    }
}

void UI_Inventory_List::Refresh()
{
    m_List->Refresh();
    // Before the first choice the card has no item whose counts it could renew.
    if (!m_Chosen.empty())
        m_Card->ResetUIState();
}

void UI_Inventory_List::Choose(const std::string& name)
{
    m_Chosen = name;
    // Kind 7 at 5 in a row lies in row 1, column 2. The name has to be one of m_Kinds, or the
    // position would be past the end.
    auto kind = int(std::ranges::find(m_Kinds, name) - m_Kinds.begin());
    m_List->PutBelow(kind / m_ItemsInRow, Rect::Of(m_Card->Object()));
    m_Card->MapItemInfo(name, m_IsTroops, kind % m_ItemsInRow);
    // FillRow compares with m_Chosen, so this moves the mark from the old cell to the new.
    m_List->Refresh();
}
