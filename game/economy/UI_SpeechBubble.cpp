#include "game/economy/UI_SpeechBubble.h"
#include "engine/base/Random.h"
#include "engine/motion/ParticleSystem.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/economy/FloatingTextPoolManager.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/economy/SpeechBubbleManager.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"

COMPONENT(UI_SpeechBubble);

namespace {
bool IsSeason()
{
    return Global_GameSettings::Instance()->m_CurrentSeason != CurrentSeason::DEFAULT;
}
}

Fields UI_SpeechBubble::Bound()
{
    return { FIELD(m_DisplayImage), FIELD(m_Animator), FIELD(m_SpeechSprite) };
}

void UI_SpeechBubble::Initialize(Ref<Troop_DataScript> troop, float lifeTime)
{
    m_Troop = std::move(troop);
    m_SpeechBubbleLifetime = lifeTime;
    m_DisplayImage->SetSprite(IsSeason() ? Global_GameSettings::Instance()->GetSeasonalSprite()
                                         : m_SpeechSprite[size_t(Random::Range(0, int(m_SpeechSprite.size())))]);
}

void UI_SpeechBubble::OnAwake()
{
    SpeechBubbleManager::Tell(&SpeechBubbleManager::AddSpeechBubble, this);
}
void UI_SpeechBubble::OnDestroy()
{
    SpeechBubbleManager::Tell(&SpeechBubbleManager::RemoveSpeedBubble, this);
}

void UI_SpeechBubble::OnUpdate()
{
    constexpr float Shrinking = 0.15f; // seconds
    m_SpeechBubbleLifetime -= Time::Delta();
    if (m_SpeechBubbleLifetime <= Shrinking)
        m_Animator->SetTrigger("Leave");
    if (m_SpeechBubbleLifetime <= 0)
        Leave();
}

void UI_SpeechBubble::Leave()
{
    if (IsDestroyed())
        return; // it was pressed in its last frame
    SpeechBubbleManager::Tell(&SpeechBubbleManager::ReAddTroop, m_Troop);
    Object().Destroy();
}

// ---- Pressed

void UI_SpeechBubble::OnPointerDown(const PointerEvent&)
{
    if (IsDestroyed())
        return;
    IsSeason() ? PaySeasonalCurrency() : PayKoins();
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISpawnTroop);
    Create(PrefabDataManager::Instance()->m_FXTroopSpawn)->SetPosition(Object().Position());
    GlobalEvents::SendAchievementProgressEvent("TAP_SPEECH", 1);
    GlobalEvents::SendDailyAchievementProgressEvent("DAILYQUEST_004");
    Leave();
}

void UI_SpeechBubble::PaySeasonalCurrency()
{
    int amount = SpeechBubbleManager::Instance()->GetCandyCaneAmount();
    if (KoinsGenerationManager::Instance()->IsCurrentKoinRateBoosted())
        amount *= PlayerPreferenceInterface::Instance()->GetBoostedKoinRateVal();
    UserAccountManager::Instance()->IncrementSeasonalCurrency(amount);
    auto sweets = Create(PrefabDataManager::Instance()->m_FXCandyCane);
    sweets->SetPosition(Object().Position());
    sweets->Get<ParticleSystem>()->m_MostParticles = amount;
}

void UI_SpeechBubble::PayKoins()
{
    auto koins = KoinsGenerationManager::Instance();
    ZimzimNumber amount
        = koins->GetFinalActiveRate() * ZimzimNumber(SpeechBubbleManager::Instance()->m_TapMultiplierAmount);
    koins->IncrementKoins(amount, false);
    FloatingTextPoolManager::Instance()->SpawnSpeechTextFromPool(Object().Position(), amount.GetBigNumberFormat());
}
