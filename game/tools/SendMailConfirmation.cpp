#include "game/tools/SendMailConfirmation.h"
#include "game/tools/AdminManager.h"

COMPONENT(SendMailConfirmation);

void SendMailConfirmation::OnEnable()
{
    Listen<&SendMailConfirmation::OnCancelButtonClicked>(cancelButton->Clicked);
    Listen<&SendMailConfirmation::OnSendButtonClicked>(sendButton->Clicked);
}

void SendMailConfirmation::Init(const MailStruct& mail)
{
    m_Mail = mail;
    itemIcon->SetSprite(mail.itemSprite);
    itemIcon->Object().SetActive(bool(mail.itemSprite));
    const auto& [en, ja, zh, zhtw, ko, id] = mail.message;
    std::string summary = fmt::format("ENV: <color={}>{}</color>\nRecipientId: {}\nRewardType: {}\n",
        mail.env == eHost::DEVELOPMENT ? "green" : "red", EnumName(mail.env), mail.recipientId,
        EnumName(mail.rewardType));
    if (!mail.technicalName.empty())
        summary += fmt::format("TechnicalName: {}\n", mail.technicalName);
    summary += fmt::format("Amount: {}\nExpiry Datetime: {}\n\n--- MESSAGE ---\nEN: {}\nJA: {}\nZH: {}\nZHTW: {}\nKO: "
                           "{}\nID: {}\n",
        mail.rewardAmount, mail.expiryDatetime, en, ja, zh, zhtw, ko, id);
    summaryText->SetText(summary);
    resultText->SetText("");
}

void SendMailConfirmation::OnSendButtonClicked()
{
    Start(Send());
}

Routine SendMailConfirmation::Send()
{
    constexpr double Readable = 0.5, Longer = 3;
    cancelButton->SetInteractable(false);
    sendButton->SetInteractable(false);
    Answer<Nothing> sent = co_await AdminManager::Instance()->m_Bucket->SendSingleMail(m_Mail);
    resultText->SetText(sent                  ? "Success!"
            : sent.outcome == Outcome::Absent ? "Sent failed.. Nobody there has this id."
                                              : "Sent failed..");
    co_await Seconds(sent ? Readable : Longer);
    OnCancelButtonClicked();
}

void SendMailConfirmation::OnCancelButtonClicked()
{
    AdminManager::Instance()->PopPanel("SendMailConfirmation");
}
