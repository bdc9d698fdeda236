#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// A small panel that explains a control, with a tail towards it. The next press anywhere closes it.
class UI_ZimzimTooltip : public Component {
public:
    void SetTooltipData(const std::string& localizationText, const Ref<Sprite>& refSprite);
    void PointAt(const Area& control); // in pixels; stands below it, or above where it has no room there

private:
    Fields Bound() override;
    void OnUpdate() override;

    Ref<Rect> m_NonFilterTooltip, m_FilterTooltip; // the two layouts: a picture with its text, or the filters' legend
    Ref<Text> m_TooltipText;
    Ref<Image> m_ImageRef;
    Ref<Rect> m_Tail;
    float m_Gap = 38; // between the control and the tail's tip; the legend's touches what it explains

    int m_FilledIn = 0; // the frame
};
