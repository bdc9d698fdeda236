#pragma once
#include "engine/ui/InputField.h"
#include "game/tools/WebPicture.h"
#include "game/ui/UI_Button.h"

// Tries the publisher's services out: log in and out, send a score, open the event or the leaderboard.
class OrlundSample : public Component {
private:
    Fields Bound() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnClickButton();
    void OnClickEvent();
    void OnClickCloseEvent();
    void OnSendScore();
    void OnShowLeaderBoard();

    Routine ChangeLogin();
    void UpdateAll();
    void ShowEventBanner();
    void EnterEvent();

    Ref<UI_Button> myBtn_Login, myBtn_Event, m_CloseEvent, m_SendScore, m_Leaderboard;
    Ref<SceneObject> m_LoginBanner;
    Ref<WebPicture> m_EventBanner;
    Ref<Text> myKAVELID, myRUSKToken, mylbl_Region, mylbl_PaidUser;
    Ref<InputField> myInputScore;
    Ref<SceneObject> myPopUp_Event;
    std::optional<bool> m_ShownLogin; // none until the publisher's services are there
    bool m_IsBusy = false; // one login at a time
};
