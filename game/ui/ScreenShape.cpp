/*
 * Sorts the screen into tablet, regular or tall by height over width, shifts parts of the HUD
 * inwards on tall ones, and keeps the short messages clear of what else is shown. The shape is
 * found on enabling and at each resize; the message height is looked up at each update, and a
 * change fades the messages out, moves them and fades them in. IsPositionTappable uses the same
 * shape to tell which touches are meant for the island.
 */
#include "game/ui/ScreenShape.h"
#include "engine/ui/Screen.h"
#include "game/event/EventManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(ScreenShape);

namespace {
constexpr float TallFrom = 2, TabletBelow = 1.5f; // height by width
constexpr float TallMargin = 131; // canvas units
}

Fields ScreenShape::Bound()
{
    return { FIELD(m_Covers), OPTIONAL(m_OpenMenu), FIELD(m_TallBars), FIELD(m_MovesDown), FIELD(m_MovesUp),
        FIELD(m_Messages) };
}

void ScreenShape::OnEnable()
{
    Singleton::OnEnable();
    Listen<&ScreenShape::IsTallAspectRatioDevice>(Screen::Resized);
    IsTallAspectRatioDevice();
}

bool ScreenShape::IsTablet()
{
    return Screen::Shape() < TabletBelow;
}

void ScreenShape::IsTallAspectRatioDevice()
{
    // A shape of 2.1 is tall, 1.78 regular and 1.33 tablet; exactly 2 is tall and exactly 1.5
    // regular.
    m_AspectMode = Screen::Shape() >= TallFrom ? ClosestAspectRatio::TALL
        : IsTablet()                           ? ClosestAspectRatio::TABLET
                                               : ClosestAspectRatio::REGULAR;
    bool isTall = m_AspectMode == ClosestAspectRatio::TALL;
    for (auto& bar : m_TallBars)
        bar->Object().SetActive(isTall);
    float margin = isTall ? TallMargin : 0;
    // Only the difference to the old margin is applied, so repeated calls don't add up: turning
    // tall gives 131, staying tall 0, turning back -131.
    float inwards = margin - std::exchange(m_Margin, margin);
    auto move = [](const Ref<Rect>& rect, float way) { rect->SetPosition(rect->Position() + Vector2(0, way)); };
    for (auto& rect : m_MovesDown)
        move(rect, -inwards);
    for (auto& rect : m_MovesUp)
        move(rect, inwards);
    m_MessageHeight = FindMessageHeight();
    PlaceMessages();
}

void ScreenShape::OnUpdate()
{
    // The exchange stores the new height and returns the old one, so a fade starts once per
    // change.
    if (float height = FindMessageHeight(); std::exchange(m_MessageHeight, height) != height)
        MoveMessages();
}

// They cover neither the title of an open screen nor a tap event and its banner. In wide windows they are over the
// island, beside all that.
float ScreenShape::FindMessageHeight()
{
    constexpr float BelowCounters = -366, BelowBanner = -610, BelowSmallBanner = -524, BesideThem = -136,
                    AboveFoot = 30, AboveArrow = 200;
    if (Screen::IsWide())
        return BesideThem;
    // The first match wins: an open pop-up outranks a running event.
    if (UI_Panel::HasInstance() && UI_Panel::Instance()->IsPopUpShowing())
        return AboveFoot;
    if (EventManager::isEventStart())
        return AboveArrow;
    if (!EventManager::HasBanner())
        return BelowCounters;
    return IsTablet() ? BelowSmallBanner : BelowBanner;
}

void ScreenShape::PlaceMessages()
{
    bool atFoot = m_MessageHeight > 0;
    float side = atFoot ? 0 : 1;
    m_Messages->SetAnchors({ { 0.5f, side }, { 0.5f, side } });
    m_Messages->SetPivot({ 0.5f, side });
    // The tall margin counts only at the upper edge: -366 becomes -497 there.
    m_Messages->SetPosition({ 0, atFoot ? m_MessageHeight : m_MessageHeight - m_Margin });
}

void ScreenShape::MoveMessages()
{
    constexpr float Away = 0.1f, Back = 0.15f; // seconds
    auto fade = [&](float opacity, float seconds) {
        return Tween::Field(&m_Messages->Object(), "Group.m_Opacity", opacity, seconds);
    };
    // PlaceMessages reads the height when the fade-out ends, so stopping an earlier fade loses no
    // move.
    if (m_Moving)
        m_Moving->Stop();
    m_Moving = fade(0, Away).OnEnd(To<&ScreenShape::PlaceMessages>(this)).Then(fade(1, Back));
}

bool ScreenShape::IsPositionTappable(const Vector2& screenPos) const
{
    auto covers = [&](const Ref<Rect>& rect) { return rect && rect->Contains(screenPos); };
    return std::none_of(m_Covers.begin(), m_Covers.end(), covers)
        && !(PlayerUIManager::Instance()->IsBuildMenuOpen() && covers(m_OpenMenu))
        && (m_AspectMode != ClosestAspectRatio::TALL || std::none_of(m_TallBars.begin(), m_TallBars.end(), covers));
}
