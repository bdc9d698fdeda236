#include "game/troops/ProjectileScript.h"
#include "engine/base/Random.h"
#include "engine/math/Bezier.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/troops/RareSpawnScript.h"

COMPONENT(ProjectileScript);

Fields ProjectileScript::Bound()
{
    return { FIELD(m_MinTargetPosRandRange), FIELD(m_MaxTargetPosRandRange), FIELD(m_TargetPosYAxisOffset),
        FIELD(m_Speed), FIELD(m_KillAtTimeValue), FIELD(m_StartForwardVector), FIELD(m_EndForwardVector),
        FIELD(m_ArcProjectile), OPTIONAL(m_HitFX), OPTIONAL(m_SpawnFX), OPTIONAL(m_Beam) };
}

void ProjectileScript::OnStart()
{
    if (m_SpawnFX)
        Create(m_SpawnFX)->SetPosition(Object().Position());
    CalculateFlightPath();
}

void ProjectileScript::CalculateFlightPath()
{
    auto aside = [this] { return Random::Range(m_MinTargetPosRandRange, m_MaxTargetPosRandRange); };
    float x = aside(), z = aside();
    Vector3 miss { x, m_TargetPosYAxisOffset, z }, from = Object().Position(), way = m_TargetPosition - from;
    Quaternion along = Math::LookRotation({ way.x, 0, way.z });
    m_Path = { from, from + miss / 3.0f + along * m_StartForwardVector,
        m_TargetPosition + miss * (2 / 3.0f) - along * m_EndForwardVector, m_TargetPosition + miss };
    m_TimeElapsed = 0;
    m_FlightPathCalculated = true;
}

void ProjectileScript::RotateOffsets(const Quaternion& rotation)
{
    m_StartForwardVector = rotation * m_StartForwardVector;
    m_EndForwardVector = rotation * m_EndForwardVector;
}

Vector3 ProjectileScript::PathAt(float t) const
{
    const auto& p = m_Path;
    return m_ArcProjectile ? Bezier::CubicBezier(p[0], p[1], p[2], p[3], t) : Math::Lerp(p[0], p[3], t);
}

void ProjectileScript::OnUpdate()
{
    if (!m_FlightPathCalculated)
        return;
    Vector3 now = PathAt(m_TimeElapsed), ahead = PathAt(m_TimeElapsed + Time::Delta()) - now;
    Object().SetPosition(now);
    if (ahead != Vector3(0)) // else it has come to its end
        Object().SetRotation(Math::LookRotation(ahead));
    if (m_Beam) {
        Vector3 way = now - m_Path[0];
        m_Beam->SetPosition(m_Path[0]);
        m_Beam->SetRotation(Math::LookRotation(way));
        m_Beam->SetLocalScale({ 1, 1, glm::length(way) });
    }
    m_TimeElapsed += Time::Delta() * m_Speed;
    if (m_TimeElapsed > m_KillAtTimeValue)
        Arrive();
}

void ProjectileScript::Arrive()
{
    if (m_HitFX)
        Create(m_HitFX)->SetPosition(Object().Position());
    if (m_PirateData)
        m_PirateData->TakeDamage(m_Damage);
    if (m_HitSound == 1)
        SoundMusicManager::Tell(&SoundMusicManager::PlayHighExplosion);
    Object().Destroy();
}
