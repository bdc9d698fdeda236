#include "game/troops/TowerShootingScript.h"
#include "engine/motion/ModelMotion.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/troops/ProjectileScript.h"
#include "game/troops/RareEventManager.h"
#include "game/troops/RareSpawnScript.h"
#include "game/world/UnconfirmedBuildingComponent.h"

COMPONENT(TowerShootingScript);

Fields TowerShootingScript::Bound()
{
    return { FIELD(m_TowerTop), FIELD(m_Body), FIELD(m_TowerType), FIELD(m_Damage) };
}

void TowerShootingScript::OnUpdate()
{
    if (!RareEventManager::HasInstance()
        || RareEventManager::Instance()->GetRareEventState() != RareEventState::RARE_EVENT_STARTED
        || Object().Has<UnconfirmedBuildingComponent>()) // not paid for yet
        return KeepLookout();
    if (!m_Target) {
        m_RangeCheckTimer += Time::Delta();
        if (m_RangeCheckTimer < Global_GameSettings::Instance()->m_CheckInterval)
            return;
        m_RangeCheckTimer = 0;
        return CheckIfInRange();
    }
    if (!IsInRange(*m_Target))
        return CheckIfInRange();
    float heading = Math::Heading(m_Target->Object().Position() - Object().Position());
    m_TowerTop->SetRotation(Math::Euler(0, heading, 0));
    m_Timer += Time::Delta();
    if (m_Timer >= m_TimeToNextFire)
        Shoot();
}

void TowerShootingScript::KeepLookout()
{
    constexpr float ToEachSide = 40, Seconds = 11; // degrees
    float phase = float(std::fmod(Time::Game() / Seconds, 1.0)) + Object().Position().x;
    m_TowerTop->SetLocalRotation(Math::Euler(0, ToEachSide * std::sin(2 * Math::Pi * phase), 0));
}

bool TowerShootingScript::IsInRange(const RareSpawnScript& ship) const
{
    return glm::distance(ship.Object().Position(), Object().Position())
        <= Global_GameSettings::Instance()->m_TowerRange;
}

void TowerShootingScript::CheckIfInRange()
{
    m_Target = nullptr;
    for (const auto& ship : RareEventManager::Instance()->m_PiratesList)
        if (!m_Target && IsInRange(*ship))
            m_Target = ship;
}

void TowerShootingScript::Shoot()
{
    m_Timer = 0;
    m_Body->Shoot();
    auto templates = PrefabDataManager::Instance();
    auto sounds = SoundMusicManager::Instance();
    Vector3 muzzle = m_TowerTop->Position(), ahead = Math::Normalize(m_Target->Object().Position() - muzzle);
    Ref<SceneObject> shot;
    switch (m_TowerType) {
    case TowerType::TURRET:
        sounds->PlayHighCannonBlast();
        shot = Create(templates->m_FXPirateCannonFire);
        muzzle += ahead;
        break;
    case TowerType::ZAP:
        sounds->PlayZap();
        shot = Create(templates->m_LightningChain);
        break;
    case TowerType::SONAR:
        sounds->PlaySonar();
        shot = Create(templates->m_SonarRings);
        break;
    }
    shot->SetPosition(muzzle);
    auto projectile = shot->Get<ProjectileScript>();
    projectile->m_TargetPosition = m_Target->Object().Position();
    projectile->m_PirateData = m_Target;
    projectile->m_Damage = m_Damage;
}
