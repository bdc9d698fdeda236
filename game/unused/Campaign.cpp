/*
 * Finds campaign stages in two kinds of store. A played map searches its stage records by a stored
 * index or ID, while the designers' tables turn an ID into a place and read that same place in
 * parallel lists. The helpers report a miss as null or as a place beyond the end, and the public
 * methods turn this into a fallback value, so callers get no null.
 */
#include "game/unused/Campaign.h"

DATA_ASSET(CampaignStageDataScriptable);
DATA_ASSET(CampaignMapDataScriptable);

namespace {

// The item at a place; null beyond the list's ends.
template <class T> const T* At(const std::vector<T>& list, int index)
{
    // The sign is tested first, since a negative index cast to size_t would become huge. Of three
    // items, 2 gives the last, while 3 and -1 give null.
    return index >= 0 && size_t(index) < list.size() ? &list[size_t(index)] : nullptr;
}

int PlaceOf(const std::vector<std::string>& ids, std::string_view id) // beyond the end where there is none
{
    // The first of equal IDs wins. An unknown ID gives the list's size, so a parallel list read at
    // this place must not be longer than the ID list.
    return int(std::ranges::find(ids, id) - ids.begin());
}

const CampaignStageData* FindStage(const CampaignMapData& map, auto member, const auto& value, std::string_view what)
{
    // The member pointer chooses what is compared, so one search serves both indices and IDs. The
    // result points into the map's own list and is valid until that list changes.
    auto found = std::ranges::find(map.m_CampaignStageDataArray, value, member);
    if (found != map.m_CampaignStageDataArray.end())
        return &*found;
    Log::Info("CampaignDataManager: No {} Found.", what);
    Log::Info("CampaignDataManager: Returning Dummy Data");
    return nullptr;
}

CampaignStageData StageOrNone(const CampaignStageData* stage)
{
    CampaignStageData none;
    // A fresh record has index 0, which could pass for a real stage.
    none.m_StageIndex = -1;
    return stage ? *stage : none;
}

}

// ---- A campaign that is played

CampaignStageData CampaignMapData::GetCampaignStageDataFromIndex(int stageIndex) const
{
    // Compares the index stored in each stage, which need not be its position in the list.
    return StageOrNone(FindStage(*this, &CampaignStageData::m_StageIndex, stageIndex, "Stage Data"));
}

CampaignStageData CampaignMapData::GetCampaignStageDataFromID(std::string_view stageID) const
{
    return StageOrNone(FindStage(*this, &CampaignStageData::m_StageID, stageID, "Stage Data"));
}

std::string CampaignMapData::GetStageIDFromIndex(int stageIndex) const
{
    auto stage = FindStage(*this, &CampaignStageData::m_StageIndex, stageIndex, "Stage ID");
    return stage ? stage->m_StageID : "StageIDNotFound";
}

int CampaignMapData::GetStageIndexFromID(std::string_view stageID) const
{
    auto stage = FindStage(*this, &CampaignStageData::m_StageID, stageID, "Stage Index");
    return stage ? stage->m_StageIndex : -1;
}

// ---- The tables

Fields CampaignStageDataScriptable::Bound()
{
    return { FIELD(m_StageIDArray), FIELD(m_StageNameArray), FIELD(m_StageDescArray), FIELD(m_MapTextAssetArray),
        FIELD(m_WataArray), FIELD(m_FlamArray), FIELD(m_ShadoArray), FIELD(m_WintaArray), FIELD(m_RokArray),
        FIELD(m_CoinsArray) };
}

Ref<TextAsset> CampaignStageDataScriptable::GetMapFromStageID(std::string_view stageID) const
{
    // Static, so that it still exists when the caller uses the returned reference.
    static TextAsset none;
    auto map = At(m_MapTextAssetArray, PlaceOf(m_StageIDArray, stageID));
    // The place may exist and still hold an unset reference, hence two tests.
    return map && *map ? *map : Ref(&none);
}

std::string CampaignStageDataScriptable::GetStageIDFromIndex(int stageIndex) const
{
    if (auto id = At(m_StageIDArray, stageIndex))
        return *id;
    Log::Error("GetStageIDFromIndex: Stage ID Not Found");
    return "StageIDNotFound";
}

CampaignStageDataScriptable::Loot CampaignStageDataScriptable::LootFromStageID(std::string_view stageID) const
{
    return LootFromStageIndex(PlaceOf(m_StageIDArray, stageID));
}

CampaignStageDataScriptable::Loot CampaignStageDataScriptable::LootFromStageIndex(int stageIndex) const
{
    Loot loot {};
    // Stops a place beyond the last ID from finding amounts in longer lists.
    if (!At(m_StageIDArray, stageIndex))
        return loot;
    auto* amount = loot.begin();
    // The order must match that of Loot. With three IDs but two coin amounts, place 2 gives six
    // zeros, not five amounts and a zero.
    for (auto* list : { &m_WataArray, &m_FlamArray, &m_ShadoArray, &m_WintaArray, &m_RokArray, &m_CoinsArray }) {
        auto found = At(*list, stageIndex);
        if (!found)
            return {};
        *amount++ = *found;
    }
    return loot;
}

std::string CampaignMapDataScriptable::GetNameFromID(std::string_view campaignID) const
{
    auto name = At(m_CampaignNameArray, PlaceOf(m_CampaignIDArray, campaignID));
    return name ? *name : "";
}

Ref<CampaignStageDataScriptable> CampaignMapDataScriptable::GetStageDataFromID(std::string_view campaignID) const
{
    static CampaignStageDataScriptable none;
    auto stages = At(m_StageDataArray, PlaceOf(m_CampaignIDArray, campaignID));
    return stages && *stages ? *stages : Ref(&none);
}

int CampaignMapDataScriptable::GetStageDataCountFromID(std::string_view campaignID) const
{
    auto stages = At(m_StageDataArray, PlaceOf(m_CampaignIDArray, campaignID));
    // A known campaign without stages gives 0, which keeps it apart from the -1 of a miss.
    return stages && *stages ? int((*stages)->m_StageIDArray.size()) : -1;
}

std::string CampaignMapDataScriptable::GetCampaignIDFromIndex(int campaignIndex) const
{
    if (auto id = At(m_CampaignIDArray, campaignIndex))
        return *id;
    Log::Error("GetCampaignIDFromIndex: Campaign ID Not Found");
    return "CampaignIDNotFound";
}
