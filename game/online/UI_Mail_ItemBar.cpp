/*
 * Shows one letter with its present, pays it, and plays what is seen of the row afterwards. A
 * click goes to the UI_Mail, which calls ClaimReward and then, by its result, Open or SlideBack;
 * when all are claimed at once, the paid rows get CloseUp, and those in sight FlyAway before it.
 * The plate moves or vanishes by itself, while the row keeps its height until CloseUp shrinks it
 * and then destroys it.
 */
#include "game/online/UI_Mail_ItemBar.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Afterimage.h"
#include "game/core/PrefabDataManager.h"
#include "game/core/TimeUtility.h"
#include "game/core/ZimzimNumber.h"
#include "game/economy/FloatingTextFXScript.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/MailManager.h"
#include "game/online/UI_Mail.h"
#include "game/online/UI_Mail_Present.h"
#include "game/player/Rewards.h"

COMPONENT(UI_Mail_ItemBar);

Fields UI_Mail_ItemBar::Bound()
{
    return { FIELD(m_Plate), FIELD(m_Tile), FIELD(m_Icon), FIELD(m_Flash), FIELD(m_TextAmount), FIELD(m_TextSender),
        FIELD(m_TextMessageWithSender), FIELD(m_TextMessageMiddle), FIELD(m_TextTimeLeft), FIELD(m_Sender),
        FIELD(m_Rim), FIELD(m_CollectButton), FIELD(m_Present), FIELD(m_Gain), FIELD(m_LastDayColour) };
}

void UI_Mail_ItemBar::OnEnable()
{
    Listen<&UI_Mail_ItemBar::OnCollectClicked>(m_CollectButton->Clicked);
}

void UI_Mail_ItemBar::Init(const MailObject& mail, UI_Mail& parent)
{
    constexpr int64_t Day = 86400;
    // Indexed by the numeric value of rewardType, so the order has to follow RewardTypeEnum, and a
    // new kind needs an entry here.
    constexpr size_t TileColours[] = { 2, 1, 2, 3, 0, 6 }; // by the kind of present
    m_Mail = mail;
    m_Parent = &parent;
    auto pictures = PrefabDataManager::Instance();
    m_Icon->SetSprite(pictures->GetIconSprite(mail.rewardType, mail.rewardTechnicalName));
    m_Tile->SetSprite(pictures->GetTileSprite(TileColours[size_t(mail.rewardType)]));
    constexpr float LettersBelowTile = 8; // more of them are smaller
    std::string amount = fmt::format("x{}", mail.rewardAmount);
    m_TextAmount->SetText(amount);
    // "x1000000" has 8 letters and keeps its size, "x1000000000" has 11 and gets 8/11 of it. The
    // present size is what is scaled, so a second Init would shrink the text again.
    m_TextAmount->SetFontSize(m_TextAmount->FontSize() * std::min(1.0f, LettersBelowTile / float(amount.size())));

    // A sender of "-1" stands for none: his line is hidden, and the message goes into the middle
    // text instead.
    bool isShowSender = mail.senderId != "-1";
    m_Sender->SetActive(isShowSender);
    m_TextMessageMiddle->Object().SetActive(!isShowSender);
    constexpr size_t MostBytes = 300; // far more than a row has room for; the store may have sent a megabyte
    m_TextSender->SetText(mail.senderName.substr(0, MostBytes));
    (isShowSender ? m_TextMessageWithSender : m_TextMessageMiddle)->SetText(mail.message.substr(0, MostBytes));

    int64_t left = mail.expiryTimestamp - int64_t(TimeUtility::GetCurrentUnixTimestamp());
    m_TextTimeLeft->SetText(GetTimeLeft(left));
    if (left < Day)
        m_TextTimeLeft->SetColour(m_LastDayColour);
}

std::string UI_Mail_ItemBar::GetTimeLeft(int64_t totalSeconds)
{
    constexpr std::pair<int64_t, const char*> Units[]
        = { { 86400, "MENU_MAIL_DAYSLEFT" }, { 3600, "MENU_MAIL_HOURSLEFT" }, { 60, "MENU_MAIL_MINSLEFT" } };
    // The largest unit that fits wins, rounded down: 90000 seconds give 1 day, 7199 give 1 hour.
    // Below 60 no unit fits, and the seconds themselves are shown.
    for (auto [seconds, text] : Units)
        if (totalSeconds >= seconds)
            return Global_Localisation::GetText(text, totalSeconds / seconds);
    return Global_Localisation::GetText("MENU_MAIL_SECSLEFT", totalSeconds);
}

// ---- Collecting

void UI_Mail_ItemBar::OnCollectClicked()
{
    m_Parent->ClaimItem(*this);
}

bool UI_Mail_ItemBar::ClaimReward()
{
    // GetReward stands last because it does the paying: an expired or already claimed letter must
    // be turned away before it. If it fails, the status stays as it was and the letter can be
    // tried again.
    if (!m_Mail.IsLive() || m_Mail.status == MailStatusEnum::CLAIMED
        || !Rewards::Instance()->GetReward(m_Mail.rewardType, m_Mail.rewardAmount, m_Mail.rewardTechnicalName))
        return false;
    // Set before the letter is handed to the MailManager, which thus gets it as claimed.
    m_Mail.status = MailStatusEnum::CLAIMED;
    MailManager::Instance()->SetClaimed(m_Mail);
    m_CollectButton->SetInteractable(false);
    return true;
}

void UI_Mail_ItemBar::Open()
{
    Start(OpenAndGo());
}

Routine UI_Mail_ItemBar::OpenAndGo()
{
    constexpr float Bright = 0.42f, FlashTime = 0.12f, Stay = 0.5f, FadeTime = 0.15f;
    m_Rim->SetActive(true);
    m_Flash->SetOpacity(Bright);
    Tween::Field(&m_Flash->Object(), "Image.m_Colour.a", 0, FlashTime);
    // Created under the mailbox and not under this row, so that it isn't lost when the row goes.
    Create(m_Present, &m_Parent->Object())->Init(m_Mail, m_Tile->Object().Position());
    co_await Seconds(Stay);
    Afterimage::Leave(m_Plate->Object(), FadeTime, 1);
    m_Plate->Object().SetActive(false);
    CloseUp();
}

void UI_Mail_ItemBar::CloseUp()
{
    constexpr float Time = 0.2f;
    Tween::Field(&Object(), "Rect.m_Size.y", 0, Time).OnEnd(To<&UI_Mail_ItemBar::Remove>(this));
}

void UI_Mail_ItemBar::FlyAway(float seconds)
{
    constexpr float Away = 1200;
    Tween::Move(&m_Plate->Object(), Vector3(Away, 0, 0), seconds).With(Easing::In);
    auto gain = Create(m_Gain, &m_Parent->Object());
    // The gain starts where the tile is but belongs to the mailbox, so it doesn't fly off with the
    // plate.
    gain->Object().SetPosition(m_Tile->Object().Position());
    gain->SetText(m_Mail.rewardType == RewardTypeEnum::KOINS ? ZimzimNumber(m_Mail.rewardAmount).GetBigNumberFormat()
                                                             : std::to_string(m_Mail.rewardAmount));
    gain->SetIcon(m_Icon->GetSprite());
}

void UI_Mail_ItemBar::SlideBack()
{
    constexpr float Aside = 160, Time = 0.2f;
    // The plate is put 160 to the side at once and glides back to its place from there.
    m_Plate->SetPosition({ Aside, 0 });
    Tween::Move(&m_Plate->Object(), Vector3(0), Time);
}
