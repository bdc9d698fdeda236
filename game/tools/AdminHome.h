#pragma once
#include "engine/ui/InputField.h"
#include "game/player/eHost.h"
#include "game/ui/UI_Button.h"

class SendMail;

// The console's first page: letters to players, the list of all players, and their saves as files.
class AdminHome : public Component {
public:
    void OnSendMailBtnClicked();
    void OnGetUserIdBtnClicked(eHost env);
    void OnGetDataBtnClicked(eHost env);

    // Writes a page of the list, each entry as "users/AB12/", and answers the last player in it. The one that the page
    // before ended with comes first once more, and is left out. No answer where the disk refuses it.
    static std::optional<std::string> WriteUserId(
        const std::string& marker, const std::vector<std::string>& page, eHost env);

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnStart() override;
    Routine ListAllUserId(eHost env);

    Ref<UI_Button> sendMailBtn, getUserIdDevBtn, getUserIdLiveBtn, getDataDevBtn, getDataLiveBtn;
    Ref<InputField> defaultUserId;
    Ref<Text> m_State;
    Ref<SendMail> sendMail;
    bool m_IsListing = false;
};
