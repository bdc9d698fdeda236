#pragma once
#include "engine/ui/Canvas.h"
#include "game/online/MailObject.h"
#include "game/ui/UI_Button.h"

class UI_Mail_ItemBar;

// The mailbox: a row for each letter that waits. Their presents can be taken one by one or all at once.
class UI_Mail : public Component {
public:
    void Init(); // called once, right after opening
    void ClaimItem(UI_Mail_ItemBar& letter);
    void ClaimAllItem();

private:
    using Letters = std::vector<Ref<UI_Mail_ItemBar>>;

    Fields Bound() override;
    void OnEnable() override;
    void OnDisable() override;
    Routine Fetch();
    void PopulateMail(const MailList& letters);
    void ShowPicture(std::string_view textId);
    void SetNoMail() { ShowPicture("MENU_MAIL_NO_MAIL"); }
    void TellStore();
    void ShowWhetherEmpty();
    void ShowRest();
    Routine SendOff(Letters paid);

    Ref<UI_Button> m_ClaimAllBtn;
    Ref<Rect> m_List; // the window that the letters are seen through
    Ref<SceneObject> m_ScrollRectContent, m_Letters; // the rows' parent; what is seen only while there are some
    Ref<UI_Mail_ItemBar> m_MailItemTemplate;
    Ref<Group> m_Picture; // in place of letters
    Ref<SceneObject> m_Confetti; // when all have been collected
    Ref<UI_TextmeshWithUnderlay> m_TextLoading;

    Letters m_ItemList; // those whose presents are still there
    bool m_IsInit = false; // the list has arrived
    bool m_HasMore = false; // than can be shown at once
    bool m_IsMailClaimed = false, m_HasExpiredMail = false; // which the store doesn't know yet
};
