/*
 * Fills in a tooltip, places it beside a control and asks for it to be hidden at the next touch.
 * SetTooltipData() has to run before PointAt(), which measures whichever of the two layouts is
 * active. From then on OnUpdate() watches for a touch that begins.
 */
#include "game/ui/UI_ZimzimTooltip.h"
#include "engine/base/Strings.h"
#include "engine/ui/Input.h"
#include "game/core/GlobalEvents/Screens.h"
#include "game/localisation/Global_Localisation.h"

COMPONENT(UI_ZimzimTooltip);

Fields UI_ZimzimTooltip::Bound()
{
    return { FIELD(m_NonFilterTooltip), FIELD(m_FilterTooltip), FIELD(m_TooltipText), FIELD(m_ImageRef), FIELD(m_Tail),
        FIELD(m_Gap) };
}

void UI_ZimzimTooltip::SetTooltipData(const std::string& localizationText, const Ref<Sprite>& refSprite)
{
    bool isLegend = Contains(localizationText, "FILTER");
    m_NonFilterTooltip->Object().SetActive(!isLegend);
    m_FilterTooltip->Object().SetActive(isLegend);
    m_TooltipText->SetText(Global_Localisation::GetText(localizationText));
    m_ImageRef->SetOverrideSprite(refSprite);
    m_FilledIn = Time::Frame();
}

void UI_ZimzimTooltip::PointAt(const Area& control)
{
    constexpr float Margin = 20, CornerRoom = 84; // to the screen's edge, and from a corner to the tail
    bool isLegend = m_FilterTooltip->Object().IsActiveSelf();
    auto own = Rect::Of(Object());
    auto around = Rect::Of(*Object().Parent());
    Area screen = around->Bounds(), target { around->ToLocal(control.min), around->ToLocal(control.max) };
    Vector2 size = (isLegend ? m_FilterTooltip : m_NonFilterTooltip)->Size();
    float gap = isLegend ? 0 : m_Gap, tail = m_Tail->Height();

    // y grows upwards. The legend prefers to be below, another tooltip only if the control is in
    // the upper half; both go above if the panel would come within Margin of the lower edge.
    bool isBelow = (isLegend || target.Middle().y > screen.Middle().y)
        && target.min.y - gap - tail - size.y > screen.min.y + Margin;
    float most = screen.max.x - Margin - size.x;
    // On a screen from -500 to 500, a panel 300 wide for a control at 450 would start at 300, and
    // is held at 180. The inner min keeps clamp's bounds in order when the panel is too wide for
    // the screen.
    float left = std::clamp(target.Middle().x - size.x / 2, std::min(screen.min.x + Margin, most), most);
    // In that example the tip moves from 450 to 396, 84 short of the panel's right edge. The panel
    // must be at least 168 wide, or these bounds cross.
    Vector2 tip(std::clamp(target.Middle().x, left + CornerRoom, left + size.x - CornerRoom),
        isBelow ? target.min.y - gap : target.max.y + gap);

    // It grows out of the tail's tip: that is its pivot.
    Vector2 pivot((tip.x - left) / size.x, isBelow ? 1 + tail / size.y : -tail / size.y);
    // The pivot lies off the panel by the tail's height: a panel 200 high with a tail of 20 has it
    // at 1.1 when below the control, and at -0.1 when above.
    own->SetSize(size);
    own->SetPivot(pivot);
    own->SetPosition(tip);
    m_Tail->SetAnchors({ pivot, pivot });
    m_Tail->Object().SetLocalRotation(Math::Euler(0, 0, isBelow ? 0 : 180));
}

void UI_ZimzimTooltip::OnUpdate()
{
    if (m_FilledIn == Time::Frame())
        return; // by the very press that would close it
    for (const Touch& touch : Input::Touches())
        if (touch.phase == Touch::Phase::Began)
            return GlobalEvents::SendHideTooltip();
}
