#pragma once
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"

class Troop_DataScript;

// A bubble over a troop or a house. Pressed in time, it pays.
class UI_SpeechBubble : public Component, public PointerTarget {
public:
    void Initialize(Ref<Troop_DataScript> troop, float lifeTime); // no troop: it is a house's

private:
    Fields Bound() override;
    void OnAwake() override;
    void OnUpdate() override;
    void OnDestroy() override;
    void OnPointerDown(const PointerEvent& event) override;
    void PaySeasonalCurrency();
    void PayKoins();
    void Leave(); // its troop may speak again

    Ref<Image> m_DisplayImage;
    Ref<Animator> m_Animator;
    std::vector<Ref<Sprite>> m_SpeechSprite; // outside of seasons
    Ref<Troop_DataScript> m_Troop;
    float m_SpeechBubbleLifetime = 0; // seconds left
};
