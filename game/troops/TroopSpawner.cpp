#include "game/troops/TroopSpawner.h"
#include "engine/base/Random.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/render/Collider.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/core/GlobalEvents/Troops.h"
#include "game/core/PrefabDataManager.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/presentation/FollowTargetScript.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/troops/AI_AirPeaceWander.h"
#include "game/troops/AI_GroundPeaceWander.h"
#include "game/troops/AI_MixedPeaceWander.h"
#include "game/troops/AnimationControllerScript.h"
#include "game/troops/TroopDataManager.h"
#include "game/troops/Troop_DataScript.h"
#include "game/world/MapManager.h"

COMPONENT(TroopSpawner);

void TroopSpawner::OnEnable()
{
    Singleton::OnEnable();
    Listen<&TroopSpawner::HandleRepopulateTroops>(GlobalEvents::OnRepopulateAllTroops);
    Listen<&TroopSpawner::StopRoutines>(GlobalEvents::OnPrestigeDataSet); // those on their way stay in the inventory
}

void TroopSpawner::HandleRepopulateTroops()
{
    for (const auto& record : UserAccountManager::Instance()->m_UserData.m_AllTroopData.m_AllCreatedTroopData)
        if (record->m_Placed)
            PlaceTroop(record);
}

// ---- Where it stands

TroopSpawner::Place TroopSpawner::ChoosePlace(const Troop_DataScript& kind)
{
    constexpr float Wide = 5, Low = 3, High = 6; // over the roofs
    if (!kind.m_IsMixedUnit && !kind.m_IsGroundUnit)
        return { FreeFlight::OutOfRepulsors(
                     { Random::Range(-Wide, Wide), Random::Range(Low, High), Random::Range(-Wide, Wide) }),
            nullptr };
    auto map = MapManager::Instance();
    auto tile = map->GetRandomRoadTile();
    constexpr int Looks = 4; // for one with fewer others
    for (int i = 0; i < Looks && tile && !tile->m_Walkers.empty(); ++i)
        if (auto other = map->GetRandomRoadTile(); other->m_Walkers.size() < tile->m_Walkers.size())
            tile = other;
    return { tile ? RoadWalk::FindRoom(*tile) : Vector3(0), tile };
}

bool TroopSpawner::HasNowhereToStand(const Troop_DataScript& kind, const Place& place)
{
    return (kind.m_IsMixedUnit || kind.m_IsGroundUnit) && !place.tile;
}

Ref<SceneObject> TroopSpawner::PlaceTroop(Record record)
{
    auto original = PrefabDataManager::Instance()->GetTroopPrefab(record->m_TechName);
    if (!original)
        return nullptr;
    auto kind = original->Get<Troop_DataScript>();
    Place place = ChoosePlace(*kind);
    return HasNowhereToStand(*kind, place) ? nullptr : CreateAt(place, std::move(record));
}

Ref<SceneObject> TroopSpawner::CreateAt(const Place& place, Record record)
{
    TroopDataManager::Instance()->TakeAway(record); // all may have been placed anew while it was on its way
    auto troop = Create(PrefabDataManager::Instance()->GetTroopPrefab(record->m_TechName));
    troop->SetPosition(place.position);
    troop->SetRotation(Math::Euler(0, Random::Range(0.0f, 360.0f), 0));
    auto kind = troop->Get<Troop_DataScript>();
    kind->m_CreatedData = std::move(record);
    if (kind->m_IsMixedUnit) {
        auto wander = troop->Get<AI_MixedPeaceWander>();
        wander->m_Walk.m_Speed = kind->m_GroundSpeed;
        wander->m_Flight.m_MaxSpeed = kind->m_AirSpeed;
        wander->m_LandingHeight = kind->m_LandingHeight;
        wander->m_LandingDuration = kind->m_LandingDuration;
        wander->m_LiftOffHeight = kind->m_LiftOffHeight;
        wander->m_LiftOffDuration = kind->m_LiftOffDuration;
        wander->m_TakeoffDelay = kind->m_TakeoffDelay;
        wander->m_Walk.StartOn(place.tile, place.position);
        wander->Initialize(Random::Range(0, 2) == 1);
    } else if (kind->m_IsGroundUnit) {
        auto wander = troop->Get<AI_GroundPeaceWander>();
        wander->m_Walk.m_Speed = kind->m_Speed;
        wander->m_Walk.StartOn(place.tile, place.position);
    } else {
        troop->Get<AI_AirPeaceWander>()->m_Flight.m_MaxSpeed = kind->m_Speed;
    }
    TroopDataManager::Instance()->LimitTroops(); // only now it counts
    return troop;
}

// ---- Before the player's eyes

namespace {
bool IsHouseBefore(const Vector3& place, float heading, float tilt)
{
    constexpr float Way = 5; // to the camera
    Vector3 toCamera = -Math::Forward(Math::Euler(tilt, heading, 0));
    auto hit = Collider::Cast({ place, toCamera }, Way);
    return hit.collider && !hit.collider->Object().GetInParents<Troop_DataScript>();
}

// Towards the middle of the island, or the nearest heading from which he is seen down to his feet, or at least to his
// head. Whoever stands at the shore is looked at from the island: from outside, trees and building sites hide him.
float ChooseHeading(const Vector3& place, float tilt)
{
    constexpr float Feet = 0.08f, Head = 0.3f; // over the ground
    constexpr float Shore = 3.6f, Outwards = 135; // from the middle; behind the outermost roads
    float inwards = Math::Heading(-place), least = place.y < 1 && glm::length(place) > Shore ? Outwards : 0;
    for (float height : { Feet, Head })
        for (float turn : { 0, 45, -45, 90, -90, 135, -135, 180 })
            if (std::abs(turn) >= least && !IsHouseBefore(place + Vector3(0, height, 0), inwards + turn, tilt))
                return inwards + turn;
    return inwards;
}
}

bool TroopSpawner::SpawnTroop(Record record)
{
    auto original = PrefabDataManager::Instance()->GetTroopPrefab(record->m_TechName);
    if (!original)
        return false;
    auto kind = original->Get<Troop_DataScript>();
    Place place = ChoosePlace(*kind);
    if (HasNowhereToStand(*kind, place))
        return true; // the record stays
    auto camera = ZimzimCameraManager::Instance();
    if (!ZimzimCameraManager::TakesPictures()) { // the store was late: he builds, or sees the prestige's film
        CreateAt(place, std::move(record));
        return true;
    }
    constexpr float Zoom = 0.2f;
    camera->ZoomToNewLocation(place.position, ChooseHeading(place.position, camera->m_TiltAngle), camera->m_TiltAngle,
        Zoom, CameraMode::PICTURE);
    camera->UseLimits(bool(place.tile));
    Start(Appear(std::move(record), place));
    return true;
}

Routine TroopSpawner::Appear(Record record, Place place)
{
    constexpr float Delay = 0.7f;
    co_await Seconds(Delay);
    // While a screen is open the camera stands still.
    co_await Until([] { return !ZimzimCameraManager::Instance()->IsFlying(); });
    if (!record->m_Placed)
        co_return; // it was put into the bag meanwhile
    auto troop = m_Newcomer = CreateAt(place, std::move(record));
    Vector3 toPlayer = ZimzimCameraManager::Instance()->Object().Position() - place.position;
    troop->SetRotation(Math::Euler(0, Math::Heading(toPlayer), 0));
    troop->Get<AnimationControllerScript>()->m_SkipIntroAnim = false;
    constexpr float Fall = 0.25f; // in its animation
    auto dust = Create(PrefabDataManager::Instance()->m_FXTroopSpawn);
    dust->SetPosition(place.position);
    ParticleSystem::Delay(*dust, Fall);
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISpawnTroop);
    GlobalEvents::SendSpawnTroop();
    co_await NextFrame();
    if (troop && troop == m_Newcomer) // of several the last one, to which the camera flew
        troop->Get<FollowTargetScript>()->FollowThis();
}
