#pragma once
#include "game/tools/Bucket.h"
#include "game/ui/UI_Button.h"

// Shows once more what goes to whom, and sends it.
class SendMailConfirmation : public Component {
public:
    void Init(const MailStruct& mail);

private:
    Fields Bound() override
    {
        return { FIELD(summaryText), FIELD(resultText), FIELD(itemIcon), FIELD(cancelButton), FIELD(sendButton) };
    }
    void OnEnable() override;
    void OnSendButtonClicked();
    void OnCancelButtonClicked();
    Routine Send();

    Ref<Text> summaryText, resultText;
    Ref<Image> itemIcon;
    Ref<UI_Button> cancelButton, sendButton;
    MailStruct m_Mail;
};
