/*
 * Shows pages of help as a row that slides sideways. Taps and swipes both end in Turn, which moves
 * m_CurrentPage, the row and the dots together. The number of pages is read from the scene, not
 * fixed here.
 */
#include "game/progression/UI_Tutorial.h"
#include "engine/motion/Tween.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/PanelEnum.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_Tutorial);

void UI_Tutorial::Open(Topic topic)
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    // The topic is added to the first panel's number, so the help panels must follow one another
    // in PanelEnum in the order of Topic: TROOPS is the HQ's number plus 3.
    UI_Panel::Instance()->CreatePanel<UI_Tutorial>(PanelEnum(int(PanelEnum::UI_Tutorial_HQ) + topic));
}

void UI_Tutorial::OnEnable()
{
    Listen<&UI_Tutorial::ScrollToPage>(m_ScrollRectContent->Clicked);
    Listen<&UI_Tutorial::Turn>(m_Swipe->Swiped);
    SetPageNotation();
}

void UI_Tutorial::ScrollToPage()
{
    Turn(1);
}

void UI_Tutorial::Turn(int pages)
{
    constexpr float Seconds = 0.25f;
    int count = m_Pages->ChildCount(), before = m_CurrentPage;
    // Adding the count keeps the remainder from going negative: of 4 pages, one back from page 0
    // gives 3 % 4 = 3, and one on from page 3 gives 8 % 4 = 0.
    m_CurrentPage = (before + pages + count) % count;
    SoundMusicManager::Tell(m_CurrentPage < before ? &SoundMusicManager::PlayUIBack : &SoundMusicManager::PlayUIPopup);
    float width = Rect::Of(*m_Pages->Child(0))->Width();
    // The goal is worked out from the page and not from where the row is now, so quick turns still
    // end on a whole page.
    Tween::Field(m_Pages, "position.x", -width * float(m_CurrentPage), Seconds).With(Easing::InOut);
    SetPageNotation();
}

void UI_Tutorial::SetPageNotation()
{
    constexpr float Faint = 0.3f;
    for (int page = 0; page < m_Dots->ChildCount(); ++page)
        m_Dots->Child(page)->Get<Image>()->SetOpacity(page == m_CurrentPage ? 1 : Faint);
}

Ref<SceneObject> UI_Tutorial::ReturnTutorialAnchor() const
{
    // Once the last page is reached, the hand leads to the close button instead of on to the first
    // page.
    bool isLast = m_CurrentPage == m_Pages->ChildCount() - 1;
    return isLast ? &m_CloseBtn->Object() : m_TurnHere;
}
