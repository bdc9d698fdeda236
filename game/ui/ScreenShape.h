#pragma once
#include "engine/motion/Tween.h"
#include "engine/ui/Rect.h"
#include "game/core/Singleton.h"

enum class ClosestAspectRatio { TABLET, REGULAR, TALL };

// Which shape the player's screen has, what that moves, and which part of it belongs to the island.
class ScreenShape : public Singleton<ScreenShape> {
public:
    // Whether a touch there is meant for the island. Open screens are not part of this question.
    bool IsPositionTappable(const Vector2& screenPos) const;

    static bool IsTablet();
    ClosestAspectRatio m_AspectMode = ClosestAspectRatio::REGULAR; // screens choose their layouts by it
    float Margin() const { return m_Margin; } // by which all stands further in on tall screens

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnUpdate() override;
    void IsTallAspectRatioDevice(); // finds the shape and lays the HUD out for it
    static float FindMessageHeight();
    void PlaceMessages();
    void MoveMessages(); // unseen: the way may lead across a dialog that opens

    std::vector<Ref<Rect>> m_Covers; // of the island: bars, counters, panels
    Ref<Rect> m_OpenMenu; // covers it while the build menu is open
    std::vector<Ref<Rect>> m_TallBars; // above and below, on tall screens only

    // What stands further in on tall screens.
    std::vector<Ref<Rect>> m_MovesDown, m_MovesUp;
    float m_Margin = 0; // by how much they do now
    Ref<Rect> m_Messages;
    float m_MessageHeight = 0; // above the lower edge, or less than 0: below the upper one
    std::optional<Tween> m_Moving; // of the messages
};
