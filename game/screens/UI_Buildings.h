#pragma once
#include "game/screens/UI_ItemRow.h"
#include "game/screens/UI_ItemTab.h"
#include "game/world/BuildingUnlockData.h"

// The build menu's tab of buildings.
class UI_Buildings : public UI_ItemTab<UI_Buildings, BuildingUnlockData> {
    const std::vector<BuildingUnlockData>& Catalogue() const override;
    const ZimzimNumber& Price() const override;
    bool Passes(const BuildingUnlockData& building, const ItemFilter& filter) const override;
    void FillRow(SceneObject& row, const BuildingUnlockData& building) override;
    std::string_view WhyEmpty() const override { return "FILTER_NORESULT_BUILDING"; }
};

// One of them. It is paid for when its place on the island is confirmed.
class UI_Buildings_ItemBar : public UI_ItemRow {
public:
    void Initialise(const BuildingUnlockData& unlockData);

private:
    void ShowInfo() override;
    void Buy() override;

    BuildingUnlockData m_UnlockData;
};
