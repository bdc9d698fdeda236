#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"

// Explains what it stands on as soon as that is pressed.
class ZimzimTooltipTrigger : public Component, public PointerTarget {
public:
    void OnPointerDown(const PointerEvent& event) override;

private:
    Fields Bound() override { return { FIELD(m_LocalizationTextString), FIELD(m_RefImage), OPTIONAL(m_Beside) }; }

    std::string m_LocalizationTextString = "TEST"; // one with "FILTER" asks for the legend of the filters
    Ref<Image> m_RefImage; // its picture is shown with the text
    Ref<Rect> m_Beside; // what the tooltip leaves in sight, where that is more than the control
};
