#pragma once
#include "game/core/Singleton.h"

class ModelMotion;
class ParticleSystem;

// Turns touches on the island into Koins: every finger that comes down counts, and all of a frame are paid together.
// Quick taps fill a meter that the HQ's head shows.
class TappingManager : public Singleton<TappingManager> {
public:
    float GetTapMeter() const { return m_TapMeter; }
    float GetMaxTapMeter() const { return m_MaxTapMeter; }
    bool IsTapMeterDecreasing() const { return m_TapMeterDecreasing; }
    void SetBlockTaps(bool block) { m_BlockTaps = block; }

    int m_TapsPerSession = 0; // since somebody last took them
    int m_TapAdsIncrement = 10; // each time the sum of it comes to 100, an advert may be shown

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnUpdate() override;

    void TakeTaps();
    void Zimzim(const Vector2& tapPoint); // one tap
    void CountForAdverts();
    void PayTaps();
    void DrainMeter();
    void UpdateTapRate();

    Ref<ModelMotion> m_ZimzimHead; // is squeezed by each tap
    Ref<ParticleSystem> m_TapRatePsys, m_CoinWaterfall;
    float m_MinTapRate = 5, m_MaxTapRate = 12, m_MaxParticles = 60; // taps a second from and up to which it rains
    float m_TapRateDecay = 0.96f, m_TapRateToKill = 0.5f; // a frame; taps a second
    float m_MaxTapMeter = 100;

    std::vector<Vector2> m_TapPositions; // of this frame
    float m_TapMeter = 0, m_TapsPerSecond = 0; // the latter is the peak, and falls
    float m_TapsPerSecondTimeElapsed = 0, m_TapHeadTimeElapsed = 0;
    int m_TapsCounter = 0; // in the present second
    int m_TapAdsCount = 0;
    bool m_TapHeadActive = false, m_TapMeterDecreasing = false, m_TapRatePsysStarted = false, m_BlockTaps = false;
};
