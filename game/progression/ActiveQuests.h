#pragma once
#include "game/core/Singleton.h"
#include <array>

// The three quests that the player has at a time. A slot that a collected reward has freed gets a new one.
class ActiveQuests : public Singleton<ActiveQuests> {
public:
    static constexpr int SlotCount = 3;

    // Prefers the quests that were completed least often.
    void PopulateQuests();

    // Whether a slot holds a quest that the player has not seen yet.
    bool HasQuestChanged(int index) const { return m_QuestsChanged.at(index); }
    void SetQuestChanged(int index, bool value) { m_QuestsChanged.at(index) = value; }

private:
    void OnEnable() override;

    std::array<bool, SlotCount> m_QuestsChanged {};
};
