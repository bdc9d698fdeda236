/*
 * Runs the pop-up before a game: first the pages of explanation, then a countdown that ends in the
 * game itself. Enabling it fills in the event's name and the publisher's pictures. The arrows move
 * one strip of pages, and the dots and arrows follow the current index. The start button swaps the
 * pages for the counter and starts the routine that calls the EventManager and then takes the
 * panel away.
 */
#include "game/event/UIEventStart.h"
#include "engine/motion/Tween.h"
#include "game/event/EventManager.h"
#include "game/online/OrlundSDKManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UIEventStart);

Fields UIEventStart::Bound()
{
    return { FIELD(myLbl_EventName), FIELD(myLbl_Counter), FIELD(myEventContent), FIELD(m_Count), FIELD(myContentTrans),
        FIELD(myImg_Content), FIELD(myLst_Indexs), FIELD(myIndexON), FIELD(myIndexOFF), FIELD(myLeftButton),
        FIELD(myRightButton), ACTION(OnClickLeft), ACTION(OnClickRight), ACTION(OnClickLeaderBoard),
        ACTION(OnClickGameStart) };
}

void UIEventStart::OnEnable()
{
    myLbl_EventName->SetText(OrlundSDKManager::getCurrentEventName());
    // A page without a picture from the publisher keeps what the scene put on it. Where one came,
    // the page's own children are hidden, as they would lie over it.
    for (size_t page = 0; page < myImg_Content.size(); ++page)
        if (auto content = EventManager::Instance()->getContent(int(page))) {
            myImg_Content[page]->SetSprite(content);
            for (const auto& own : myImg_Content[page]->Object().Children())
                own->SetActive(false);
        }
    UpdateIndexs();
}

// ---- Pages

void UIEventStart::ShowContent(int index)
{
    constexpr float PageWidth = 680, Seconds = 0.25f;
    // Going left from the first page or right from the last stays there. Page 2 puts the strip at
    // x = -1360.
    myCurrentIndex = std::clamp(index, 0, int(myImg_Content.size()) - 1);
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
    Tween::Field(myContentTrans, "position.x", -PageWidth * float(myCurrentIndex), Seconds).With(Easing::InOut);
    UpdateIndexs();
}

void UIEventStart::UpdateIndexs()
{
    for (size_t page = 0; page < myLst_Indexs.size(); ++page)
        myLst_Indexs[page]->SetSprite(int(page) == myCurrentIndex ? myIndexON : myIndexOFF);
    myLeftButton->SetActive(myCurrentIndex > 0);
    myRightButton->SetActive(myCurrentIndex + 1 < int(myImg_Content.size()));
}

void UIEventStart::OnClickLeaderBoard()
{
    OrlundSDKManager::ShowLeaderboard();
}

// ---- Ready, steady

void UIEventStart::OnClickGameStart()
{
    myEventContent->SetActive(false);
    m_Count->SetActive(true);
    Start(CountDown());
}

Routine UIEventStart::CountDown()
{
    for (int count = 3; count > 0; --count) {
        SetCounter(count);
        co_await Seconds(1);
    }
    SetCounter(0);
    // As long as the START!! label takes to grow and fade out.
    co_await Seconds(0.3);
    EventManager::Instance()->StartPlayEvent();
    auto panel = UI_Panel::Instance();
    // PopPanel isn't told which panel to take, so this one is raised first in case another lies
    // over it.
    panel->Raise(&Object());
    panel->PopPanel();
}

void UIEventStart::SetCounter(int count)
{
    Ref<SceneObject> label = &myLbl_Counter->Object();
    if (count > 0) {
        myLbl_Counter->SetText(count);
        // Each number starts at 1.6 times its size and shrinks to normal, so that every second is
        // seen to beat.
        label->SetLocalScale(Vector3(1.6f));
        Tween::Scale(label, Vector3(1), 0.18f);
        SoundMusicManager::Tell(&SoundMusicManager::PlayUIHighlight);
        return;
    }
    myLbl_Counter->SetText("START!!");
    Tween::Scale(label, Vector3(1.2f), 0.3f);
    Tween::Field(label, "Text.m_Colour.a", 0, 0.3f).With(Easing::In);
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIUnlockFeedback);
}
