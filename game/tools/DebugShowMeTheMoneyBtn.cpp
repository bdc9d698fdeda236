/*
 * Turns a press into one of several changes to the player's account, chosen by m_Function. Presses
 * come from a button's Clicked event or, without a button, from the pointer, and both ways meet in
 * HandleClick, which asks IsAllowed first. GiveBuilding is an action of its own beside that path.
 * Where koins or gems are set directly, the change comes first and the global event after it, so
 * that listeners read the new amount.
 */
#include "game/tools/DebugShowMeTheMoneyBtn.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/GlobalEvents/Gems.h"
#include "game/core/GlobalEvents/Koins.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/player/Connection.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/progression/AchievementsDataManager.h"
#include "game/troops/RareEventManager.h"
#include "game/ui/UI_Button.h"

COMPONENT(DebugShowMeTheMoneyBtn);

Fields DebugShowMeTheMoneyBtn::Bound()
{
    return { OPTIONAL(m_Button), FIELD(m_UseEvenInProduction), FIELD(m_AchievementCategoryID), FIELD(m_Function),
        ACTION(GiveBuilding) };
}

void DebugShowMeTheMoneyBtn::OnEnable()
{
    // Looks on its own object only if no button was bound. If there is none there either, m_Button
    // stays empty and PointerWants asks for clicks instead, so a press arrives by one way and not
    // by both.
    if (!m_Button)
        m_Button = Object().Get<UI_Button>();
    if (m_Button)
        Listen<&DebugShowMeTheMoneyBtn::HandleClick>(m_Button->Clicked);
}

bool DebugShowMeTheMoneyBtn::IsAllowed() const
{
    // The instance is tested first since env is read through it. Without a Connection the answer
    // is no, even with m_UseEvenInProduction set.
    return Connection::HasInstance() && (m_UseEvenInProduction || Connection::Instance()->env == eHost::DEVELOPMENT);
}

void DebugShowMeTheMoneyBtn::HandleClick()
{
    if (!IsAllowed())
        return;
    switch (m_Function) {
    case DebugButtonFunction::GIVE_MONEYGEMS:
        DebugAddGems();
        return DebugAddKoins(2'000'000);
    case DebugButtonFunction::TAKE_MONEYGEMS:
        return TakeAll();
    case DebugButtonFunction::SET_CURRENTKOINS_NEGATIVE:
        UserAccountManager::Instance()->SetKoins(ZimzimNumber("951.-974.555.555", 0));
        return GlobalEvents::SendKoinsChanged();
    case DebugButtonFunction::GENERATE_NEGATIVE_KOINS:
        return KoinsGenerationManager::Instance()->IncrementKoins(ZimzimNumber("-981.-187361.871.542", 0), true);
    case DebugButtonFunction::RESET_ACHIEVEMENTS:
        return ResetAchievements();
    case DebugButtonFunction::COMPLETE_ACHIEVEMENT:
        return CompleteAchievement();
    case DebugButtonFunction::RARE_SPAWN:
        // A variable declared straight in a case is fine only while no label follows it. A case
        // added below needs braces round this one, or it won't compile.
        auto raid = RareEventManager::Instance();
        raid->SpawnPirateEventTroop(raid->GetPirateSpawnCenter());
    }
}

// ---- Koins and gems

void DebugShowMeTheMoneyBtn::DebugAddGems()
{
    UserAccountManager::Instance()->IncrementGems(1000);
}

void DebugShowMeTheMoneyBtn::DebugAddKoins(int multi)
{
    KoinsGenerationManager::Instance()->GenerateActiveKoins(multi);
    GlobalEvents::SendKoinsChanged();
}

void DebugShowMeTheMoneyBtn::TakeAll()
{
    // Both amounts are zero before either event goes out, so a listener that reads koins and gems
    // together doesn't see one old and one new.
    UserAccountManager::Instance()->SetKoins(0);
    UserAccountManager::Instance()->SetGems(0);
    GlobalEvents::SendKoinsChanged();
    GlobalEvents::SendGemsChanged();
}

// ---- Progress

void DebugShowMeTheMoneyBtn::ResetAchievements()
{
    auto account = UserAccountManager::Instance();
    // The entries stay in the map; each is overwritten through the reference with a record made
    // from its id alone. Saving waits until all are done.
    for (auto& [id, saved] : account->m_UserData.m_AllAchievementsData)
        saved = { id };
    account->SaveAchievement(false);
}

void DebugShowMeTheMoneyBtn::CompleteAchievement()
{
    const auto& achievements = AchievementsDataManager::Instance()->GetAchievements();
    auto found = achievements.find(m_AchievementCategoryID);
    // An unknown id or an achievement with all stages cleared does nothing. Otherwise the current
    // stage's whole target is sent as progress, so a target of 50 sends 50, by the same event that
    // GlobalEvents offers for progress elsewhere.
    if (found != achievements.end() && !found->second.Saved().m_AllStagesCleared)
        GlobalEvents::SendAchievementProgressEvent(
            m_AchievementCategoryID, found->second.CurrentStage().m_AchievementTargetValue);
}

void DebugShowMeTheMoneyBtn::GiveBuilding()
{
    // This is bound as an action and doesn't pass through HandleClick, so it needs the check
    // itself.
    if (!IsAllowed())
        return;
    auto building = std::make_shared<BuildingCreatedData>();
    building->m_TechName = "BUILD_SMOL_BARRACKS_ALL_01_1STAR";
    auto account = UserAccountManager::Instance();
    // The count of bought buildings, the owned names and the placed buildings are separate
    // records. All three are updated here, under the same name, to keep them in step.
    account->SetTotalBuildingBought(account->GetTotalBuildingBought() + 1);
    account->AddOwnedBuilding(building->m_TechName);
    account->AddPlacedBuilding(building);
}
