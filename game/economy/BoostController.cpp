/*
 * Reads a boost's levels from a text asset, answers what a level does and costs, and gives three
 * kinds of boost their way of paying. BoostDataContainer calls Started at each start or resumption
 * and Run each frame while the boost is active. The kinds take the level from that container and
 * pay through KoinsGenerationManager or set a stored rate.
 */
#include "game/economy/BoostController.h"
#include "engine/base/Strings.h"
#include "game/economy/BoostDataContainer.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"

DATA_ASSET(AutoTapBoost);
DATA_ASSET(InstantKoinBoost);
DATA_ASSET(ActiveKoinRateBoost);

template <> Ref<BoostController> LoadReference<BoostController>(std::string_view path)
{
    return dynamic_cast<BoostController*>(Assets::LoadData(path).Get());
}

Fields BoostController::Bound()
{
    return { FIELD(m_BoostUnlockData), FIELD(m_ActiveDurationStartSeconds), FIELD(m_CooldownDuration),
        FIELD(m_UnlockHQLevel) };
}

void BoostController::OnLoaded()
{
    // The first piece of a line is not read: a level is the place of its line among the accepted
    // ones. Both lists grow together, so one index fits both.
    for (auto line : Split(m_BoostUnlockData->m_Text, "\r\n")) {
        auto pieces = Split(line, " (),\t");
        auto effect = pieces.size() < 3 ? std::nullopt : ToInt(pieces[1]);
        auto gems = pieces.size() < 3 ? std::nullopt : ToInt(pieces[2]);
        if (effect && gems) {
            m_BoostEffect.push_back(*effect);
            m_BoostGemsCost.push_back(*gems);
        } else {
            Log::Error("{}: \"{}\" is no level of a boost", m_BoostUnlockData->Path(), line);
        }
    }
}

bool BoostController::IsUnlocked() const
{
    return UserAccountManager::Instance()->GetHQLevel() >= m_UnlockHQLevel;
}

int BoostController::GetBoostEffect(int level) const
{
    return level <= 0 || m_BoostEffect.empty() ? 0 : m_BoostEffect[size_t(std::min(level, GetBoostMaxLevel()) - 1)];
}

int BoostController::GetBoostGemCost(int level) const
{
    // Level 3 reads entry 3, the fourth line, which is the price of level 4; at the top level the
    // last entry is used.
    return level <= 0 || m_BoostGemsCost.empty() ? 0 : m_BoostGemsCost[size_t(std::min(level, GetBoostMaxLevel() - 1))];
}

// ---- Kinds

void AutoTapBoost::Started(BoostDataContainer&, bool)
{
    m_UnpaidSeconds = 0;
}

void AutoTapBoost::Run(BoostDataContainer& boost, float seconds)
{
    float tapsASecond = float(GetBoostEffect(boost.m_BoostLevel));
    m_UnpaidSeconds += seconds;
    int taps = int(m_UnpaidSeconds * tapsASecond);
    // Also keeps an effect of 0 from reaching the division below.
    if (taps <= 0)
        return;
    // The part of a tap carries over: at 5 taps a second, 0.5 seconds pay 2 taps and leave 0.1
    // seconds.
    m_UnpaidSeconds -= float(taps) / tapsASecond;
    KoinsGenerationManager::Instance()->GenerateActiveKoins(taps);
}

void InstantKoinBoost::Started(BoostDataContainer& boost, bool)
{
    KoinsGenerationManager::Instance()->GenerateActiveKoins(GetBoostEffect(boost.m_BoostLevel));
}

void ActiveKoinRateBoost::Started(BoostDataContainer& boost, bool isResumed)
{
    if (!isResumed) // else the value of that start still holds
        PlayerPreferenceInterface::Instance()->SetBoostedKoinRateVal(GetBoostEffect(boost.m_BoostLevel) / 100);
}
