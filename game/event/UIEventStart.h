#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// Explains the tap event on a few pages, and counts down to it. Whoever closes it in time doesn't play.
class UIEventStart : public Component {
private:
    Fields Bound() override;
    void OnEnable() override;

    void OnClickLeft() { ShowContent(myCurrentIndex - 1); }
    void OnClickRight() { ShowContent(myCurrentIndex + 1); }
    void ShowContent(int index);
    void UpdateIndexs();

    void OnClickLeaderBoard();
    void OnClickGameStart();
    Routine CountDown();
    void SetCounter(int count);

    Ref<Text> myLbl_EventName, myLbl_Counter;
    Ref<SceneObject> myEventContent, m_Count; // what is shown before, and while it counts
    Ref<SceneObject> myContentTrans; // the pages, side by side
    std::vector<Ref<Image>> myImg_Content, myLst_Indexs; // the pages, and the dots that stand for them
    Ref<Sprite> myIndexON, myIndexOFF;
    Ref<SceneObject> myLeftButton, myRightButton;
    int myCurrentIndex = 0;
};
