/*
 * Lets the player pick one of two islands and acts on it only after a second question. Open fills
 * both cards and preselects one, and clicks merely move the choice between them. The confirmation
 * gets the chosen record, and its own confirm button closes the first screen and then either keeps
 * the current account or starts the recovery of the other. A first screen that goes without Close
 * makes the account check begin again.
 */
#include "game/player/UI_ChooseAccount.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/SocialNetworkManager.h"
#include "game/player/AccountCheck.h"
#include "game/player/AccountRecovery.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/progression/UI_DialogueScript.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_ChooseAccount);
COMPONENT(UI_ChooseAccountConfirm);

// ---- The choice

void UI_ChooseAccount::Open(const UserData& cloud)
{
    auto panels = UI_Panel::Instance();
    if (panels->IsOpen<UI_ChooseAccount>())
        return;
    panels->TogglePanelVisibility(false); // until this one closes
    auto screen = panels->Open<UI_ChooseAccount>();
    // Kept as a copy, because the confirmation is later given a pointer to it, when the caller's
    // record may be gone.
    screen->m_CloudUser = cloud;
    const UserData& current = UserAccountManager::Instance()->m_UserData;
    screen->m_Current->Show(current, false);
    screen->m_Cloud->Show(cloud, true);
    screen->Choose(current.m_TutorialState > 0); // else it has not even begun
}

void UI_ChooseAccount::OnEnable()
{
    // One handler serves both cards: the value bound here tells it which was clicked, true for the
    // island being played.
    Listen<&UI_ChooseAccount::OnIslandClicked>(m_Current->m_Button->Clicked, true);
    Listen<&UI_ChooseAccount::OnIslandClicked>(m_Cloud->m_Button->Clicked, false);
    Listen<&UI_ChooseAccount::OnConfirmButtonClicked>(m_ConfirmButton->Clicked);
}

// Whatever the start opens later lies below, and the tutorial's first words wait.
void UI_ChooseAccount::OnUpdate()
{
    if (auto dialogue = UI_DialogueScript::Speaking())
        dialogue->Object().SetActive(false);
    // While the second question is open this screen must not be raised, or it would cover that
    // question.
    if (UI_Panel::Instance()->IsOpen<UI_ChooseAccountConfirm>())
        return;
    UI_Panel::Instance()->Raise(&Object());
    m_ConfirmButton->SetInteractable(true); // however the second question was closed
}

void UI_ChooseAccount::OnDisable()
{
    // Undoes the hiding in OnUpdate. The manager may already be gone when the game shuts down, so
    // it is tested before a dialogue is looked for.
    if (auto dialogue = PlayerUIManager::HasInstance() ? UI_DialogueScript::Speaking() : nullptr)
        dialogue->Object().SetActive(true);
}

void UI_ChooseAccount::Close()
{
    // Set before the object is destroyed, since OnDestroy reads it to decide whether to ask again.
    m_IsAnswered = true;
    Object().Destroy();
}

// Closed in any other way, it is asked again: without an answer his island would have no copy.
void UI_ChooseAccount::OnDestroy()
{
    if (!m_IsAnswered)
        AccountCheck::Tell(&AccountCheck::Begin);
}

void UI_ChooseAccount::OnIslandClicked(bool isCurrent)
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
    Choose(isCurrent);
}

void UI_ChooseAccount::Choose(bool isCurrent)
{
    // The flag and both cards change together, so exactly one card is marked and it is the one
    // that the confirm button passes on.
    m_IsCurrentChosen = isCurrent;
    m_Current->Choose(isCurrent);
    m_Cloud->Choose(!isCurrent);
}

void UI_ChooseAccount::OnConfirmButtonClicked()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    // Keeps a second click from opening another confirmation. OnUpdate enables the button again
    // once none is open.
    m_ConfirmButton->SetInteractable(false);
    const UserData& current = UserAccountManager::Instance()->m_UserData;
    UI_Panel::Instance()->Open<UI_ChooseAccountConfirm>(
        Ref<UI_ChooseAccount>(this), m_IsCurrentChosen ? &current : &m_CloudUser, m_IsCurrentChosen);
}

// ---- Are you sure?

void UI_ChooseAccountConfirm::Init(Ref<UI_ChooseAccount> parent, const UserData* chosen, bool isLocalAccount)
{
    m_Parent = parent;
    m_UserId = isLocalAccount ? "" : chosen->m_UniqueUserID;
    m_Card->Show(*chosen, !isLocalAccount);
    using Texts = Global_Localisation;
    m_Description->SetText(Texts::GetText("CHOOSE_ACCOUNT_CONFIRM_TOP_TEXT",
        Texts::GetText(isLocalAccount ? "LOCAL_ACCOUNT_TEXT" : "POPUP_TRANSFERACC_CLOUDACC_TEXT")));
}

void UI_ChooseAccountConfirm::OnEnable()
{
    Listen<&UI_ChooseAccountConfirm::OnConfirmButtonClicked>(m_ConfirmButton->Clicked);
    Listen<&UI_ChooseAccountConfirm::OnCancelButtonClicked>(m_CancelButton->Clicked);
}

void UI_ChooseAccountConfirm::OnConfirmButtonClicked()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    if (IsDestroyed())
        return; // pressed twice
    Object().Destroy();
    // Close counts as the answer, so it comes before either outcome. The reference is tested
    // because the first screen may have gone in the meantime.
    if (m_Parent)
        m_Parent->Close();
    if (m_UserId.empty())
        AccountCheck::Instance()->PlayerChooseCurrentAccount();
    else
        AccountRecovery::Instance()->Recover(m_UserId, SocialNetworkManager::GetLogin());
}

void UI_ChooseAccountConfirm::OnCancelButtonClicked()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIBack);
    // Only the second question goes. The first screen keeps its choice, and its next update makes
    // its button work again.
    Object().Destroy();
}
