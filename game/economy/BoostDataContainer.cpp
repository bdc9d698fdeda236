/*
 * Takes one boost through its states and keeps its button in step with them. Settle picks the
 * state from the HQ's level and the stored end times when player data arrives, ActivateBoost
 * starts a ready boost, and OnUpdate counts down and moves on when the time is up. State changes
 * go through Enter, which sets the time left and the look together. After a pause or a restart the
 * stored ends decide; the countdown only serves the frames in between.
 */
#include "game/economy/BoostDataContainer.h"
#include "engine/motion/ParticleSystem.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/GlobalEvents/Facilities.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/core/TimeUtility.h"
#include "game/economy/HQ_RuntimeData.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/PlayerUIManager.h"

COMPONENT(BoostDataContainer);

namespace {
// Whole seconds, so an end stored as "now" leaves exactly 0 when it is compared within the same
// second.
double SecondsFromNow(int later = 0)
{
    return std::floor(TimeUtility::GetCurrentUnixTimestamp()) + later;
}
}

Fields BoostDataContainer::Bound()
{
    return { FIELD(m_BoostController), FIELD(m_ActivateButton), FIELD(m_TimeLeftText), FIELD(m_TimeBacking),
        FIELD(m_ActivePlate), FIELD(m_CooldownPlate), OPTIONAL(m_BoostActivatedIconFX), OPTIONAL(m_AbilityObject) };
}

void BoostDataContainer::OnAwake()
{
    ListenForLife<&BoostDataContainer::HandlePlayerDataLoaded>(GlobalEvents::OnPlayerDataLoaded);
    ListenForLife<&BoostDataContainer::EvaluateButtonUnlock>(GlobalEvents::OnHQLevelChanged);
    ListenForLife<&BoostDataContainer::HandleBoostCooldownReset>(GlobalEvents::OnResetBoostCooldowns);
    ListenForLife<&BoostDataContainer::HandleBoostPrestige>(GlobalEvents::OnPrestigeDataSet);
    m_ActivateButton->OnClick(To<&BoostDataContainer::ActivateBoost>(this));
    m_ActivateButton->SetActive(false);
    // The data may have come before this object did, and then the event above would not tell it.
    if (UserAccountManager::IsUserDataReady())
        HandlePlayerDataLoaded();
}

Ref<BoostDataContainer> BoostDataContainer::Find(BoostType type)
{
    for (auto& boost : World::The().FindAll<BoostDataContainer>(true))
        if (boost->GetBoostController().GetBoostType() == type)
            return boost;
    return nullptr;
}

// ---- States

void BoostDataContainer::HandlePlayerDataLoaded()
{
    const auto& records = UserAccountManager::Instance()->m_UserData.m_AllBoostData;
    auto place = size_t(m_BoostController->GetBoostType());
    // A player without a record for this boost starts at level 0, which Settle raises to 1 once
    // the boost is unlocked.
    m_BoostLevel = place < records.size() ? records[place].m_BoostLevel : 0;
    Settle();
}

void BoostDataContainer::Settle()
{
    auto type = m_BoostController->GetBoostType();
    if (!m_BoostController->IsUnlocked()) {
        Enter(BoostState::LOCKED, 0);
        return Report();
    }
    if (m_BoostLevel == 0) {
        m_BoostLevel = 1;
        UserAccountManager::Instance()->SetBoostLevel(type, m_BoostLevel);
    }
    // An instant boost cannot be resumed here: its longest active time is 0, so the time left is
    // never above 0.
    if (double active = SecondsUntilEndOf(BoostState::ACTIVE); active > 0) {
        Enter(BoostState::ACTIVE, active);
        Begin(true);
    } else {
        Rest();
    }
    Report();
}

// Negative or 0 once the end has passed. The result is never more than a start at this moment
// could give, and a stored end beyond that is replaced.
double BoostDataContainer::SecondsUntilEndOf(BoostState state)
{
    auto preferences = PlayerPreferenceInterface::Instance();
    auto type = m_BoostController->GetBoostType();
    double end = preferences->GetBoostActiveEndTimestamp(type);
    int longest = m_BoostController->GetActiveSeconds();
    if (state == BoostState::COOLDOWN) {
        end = preferences->GetBoostCooldownEndTimestamp(type);
        // The rest is stored at the start of the boost, so its end may lie a whole run and a whole
        // rest ahead: 300 + 2700 = 3000 seconds with the default values.
        longest += m_BoostController->GetCooldownSeconds();
    }
    double left = end - SecondsFromNow();
    if (left <= longest)
        return left;
    // The clock was set back: from here on it counts anew.
    double newEnd = SecondsFromNow(longest);
    if (state == BoostState::COOLDOWN)
        preferences->SetBoostCooldownEndTimestamp(type, newEnd);
    else
        preferences->SetBoostActiveEndTimestamp(type, newEnd);
    return longest;
}

void BoostDataContainer::Rest()
{
    double seconds = SecondsUntilEndOf(BoostState::COOLDOWN);
    Enter(seconds > 0 ? BoostState::COOLDOWN : BoostState::READY, std::max(seconds, 0.0));
}

void BoostDataContainer::EvaluateButtonUnlock()
{
    // Other states must be left alone: settling again while active would call Started a second
    // time.
    if (m_State == BoostState::LOCKED && m_BoostController->IsUnlocked())
        Settle();
}

void BoostDataContainer::Enter(BoostState state, double remaining)
{
    m_State = state;
    m_StateDurationRemaining = remaining;
    m_ActivateButton->SetActive(state != BoostState::LOCKED);
    auto settings = Global_GameSettings::Instance();
    bool isReady = state == BoostState::READY;
    // A running boost keeps its bright face; what rests is too early to press.
    bool isBright = isReady || state == BoostState::ACTIVE;
    m_ActivateButton->backingImage->SetColour(
        isBright ? settings->m_OriginalButtonColor : settings->m_DarkenedButtonColor);
    m_ActivateButton->iconImage->SetOpacity(isBright ? 1 : 0.35f);
    if (m_BoostActivatedIconFX)
        m_BoostActivatedIconFX->SetActive(state == BoostState::ACTIVE);
    if (m_AbilityObject) {
        m_AbilityObject->Object().SetActive(state == BoostState::ACTIVE);
        // Needed at each start, as OnUpdate stops the particles shortly before the end of the run
        // before.
        m_AbilityObject->Play();
    }
    m_TimeBacking->SetSprite(state == BoostState::ACTIVE ? m_ActivePlate : m_CooldownPlate);
    m_TimeBacking->Object().SetActive(state == BoostState::ACTIVE || state == BoostState::COOLDOWN);
    // No time shown is ever -1, so ShowTime is sure to write the text for the new state.
    m_ShownSeconds = -1;
    ShowTime();
}

void BoostDataContainer::ShowTime()
{
    // Cuts to whole seconds, and the text is set only when that number changes, not each frame.
    int seconds = std::max(0, int(m_StateDurationRemaining));
    if (std::exchange(m_ShownSeconds, seconds) == seconds)
        return;
    m_TimeLeftText->SetText(TimeUtility::TimeToMinSecFormat(seconds));
}

void BoostDataContainer::Report() const
{
    GlobalEvents::SendBoostDataLoaded(*m_BoostController);
}

void BoostDataContainer::PlayUnlockEffect()
{
    Create(PrefabDataManager::Instance()->m_FXBoostUnlocked, &m_ActivateButton->Object());
}

// ---- Start and end

void BoostDataContainer::ActivateBoost()
{
    auto tell = [](std::string_view text) { PlayerUIManager::Instance()->AddErrorMessage(text, true); };
    auto type = m_BoostController->GetBoostType();
    switch (m_State) {
    // No player data has come yet, so there is nothing to tell.
    case BoostState::INIT:
        return;
    case BoostState::ACTIVE:
        return tell(Global_Localisation::GetText("POPUP_ERRORMSG_BOOSTACTIVE"));
    case BoostState::COOLDOWN:
        return tell(Global_Localisation::GetText("POPUP_ERRORMSG_BOOSTCOOLDOWN"));
    case BoostState::LOCKED:
        return tell(HQ_RuntimeData::Requirement(m_BoostController->m_UnlockHQLevel));
    case BoostState::READY:
        break;
    }
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIActivateSpecialAbility);
    auto preferences = PlayerPreferenceInterface::Instance();
    int active = m_BoostController->GetActiveSeconds(), rest = m_BoostController->GetCooldownSeconds();
    // Both ends are stored now, so the boost goes on to its rest even if the program is closed
    // meanwhile. Started at 1000 with 300 and 2700 seconds, it runs until 1300 and rests until
    // 4000.
    preferences->SetBoostActiveEndTimestamp(type, SecondsFromNow(active));
    preferences->SetBoostCooldownEndTimestamp(type, SecondsFromNow(active + rest));
    m_BoostLevel = UserAccountManager::Instance()->GetBoostLevel(type); // the one bought last
    // Enter comes before Begin, so that listeners to the activation already find the boost active.
    Enter(BoostState::ACTIVE, active);
    Begin(false);
    // With no active seconds both phases start now; End moves straight on to the rest stored
    // above.
    if (m_BoostController->IsInstant())
        End();
    GlobalEvents::SendAchievementProgressEvent(fmt::format("BOOST_{:02}", int(type) + 1), 1);
    GlobalEvents::SendDailyAchievementProgressEvent("DAILYQUEST_003");
    tell(Global_Localisation::GetText(
        "POPUP_ERRORMSG_BOOSTACTIVATED", Global_Localisation::GetText(fmt::format("MENU_{}_NAME", EnumName(type)))));
}

void BoostDataContainer::Begin(bool isResumed)
{
    // The kind is told whether this is a new start, since some effects are set only once and
    // outlast a restart.
    m_BoostController->Started(*this, isResumed);
    GlobalEvents::SendBoostActivated(*m_BoostController);
}

void BoostDataContainer::End()
{
    auto preferences = PlayerPreferenceInterface::Instance();
    auto type = m_BoostController->GetBoostType();
    // What ended while the player was away did so at its time, up to which he is paid for it.
    preferences->SetBoostActiveEndTimestamp(
        type, std::min(preferences->GetBoostActiveEndTimestamp(type), SecondsFromNow()));
    // The end of the rest stays as it was stored at the start, so a run that is cut short does not
    // bring the next one nearer.
    Rest();
    GlobalEvents::SendBoostEnded(*m_BoostController);
}

void BoostDataContainer::OnUpdate()
{
    if (m_State != BoostState::ACTIVE && m_State != BoostState::COOLDOWN)
        return;
    // Runs before the countdown, so the frame in which the time runs out is still paid in full.
    if (m_State == BoostState::ACTIVE)
        m_BoostController->Run(*this, Time::Delta());
    m_StateDurationRemaining -= Time::Delta();
    constexpr double LastParticles = 2.5; // seconds before the end, which would take away what still flies
    if (m_AbilityObject && m_StateDurationRemaining < LastParticles)
        m_AbilityObject->Stop();
    if (m_StateDurationRemaining >= 0)
        return ShowTime();
    if (m_State == BoostState::ACTIVE)
        End();
    else
        HandleBoostCooldownReset();
}

void BoostDataContainer::OnResume()
{
    // Takes the time left from the stored end instead of the frames. If that end has passed, the
    // value is not above 0 and OnUpdate soon leaves the state.
    if (m_State == BoostState::ACTIVE || m_State == BoostState::COOLDOWN)
        m_StateDurationRemaining = SecondsUntilEndOf(m_State);
}

void BoostDataContainer::HandleBoostCooldownReset()
{
    if (m_State != BoostState::COOLDOWN)
        return;
    // Stored as well, or the next Settle would find the old end and put the boost back to rest.
    // OnUpdate comes here too when the rest runs out by itself.
    PlayerPreferenceInterface::Instance()->SetBoostCooldownEndTimestamp(
        m_BoostController->GetBoostType(), SecondsFromNow());
    Enter(BoostState::READY, 0);
}

void BoostDataContainer::HandleBoostPrestige()
{
    // Must come before the data is read again: it moves the stored active end to now at the
    // latest, otherwise Settle would resume the boost. It also lets listeners know that the run is
    // over.
    if (m_State == BoostState::ACTIVE)
        End();
    HandlePlayerDataLoaded();
}
