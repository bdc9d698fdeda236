/*
 * Fetches the player's letters, builds a row for each one that waits, and pays out their presents
 * singly or together. Init starts Fetch, whose answer arrives in PopulateMail. From then on
 * m_ItemList holds the rows that are still unpaid, and both ways of claiming take the paid ones
 * out before anything moves on the screen. Once it is empty, ShowRest fetches the next batch or
 * shows the picture for an empty mailbox. Two flags gather what has changed until TellStore passes
 * it on.
 */
#include "game/online/UI_Mail.h"
#include "engine/motion/Tween.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/MailManager.h"
#include "game/online/UI_Mail_ItemBar.h"
#include "game/player/Connection.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/HudBadges.h"

COMPONENT(UI_Mail);

Fields UI_Mail::Bound()
{
    return { FIELD(m_ClaimAllBtn), FIELD(m_List), FIELD(m_ScrollRectContent), FIELD(m_Letters),
        FIELD(m_MailItemTemplate), FIELD(m_Picture), FIELD(m_Confetti), FIELD(m_TextLoading) };
}

void UI_Mail::OnEnable()
{
    Listen<&UI_Mail::ClaimAllItem>(m_ClaimAllBtn->Clicked);
}

void UI_Mail::OnDisable()
{
    TellStore();
}

// One rewrite for all letters that were claimed.
void UI_Mail::TellStore()
{
    if (m_IsMailClaimed || m_HasExpiredMail)
        MailManager::Tell(&MailManager::UpdateMailList, m_HasExpiredMail);
    // Cleared so that OnDisable doesn't tell the same claims again after ClaimAllItem has done so.
    m_IsMailClaimed = m_HasExpiredMail = false;
}

// ---- Opening

void UI_Mail::Init()
{
    HudBadges::Tell(&HudBadges::UpdateMailNotificationIcon, false);
    m_ClaimAllBtn->SetInteractable(false);
    Start(Fetch());
}

Routine UI_Mail::Fetch()
{
    constexpr double RetryTime = 10, Unnoticed = 0.3;
    while (!Connection::Instance()->IsStoreInReach()) {
        ShowPicture("MENU_NOCONNECTION");
        co_await Seconds(RetryTime);
    }
    if (!MailManager::HasMailbox())
        co_return SetNoMail();
    MailManager::Instance()->GetMailList(To<&UI_Mail::PopulateMail>(this));
    // The loading picture comes only if the list takes longer than 0.3 seconds, so a quick answer
    // brings no flicker. For later batches m_IsInit is already true, and the picture stays away.
    co_await Seconds(Unnoticed);
    if (!m_IsInit)
        ShowPicture("MENU_MAIL_LOADING");
}

void UI_Mail::PopulateMail(const MailList& letters)
{
    // An answer that comes while rows are still there is dropped, or their letters would be listed
    // twice.
    if (!m_ItemList.empty())
        return;
    m_IsInit = true;
    m_HasExpiredMail = std::ranges::any_of(letters, [](auto& mail) { return !mail.IsLive(); });
    MailList waiting = MailManager::WaitingIn(letters, MailManager::MostShown);
    // A batch that is exactly full counts as a sign of more. If nothing follows, the next fetch
    // finds no rows and ends with SetNoMail.
    m_HasMore = waiting.size() == MailManager::MostShown;
    for (const auto& mail : waiting) {
        m_ItemList.push_back(Create(m_MailItemTemplate, m_ScrollRectContent));
        m_ItemList.back()->Init(mail, *this);
    }
    if (m_ItemList.empty())
        return SetNoMail();
    m_ClaimAllBtn->SetInteractable(true);
    m_Picture->Object().SetActive(false);
    m_Letters->SetActive(true);
}

void UI_Mail::ShowPicture(std::string_view textId)
{
    constexpr float FadeTime = 0.2f;
    m_ClaimAllBtn->SetInteractable(false);
    m_Letters->SetActive(false);
    m_TextLoading->SetText(Global_Localisation::GetText(textId));
    // If the picture is already up, only its text changes; the fade is for its first appearance.
    if (m_Picture->Object().IsActiveSelf())
        return;
    m_Picture->Object().SetActive(true);
    m_Picture->SetOpacity(0);
    Tween::Field(&m_Picture->Object(), "Group.m_Opacity", 1, FadeTime);
}

// ---- Collecting

void UI_Mail::ClaimItem(UI_Mail_ItemBar& letter)
{
    constexpr double Opening = 0.65;
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    if (!letter.ClaimReward())
        return letter.SlideBack();
    m_IsMailClaimed = true;
    std::erase(m_ItemList, &letter);
    m_ClaimAllBtn->SetInteractable(!m_ItemList.empty());
    letter.Open();
    // Each claim starts the wait anew, so a quick series is checked once, 0.65 seconds after the
    // last one. That is the 0.5 seconds an opened row stays plus the 0.15 its afterimage fades.
    CancelLater<&UI_Mail::ShowWhetherEmpty>();
    CallLater<&UI_Mail::ShowWhetherEmpty>(Opening);
}

void UI_Mail::ShowWhetherEmpty()
{
    if (m_ItemList.empty())
        ShowRest();
}

void UI_Mail::ShowRest()
{
    if (m_HasMore)
        Start(Fetch());
    else
        SetNoMail();
}

// Everything is paid at once; what follows is only seen.
void UI_Mail::ClaimAllItem()
{
    m_ClaimAllBtn->SetInteractable(false);
    Letters paid, refused;
    for (auto& letter : std::exchange(m_ItemList, {}))
        (letter->ClaimReward() ? paid : refused).push_back(letter);
    m_ItemList = refused;
    m_IsMailClaimed |= !paid.empty();
    TellStore();
    for (auto& letter : refused)
        letter->SlideBack();
    Start(SendOff(std::move(paid)));
}

// Those out of sight go with the last one.
Routine UI_Mail::SendOff(Letters paid)
{
    constexpr float Apart = 0.06f, Flight = 0.25f;
    Area window = m_List->ScreenArea();
    for (auto& letter : paid) {
        Area place = Rect::Of(letter->Object())->ScreenArea();
        if (place.max.y < window.min.y || place.min.y > window.max.y)
            continue;
        letter->FlyAway(Flight);
        SoundMusicManager::Tell(&SoundMusicManager::PlayUICoinHarvest);
        co_await Seconds(Apart);
    }
    co_await Seconds(Flight);
    for (auto& letter : paid)
        letter->CloseUp();
    // Refused letters are still in the list, so there is nothing to celebrate and no next batch to
    // fetch yet.
    if (!m_ItemList.empty())
        co_return;
    m_Confetti->SetActive(true);
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIUnlockFeedbackComplete);
    ShowRest();
}
