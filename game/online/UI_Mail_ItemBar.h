#pragma once
#include "game/online/MailObject.h"
#include "game/ui/UI_Button.h"

class FloatingTextFXScript;
class UI_Mail;
class UI_Mail_Present;

// A letter in the mailbox.
class UI_Mail_ItemBar : public Component {
public:
    void Init(const MailObject& mail, UI_Mail& parent);
    bool ClaimReward(); // once; false where there is nothing to pay

    // ---- What is seen of it
    void Open(); // the present leaps out, and the row goes
    void FlyAway(float seconds); // to the right; only what it has paid stays for a moment
    void SlideBack(); // it couldn't be paid
    void CloseUp(); // the rows below take its place

    static std::string GetTimeLeft(int64_t totalSeconds);

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnCollectClicked();
    Routine OpenAndGo();
    void Remove() { Object().Destroy(); }

    Ref<Rect> m_Plate; // all that is seen; the row itself is the room that it takes
    Ref<Image> m_Tile, m_Icon, m_Flash;
    Ref<UI_TextmeshWithUnderlay> m_TextAmount, m_TextSender, m_TextMessageWithSender, m_TextMessageMiddle,
        m_TextTimeLeft;
    Ref<SceneObject> m_Sender, m_Rim; // its line; a golden one while it is opened
    Ref<UI_Button> m_CollectButton;
    Ref<UI_Mail_Present> m_Present; // templates
    Ref<FloatingTextFXScript> m_Gain;
    Colour m_LastDayColour;

    MailObject m_Mail;
    Ref<UI_Mail> m_Parent;
};
