#pragma once
#include "engine/assets/Assets.h"
#include "engine/ui/Sprite.h"
#include <array>

// Campaigns: maps of stages that are fought one after the other, each with its loot.

struct CampaignStageData {
    struct CampaignStageTroopData {
        int m_Rarity = 0;
        std::string m_TroopName;
        Ref<Sprite> m_TroopSprite;
    };

    std::string m_StageID;
    int m_StageIndex = 0;
    std::string m_StageName, m_StageDesc;
    bool m_StageOpened = false, m_FirstStarCleared = false, m_SecondStarCleared = false, m_ThirdStarCleared = false;
    // Copies of a stage share both lists.
    std::shared_ptr<std::vector<int>> m_LootArray;
    std::shared_ptr<std::vector<CampaignStageTroopData>> m_TroopList
        = std::make_shared<std::vector<CampaignStageTroopData>>();
};

struct CampaignMapData {
    void SetUnlocked(bool unlocked) { m_Unlocked = unlocked; }
    // A stage of index -1, "StageIDNotFound" and -1 where there is none.
    CampaignStageData GetCampaignStageDataFromIndex(int stageIndex) const;
    CampaignStageData GetCampaignStageDataFromID(std::string_view stageID) const;
    std::string GetStageIDFromIndex(int stageIndex) const;
    int GetStageIndexFromID(std::string_view stageID) const;

    std::string m_CampaignMapID;
    int m_CampaignMapIndex = 0;
    std::string m_CampaignMapTitle;
    std::vector<CampaignStageData> m_CampaignStageDataArray;
    bool m_Unlocked = false;
    int m_StarsEarned = 0, m_MaxStars = 0;
};

// What designers write of a campaign's stages. A place in each list belongs to one stage; where a list is too short,
// the stage counts as not found.
class CampaignStageDataScriptable : public DataAsset {
public:
    using Loot = std::array<int, 6>; // wata, flam, shado, winta, rok, coins

    Ref<TextAsset> GetMapFromStageID(std::string_view stageID) const; // else an empty one
    std::string GetStageIDFromIndex(int stageIndex) const; // else "StageIDNotFound"
    Loot LootFromStageID(std::string_view stageID) const; // else zeros
    Loot LootFromStageIndex(int stageIndex) const;

    std::vector<std::string> m_StageIDArray, m_StageNameArray, m_StageDescArray;
    std::vector<Ref<TextAsset>> m_MapTextAssetArray;
    std::vector<int> m_WataArray, m_FlamArray, m_ShadoArray, m_WintaArray, m_RokArray, m_CoinsArray;

private:
    Fields Bound() override;
};

// The campaigns themselves, written the same way.
class CampaignMapDataScriptable : public DataAsset {
public:
    std::string GetNameFromID(std::string_view campaignID) const; // else nothing
    Ref<CampaignStageDataScriptable> GetStageDataFromID(std::string_view campaignID) const; // else an empty table
    int GetStageDataCountFromID(std::string_view campaignID) const; // else -1
    std::string GetCampaignIDFromIndex(int campaignIndex) const; // else "CampaignIDNotFound"

    std::vector<std::string> m_CampaignIDArray, m_CampaignNameArray;
    std::vector<Ref<CampaignStageDataScriptable>> m_StageDataArray;

private:
    Fields Bound() override
    {
        return { FIELD(m_CampaignIDArray), FIELD(m_CampaignNameArray), FIELD(m_StageDataArray) };
    }
};
