#pragma once
#include "engine/assets/Assets.h"
#include "game/economy/BoostType.h"

class BoostDataContainer;

// One boost as designers set it: how long it runs and rests, and what each of its levels does and costs. How it pays is
// up to its kind, below.
class BoostController : public DataAsset {
public:
    virtual BoostType GetBoostType() const = 0;
    virtual void Started(BoostDataContainer&, bool /*isResumed*/) {}
    virtual void Run(BoostDataContainer&, float /*seconds*/) {} // each frame while it is active
    virtual bool IsInstant() const { return false; } // rests as soon as it has started

    bool IsUnlocked() const; // by the HQ's level
    int GetActiveSeconds() const { return IsInstant() ? 0 : std::max(m_ActiveDurationStartSeconds, 0); }
    int GetCooldownSeconds() const { return std::max(m_CooldownDuration, 0); }
    int GetBoostEffect(int level) const; // 0 at level 0; beyond the last level its effect
    int GetBoostGemCost(int level) const; // of the next level
    int GetBoostMaxLevel() const { return int(m_BoostEffect.size()); }

    Fields Bound() override;

    int m_ActiveDurationStartSeconds = 300, m_CooldownDuration = 2700; // the rest begins when the boost ends
    int m_UnlockHQLevel = 150;

private:
    void OnLoaded() override;

    Ref<TextAsset> m_BoostUnlockData; // a line a level: its number, effect, gems
    std::vector<int> m_BoostEffect, m_BoostGemsCost;
};

// Whatever kind of boost the file names.
template <> Ref<BoostController> LoadReference<BoostController>(std::string_view path);

// Taps for the player; its effect is taps a second.
class AutoTapBoost : public BoostController {
public:
    BoostType GetBoostType() const override { return BoostType::BOOST_AUTOTAP; }
    void Started(BoostDataContainer&, bool isResumed) override;
    void Run(BoostDataContainer& boost, float seconds) override;

private:
    float m_UnpaidSeconds = 0;
};

// Pays so many taps at once.
class InstantKoinBoost : public BoostController {
public:
    BoostType GetBoostType() const override { return BoostType::BOOST_INSTANTKOINS; }
    void Started(BoostDataContainer& boost, bool isResumed) override;
    bool IsInstant() const override { return true; }
};

// Multiplies the Koins a tap; its effect is a percentage.
class ActiveKoinRateBoost : public BoostController {
public:
    BoostType GetBoostType() const override { return BoostType::BOOST_ACTIVEKOINSRATE; }
    void Started(BoostDataContainer& boost, bool isResumed) override;
};
