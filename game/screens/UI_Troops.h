#pragma once
#include "game/screens/UI_ItemRow.h"
#include "game/screens/UI_ItemTab.h"
#include "game/troops/TroopUnlockData.h"

// The build menu's tab of the troops that barracks open.
class UI_Troops : public UI_ItemTab<UI_Troops, TroopUnlockData> {
    const std::vector<TroopUnlockData>& Catalogue() const override;
    const ZimzimNumber& Price() const override;
    bool HasAnythingToSell() const override;
    bool IsListed(const TroopUnlockData& troop) const override;
    bool Passes(const TroopUnlockData& troop, const ItemFilter& filter) const override;
    void FillRow(SceneObject& row, const TroopUnlockData& troop) override;
    std::string_view WhyEmpty() const override;
};

// One of them. It comes to the island as soon as the player has said yes.
class UI_Troops_ItemBar : public UI_ItemRow {
public:
    void Initialise(const TroopUnlockData& unlockData);

private:
    void ShowInfo() override;
    void Buy() override;

    TroopUnlockData m_UnlockData;
};
