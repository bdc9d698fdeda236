#include "game/tools/SendMail.h"
#include "engine/base/Strings.h"
#include "game/core/TimeUtility.h"
#include "game/player/Connection.h"
#include "game/tools/AdminManager.h"
#include "game/tools/SendMailConfirmation.h"

COMPONENT(SendMail);

namespace {

bool IsItem(RewardTypeEnum type)
{
    return type == RewardTypeEnum::TROOPS || type == RewardTypeEnum::BUILDINGS;
}

std::string ExpiryText(double unixTimestamp)
{
    std::tm moment = TimeUtility::GetUnixTimeStampToDateTime(unixTimestamp);
    return fmt::format("{:02}/{:02}/{} {:02}:{:02}:{:02}", moment.tm_mon + 1, moment.tm_mday, moment.tm_year + 1900,
        moment.tm_hour, moment.tm_min, moment.tm_sec);
}

}

Fields SendMail::Bound()
{
    return { FIELD(closeButton), FIELD(sendButton), FIELD(m_EnvButton), FIELD(m_TypeButton), FIELD(recipientInput),
        FIELD(itemIDInput), FIELD(amountInput), FIELD(expiryInput), FIELD(m_Messages), FIELD(m_Item), FIELD(itemIcon) };
}

void SendMail::OnEnable()
{
    Listen<&SendMail::OnCloseButtonClicked>(closeButton->Clicked);
    Listen<&SendMail::OnSendButtonClicked>(sendButton->Clicked);
    Listen<&SendMail::OnEnvClicked>(m_EnvButton->Clicked);
    Listen<&SendMail::OnTypeClicked>(m_TypeButton->Clicked);
    for (auto& field : { recipientInput, itemIDInput, amountInput, expiryInput })
        Listen<&SendMail::OnVerifyAllInput>(field->Changed);
    for (auto& field : m_Messages)
        Listen<&SendMail::OnVerifyAllInput>(field->Changed);
    Listen<&SendMail::OnExpiryLeft>(expiryInput->Submitted);
}

void SendMail::Init(const std::string& uid)
{
    constexpr double Week = 604800;
    constexpr const char* Messages[] = { "Here's a reward for you.", "これがあなたへの報酬です", "这是对你的奖励",
        "這是對你的獎勵", "여기에 대한 보상이 있습니다.", "Ini hadiah untukmu." };
    if (std::string recipient(Trim(uid)); !recipient.empty())
        recipientInput->SetText(recipient);
    calculatedExpiryDatetime = ExpiryText(TimeUtility::GetCurrentUnixTimestamp() + Week);
    expiryInput->SetText(calculatedExpiryDatetime);
    amountInput->SetText("1");
    for (size_t i = 0; i < m_Messages.size(); ++i)
        m_Messages[i]->SetText(Messages[i]);
    if (!AdminManager::Instance()->m_Bucket->FindStore(currentToggle))
        OnEnvClicked();
    m_EnvButton->SetText(EnumName(currentToggle));
    m_TypeButton->SetText(EnumName(m_Type));
    OnVerifyAllInput();
}

// ---- Whether it makes sense

Ref<Sprite> SendMail::FindItem() const
{
    bool isTroop = m_Type == RewardTypeEnum::TROOPS;
    std::string id(Trim(itemIDInput->GetText()));
    // Both folders have pictures of everything, but a house among a player's troops would spoil his save.
    if (id.empty() || Contains(id, "TROOP") != isTroop)
        return nullptr;
    return Assets::Load<Sprite>(fmt::format("UI/UIAssets/{}/{}", isTroop ? "UnitIcons" : "BuildingIcons", id));
}

bool SendMail::IsAllPass() const
{
    auto isMessage = [](auto& field) {
        constexpr int Longest = 60; // letters
        auto letters = std::ranges::count_if(field->GetText(), [](char byte) { return (byte & 0xC0) != 0x80; });
        return !Trim(field->GetText()).empty() && letters <= Longest;
    };
    return Connection::IsId(std::string(Trim(recipientInput->GetText())))
        && ToInt(amountInput->GetText()).value_or(0) >= 1
        && TimeUtility::GetCurrentUnixTimestampByDateTime(expiryInput->GetText()) > 0 && (!IsItem(m_Type) || FindItem())
        && std::ranges::all_of(m_Messages, isMessage);
}

void SendMail::OnVerifyAllInput()
{
    m_Item->SetActive(IsItem(m_Type));
    auto picture = IsItem(m_Type) ? FindItem() : nullptr;
    itemIcon->SetSprite(picture);
    itemIcon->Object().SetActive(bool(picture));
    sendButton->SetInteractable(IsAllPass());
}

// Only now: while he types, no date makes sense.
void SendMail::OnExpiryLeft()
{
    if (TimeUtility::GetCurrentUnixTimestampByDateTime(expiryInput->GetText()) > 0)
        return;
    Log::Error("You have entered an invalid datetime! Reset to its original value");
    expiryInput->SetText(calculatedExpiryDatetime);
    OnVerifyAllInput();
}

// ---- Buttons

void SendMail::OnEnvClicked()
{
    eHost other = currentToggle == eHost::PRODUCTION ? eHost::DEVELOPMENT : eHost::PRODUCTION;
    if (AdminManager::Instance()->m_Bucket->FindStore(other))
        currentToggle = other;
    m_EnvButton->SetText(EnumName(currentToggle));
}

void SendMail::OnTypeClicked()
{
    m_Type = m_Type == RewardTypeEnum::BUILDINGS ? RewardTypeEnum::KOINS : RewardTypeEnum(int(m_Type) + 1);
    m_TypeButton->SetText(EnumName(m_Type));
    OnVerifyAllInput();
}

void SendMail::OnSendButtonClicked()
{
    if (!IsAllPass())
        return;
    MailStruct mail { .env = currentToggle,
        .recipientId = std::string(Trim(recipientInput->GetText())),
        .rewardType = m_Type,
        .technicalName = std::string(IsItem(m_Type) ? Trim(itemIDInput->GetText()) : ""),
        .rewardAmount = *ToInt(amountInput->GetText()),
        .expiryDatetime = expiryInput->GetText(),
        .itemSprite = IsItem(m_Type) ? FindItem() : nullptr };
    for (size_t i = 0; i < m_Messages.size(); ++i)
        mail.message[i] = Trim(m_Messages[i]->GetText());
    if (auto panel = AdminManager::Instance()->CreatePanel<SendMailConfirmation>("SendMailConfirmation"))
        panel->Init(mail);
}

void SendMail::OnCloseButtonClicked()
{
    AdminManager::Instance()->PopPanel("SendMail");
}
