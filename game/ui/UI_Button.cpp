/*
 * Gives the engine's button a backing, an icon and a label that react together. DoStateTransition
 * picks a tint, a picture or an animation for a new state. Colours lie in two layers:
 * SetAffordable and SetTextColor set a part's own colour, while the states fade a tint over it, so
 * both can hold at once. The state code checks for parts that are not bound; the setters for texts
 * and sprites expect theirs to be there.
 */
#include "game/ui/UI_Button.h"
#include "engine/motion/Animator.h"
#include "game/core/Global_GameSettings.h"

COMPONENT(UI_Button);

Fields UI_Button::Bound()
{
    return Button::Bound()
        + Fields { OPTIONAL(text), OPTIONAL(backingImage), OPTIONAL(iconImage), OPTIONAL(replaceBackingImage),
              OPTIONAL(replaceIconImage), FIELD(replaceOutline) };
}

void UI_Button::ShowCondition(std::string_view condition, bool isPrice)
{
    constexpr float PriceSize = 44, GoalSize = 30;
    // A price gets size 44 and the icon, a goal size 30 and no icon. Each call sets both, so a
    // button can change between the two.
    text->SetFontSize(isPrice ? PriceSize : GoalSize);
    text->SetText(condition);
    iconImage->Object().SetActive(isPrice);
}

// ---- Sprites

void UI_Button::ChangeBackingSprite(Ref<Sprite> sprite)
{
    if (sprite)
        backingImage->SetSprite(sprite);
}

void UI_Button::ChangeIconSprite(Ref<Sprite> sprite)
{
    if (sprite)
        iconImage->SetSprite(sprite);
}

void UI_Button::ToggleBackingSprite(bool useReplacement)
{
    // The first call stores the sprite and the label's outline together. A backing set later with
    // ChangeBackingSprite is not stored: switching back restores the first one.
    if (!m_SwapBackingImage) {
        m_SwapBackingImage = backingImage->GetSprite();
        m_SwapOutline = text->OutlineColour();
    }
    ChangeBackingSprite(useReplacement ? replaceBackingImage : m_SwapBackingImage);
    // With an alpha of 0 there is no replacement, and the outline is left alone in both
    // directions.
    if (replaceOutline.a > 0)
        text->SetOutlineColour(useReplacement ? replaceOutline : m_SwapOutline);
}

void UI_Button::ToggleIconSprite(bool useReplacement)
{
    // Stored apart from the backing, so that each can be switched without the other.
    if (!m_SwapIconImage)
        m_SwapIconImage = iconImage->GetSprite();
    ChangeIconSprite(useReplacement ? replaceIconImage : m_SwapIconImage);
}

void UI_Button::ShowAsTab(bool isChosen, const Colour& label, float height)
{
    // The replacement is the look of the tabs that are not chosen; the chosen one has the original
    // backing.
    ToggleBackingSprite(!isChosen);
    SetTextColor(label);
    Rect::Of(Object())->SetHeight(height);
    m_HighlightedColour = isChosen ? m_NormalColour : Lighter; // it is one with its panel, also under the mouse
    // A changed state colour shows only with a transition. Running the current state again updates
    // a tab that the mouse is already on.
    DoStateTransition(GetState(), false);
}

// ---- States

void UI_Button::SetAffordable(bool affordable)
{
    // Sets own colours only. Whether the button can be pressed, and its tint, stay as they are.
    auto settings = Global_GameSettings::Instance();
    const Colour& colour = affordable ? settings->m_OriginalButtonColor : settings->m_DarkenedButtonColor;
    for (auto& image : { backingImage, iconImage })
        if (image)
            image->SetColour(colour);
    if (text)
        text->SetColour(affordable ? settings->m_OriginalButtonFontColor : settings->m_DarkenedButtonFontColor);
}

void UI_Button::DoStateTransition(State state, bool instant)
{
    if (!Object().IsShown())
        return;
    Look look = LookOf(state);
    switch (m_Transition) {
    case Transition::None:
        return;
    case Transition::Tint:
        StartColorTween(look.colour, instant);
        // Comes after the tween: backing and label get a new target, while the icon keeps the
        // disabled colour.
        if (state == State::Disabled)
            FadeFace(instant);
        return;
    case Transition::Picture:
        if (auto target = TargetImage())
            target->SetOverrideSprite(look.sprite);
        return;
    case Transition::Animation:
        StartColorTween(look.colour, instant);
        return TriggerAnimation(look.trigger);
    }
}

void UI_Button::StartColorTween(const Colour& targetColor, bool instant)
{
    float seconds = instant ? 0 : m_FadeDuration;
    // The mouse gives white cards a colour in which a blue picture would turn green.
    bool isForCard = backingImage && GetState() == State::Highlighted;
    // Under the mouse, icon and label keep the normal tint if there is a backing to show the
    // highlight. Without one they have to show it themselves.
    Colour inFront = isForCard ? LookOf(State::Normal).colour : targetColor;
    if (backingImage)
        backingImage->FadeTint(targetColor, seconds);
    if (iconImage)
        iconImage->FadeTint(inFront, seconds);
    if (text)
        text->FadeTint(inFront, seconds);
}

// What can't be pressed has no colour: only the pale body under its face is left, with a pale label.
void UI_Button::FadeFace(bool instant)
{
    float seconds = instant ? 0 : m_FadeDuration;
    if (backingImage)
        backingImage->FadeTint(Colour().WithAlpha(0), seconds);
    if (text) {
        const Colour pale = Colour::Bytes(154, 145, 131), &own = text->GetColour();
        // A tint multiplies the label's own colour, so the factor is target divided by own: from
        // 0.3 to 0.6 it is 2. The floor of 0.05 prevents a division by zero and limits the factor
        // for 0.6 to 12.
        auto turn = [](float from, float to) { return to / std::max(from, 0.05f); }; // dark labels are lit up
        text->FadeTint({ turn(own.r, pale.r), turn(own.g, pale.g), turn(own.b, pale.b) }, seconds);
    }
}

void UI_Button::TriggerAnimation(std::string_view triggername)
{
    auto animator = Object().Get<Animator>();
    if (!animator || triggername.empty())
        return;
    // A trigger still waiting from an earlier state could otherwise play after the new one.
    for (const auto& trigger : { m_NormalTrigger, m_PressedTrigger, m_HighlightedTrigger, m_DisabledTrigger })
        animator->ResetTrigger(trigger);
    animator->SetTrigger(triggername);
}
