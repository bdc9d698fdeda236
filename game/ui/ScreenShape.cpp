#include "game/ui/ScreenShape.h"
#include "engine/ui/Screen.h"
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

void ScreenShape::IsTallAspectRatioDevice()
{
    float shape = Screen::Shape();
    m_AspectMode = shape >= TallFrom ? ClosestAspectRatio::TALL
        : shape < TabletBelow        ? ClosestAspectRatio::TABLET
                                     : ClosestAspectRatio::REGULAR;
    bool isTall = m_AspectMode == ClosestAspectRatio::TALL;
    for (auto& bar : m_TallBars)
        bar->Object().SetActive(isTall);
    float margin = isTall ? TallMargin : 0;
    float inwards = margin - std::exchange(m_Margin, margin);
    auto move = [](const Ref<Rect>& rect, float way) { rect->SetPosition(rect->Position() + Vector2(0, way)); };
    for (auto& rect : m_MovesDown)
        move(rect, -inwards);
    for (auto& rect : m_MovesUp)
        move(rect, inwards);
    PlaceMessages();
}

void ScreenShape::OnUpdate()
{
    // They would cover the title of an open screen. In wide windows they are over the island, beside it.
    bool atFoot = !Screen::IsWide() && UI_Panel::HasInstance() && UI_Panel::Instance()->IsPopUpShowing();
    if (std::exchange(m_MessagesAtFoot, atFoot) != atFoot)
        PlaceMessages();
}

void ScreenShape::PlaceMessages()
{
    constexpr float BelowCounters = 366, BesideThem = 136, AboveFoot = 30; // from the edge
    float side = m_MessagesAtFoot ? 0 : 1;
    m_Messages->SetAnchors({ { 0.5f, side }, { 0.5f, side } });
    m_Messages->SetPivot({ 0.5f, side });
    float fromTop = m_Margin + (Screen::IsWide() ? BesideThem : BelowCounters);
    m_Messages->SetPosition({ 0, m_MessagesAtFoot ? AboveFoot : -fromTop });
}

bool ScreenShape::IsPositionTappable(const Vector2& screenPos) const
{
    auto covers = [&](const Ref<Rect>& rect) { return rect && rect->Contains(screenPos); };
    return std::none_of(m_Covers.begin(), m_Covers.end(), covers)
        && !(PlayerUIManager::Instance()->IsBuildMenuOpen() && covers(m_OpenMenu))
        && (m_AspectMode != ClosestAspectRatio::TALL || std::none_of(m_TallBars.begin(), m_TallBars.end(), covers));
}
