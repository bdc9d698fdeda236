#pragma once
#include "engine/ui/Text.h"

// The text of every screen. It writes to one label, or to a label and a copy behind it.
class UI_TextmeshWithUnderlay : public Component {
public:
    void SetText(std::string_view text);
    void SetText(int number) { SetText(std::to_string(number)); }
    void SetText(int number, const Colour& colour);
    void SetTextColours(const Colour& colour); // the copy behind keeps its own
    void SetTextAlpha(float alpha);
    void CrossFadeColor(const Colour& tint, float seconds); // in real time

    void SetActive(bool isEnable) { Object().SetActive(isEnable); }
    bool IsActiveSelf() const { return Object().IsActiveSelf(); }
    bool isUseDefaultText();
    // Shows `textId` as it stands.
    void Initialise();

    // The widget's own text where neither is given.
    Ref<Text> m_Text, m_TextUnderlay, m_DefaultText;

private:
    Fields Bound() override;

    bool m_IsUseDefaultText = false;
    std::string textId;
};
