#pragma once
#include "engine/scene/Component.h"
#include "game/core/RewardTypeEnum.h"

// A letter that the game itself writes to the player.
struct IslandLetter {
    int m_HQLevel = 0; // that brings it; 0: the end of the tutorial
    RewardTypeEnum m_Present = RewardTypeEnum::GEMS;
    std::string m_Item; // a troop or building
    int m_Amount = 1;
    std::string m_TextId;

    Fields Bound();
    bool IsReached() const;
};

class IslandLetters : public DataAsset {
public:
    std::vector<IslandLetter> m_Letters;

    Fields Bound() override { return { FIELD(m_Letters) }; }
};

// Sends them one after the other, each when the player has come that far.
class LetterWriter : public Component {
    Fields Bound() override { return { FIELD(m_Table) }; }
    void OnStart() override;
    Routine Write();

    Ref<IslandLetters> m_Table;
};
