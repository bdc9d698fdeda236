#pragma once
#include "game/ui/UI_Button.h"
#include "game/ui/UI_Swipe.h"

// Pages of help. A tap on the picture turns to the next one, a swipe both ways, and after the last one comes the first.
class UI_Tutorial : public Component {
public:
    enum Topic { HQ, FACILITIES, BUILDINGS, TROOPS, INVENTORY }; // the first four like the build menu's tabs
    static void Open(Topic topic);

    Ref<SceneObject> ReturnTutorialAnchor() const; // what the tutorial's hand points at

private:
    Fields Bound() override
    {
        return { FIELD(m_CloseBtn), FIELD(m_ScrollRectContent), FIELD(m_Swipe), FIELD(m_Pages), FIELD(m_Dots),
            FIELD(m_TurnHere) };
    }
    void OnEnable() override;
    void ScrollToPage();
    void Turn(int pages);
    void SetPageNotation();

    Ref<UI_Button> m_CloseBtn, m_ScrollRectContent;
    Ref<UI_Swipe> m_Swipe;
    Ref<SceneObject> m_Pages, m_Dots; // side by side
    Ref<SceneObject> m_TurnHere; // above the words, which the hand would cover
    int m_CurrentPage = 0;
};
