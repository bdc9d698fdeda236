#pragma once
#include "engine/ui/Button.h"
#include "game/ui/UI_TextmeshWithUnderlay.h"

// The button of every screen: its backing, icon and label are tinted together, under the mouse the backing alone.
class UI_Button : public Button {
public:
    void OnClick(Callback<> action) { Clicked.Add(std::move(action)); }
    void OnRemove(const Callback<>& action) { Clicked.Remove(action); }
    void OnRemoveAll() { Clicked.RemoveAll(); } // those bound in the template stay

    void SetText(std::string_view label) { text->SetText(label); }
    void SetText(int value) { text->SetText(value); }
    void SetTextColor(const Colour& colour) { text->SetColour(colour); }
    void SetActive(bool isEnable) { Object().SetActive(isEnable); }
    // Shows whether what it buys can be bought now. It can be pressed all the same, and then says what is missing.
    void SetAffordable(bool affordable);

    // What it costs, beside its currency's icon, or in smaller letters what has to be done first.
    void ShowPrice(std::string_view price) { ShowCondition(price, true); }
    void ShowGoal(std::string_view goal) { ShowCondition(goal, false); }

    // No sprite changes nothing.
    void ChangeBackingSprite(Ref<Sprite> sprite);
    void ChangeIconSprite(Ref<Sprite> sprite);
    // Between the sprite that was there at the first call and the replacement.
    void ToggleBackingSprite(bool useReplacement);
    void ToggleIconSprite(bool useReplacement);
    void ShowAsTab(bool isChosen, const Colour& label, float height); // one of a row

    Ref<UI_TextmeshWithUnderlay> text;
    Ref<Image> backingImage, iconImage;
    Ref<Sprite> replaceBackingImage, replaceIconImage;
    Colour replaceOutline { 0, 0, 0, 0 }; // of the label on that backing; unseen: it keeps its own

    Fields Bound() override;

private:
    void ShowCondition(std::string_view condition, bool isPrice);
    void DoStateTransition(State state, bool instant) override;
    void StartColorTween(const Colour& targetColor, bool instant);
    void FadeFace(bool instant);
    void TriggerAnimation(std::string_view triggername);

    Ref<Sprite> m_SwapBackingImage, m_SwapIconImage;
    Colour m_SwapOutline;
};
