#pragma once
#include "engine/ui/Pointer.h"

class UI_Button;

enum class DebugButtonFunction {
    GIVE_MONEYGEMS,
    TAKE_MONEYGEMS,
    SET_CURRENTKOINS_NEGATIVE, // two malformed amounts, to see what they do
    GENERATE_NEGATIVE_KOINS,
    RESET_ACHIEVEMENTS,
    COMPLETE_ACHIEVEMENT,
    RARE_SPAWN,
};

// A cheat for developers: each press does what m_Function says. Works in the environment DEVELOPMENT only.
class DebugShowMeTheMoneyBtn : public Component, public PointerTarget {
public:
    void GiveBuilding(); // into the inventory

    // Without a button, a press on the object itself counts.
    int PointerWants() const override { return m_Button ? 0 : Clicks; }
    void OnPointerClick(const PointerEvent&) override { HandleClick(); }

private:
    Fields Bound() override;
    void OnEnable() override;
    bool IsAllowed() const;
    void HandleClick();
    void DebugAddGems();
    void DebugAddKoins(int multi);
    void TakeAll();
    void ResetAchievements();
    void CompleteAchievement();

    Ref<UI_Button> m_Button; // its object's own where none is given
    bool m_UseEvenInProduction = false; // works in every environment
    std::string m_AchievementCategoryID; // for COMPLETE_ACHIEVEMENT
    DebugButtonFunction m_Function = DebugButtonFunction::GIVE_MONEYGEMS;
};
