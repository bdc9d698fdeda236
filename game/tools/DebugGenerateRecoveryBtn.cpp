/*
 * Writes the account's id into the text when the action ShowUserID runs; without an account
 * manager the text stays as it was.
 */
#include "game/tools/DebugGenerateRecoveryBtn.h"
#include "engine/ui/Text.h"
#include "game/player/UserAccountManager.h"

COMPONENT(DebugGenerateRecoveryBtn);

Fields DebugGenerateRecoveryBtn::Bound()
{
    return { FIELD(m_UserIDText), ACTION(ShowUserID) };
}

void DebugGenerateRecoveryBtn::ShowUserID()
{
    if (UserAccountManager::HasInstance())
        m_UserIDText->SetText(UserAccountManager::Instance()->GetUID());
}
