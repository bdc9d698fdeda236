#include "game/troops/AI_MixedPeaceWander.h"
#include "engine/motion/ModelMotion.h"
#include "engine/ui/Input.h"
#include "game/troops/AI_PeaceWander.h"
#include "game/troops/AnimationControllerScript.h"
#include "game/world/MapManager.h"

COMPONENT(AI_MixedPeaceWander);

namespace {
constexpr float ShortestPhase = 60, LongestPhase = 120, ShortestRest = 2, LongestRest = 5; // seconds

// While the game is developed K sends all into the air, and L down again.
bool IsToldTo([[maybe_unused]] char key)
{
#ifdef NDEBUG
    return false;
#else
    return Input::IsKeyPressed(key);
#endif
}
}

void AI_MixedPeaceWander::Initialize(bool startGround)
{
    constexpr float Soon = 5;
    m_WanderTimer = startGround ? Random::Range(ShortestPhase, LongestPhase) : Soon;
}

void AI_MixedPeaceWander::OnStart()
{
    m_Figure = Object().Get<AnimationControllerScript>();
    Start(Live());
}

void AI_MixedPeaceWander::OnPointerDown(const PointerEvent&)
{
    Object().Find("Body")->Get<ModelMotion>()->Tap();
}

Routine AI_MixedPeaceWander::Live()
{
    for (;;) {
        m_Figure->Show("LAND", true);
        for (; m_WanderTimer > 0 && !IsToldTo('k'); m_WanderTimer -= Time::Delta()) {
            m_Figure->Show("IDLE", !m_Walk.Step(Object(), Time::Delta(), AI_PeaceWander::TapSpeedFactor()));
            co_await NextFrame();
        }
        co_await TakeOff();
        co_await FlyAbout();
        co_await Land();
        m_WanderTimer = Random::Range(ShortestPhase, LongestPhase);
    }
}

Routine AI_MixedPeaceWander::TakeOff()
{
    m_Walk.LeaveRoad();
    m_Figure->Show("LAND", false);
    m_Figure->Show("TRANSIT", true);
    co_await Seconds(m_TakeoffDelay);
    Vector3 ground = Object().Position(), up { 0, m_LiftOffHeight, 0 };
    for (float time = 0; time < m_LiftOffDuration; time += Time::Delta()) {
        Object().SetPosition(ground + up * (time / m_LiftOffDuration));
        co_await NextFrame();
    }
}

Routine AI_MixedPeaceWander::FlyAbout()
{
    m_Flight.StartFrom(Object().Position());
    m_Figure->Show("TRANSIT", false);
    float rest = Random::Range(ShortestRest, LongestRest);
    for (float left = Random::Range(ShortestPhase, LongestPhase); left > 0 && !IsToldTo('l'); left -= Time::Delta()) {
        m_Figure->Show("IDLE", rest > 0);
        if (rest > 0) {
            rest -= Time::Delta();
            if (rest <= 0)
                m_Flight.ChooseDestination(Object().Position());
        } else if (auto progress = m_Flight.Step(Object(), Time::Delta(), AI_PeaceWander::TapSpeedFactor());
            progress == FreeFlight::Progress::Arrived) {
            rest = Random::Range(ShortestRest, LongestRest);
        } else if (progress == FreeFlight::Progress::Strayed) {
            m_Flight.ChooseDestination(Object().Position());
        }
        co_await NextFrame();
    }
}

Routine AI_MixedPeaceWander::Land()
{
    auto tile = MapManager::Instance()->GetRandomRoadTile();
    Vector3 ground = RoadWalk::FindRoom(*tile), above = ground + Vector3(0, m_LandingHeight, 0);
    m_Flight.PlanWay(Object().Position(), above);
    while (m_Flight.Step(Object(), Time::Delta(), AI_PeaceWander::TapSpeedFactor()) != FreeFlight::Progress::Arrived)
        co_await NextFrame();
    m_Figure->Show("LAND", true);
    m_Figure->Show("TRANSIT", true);
    for (float time = 0; time < m_LandingDuration; time += Time::Delta()) {
        Object().SetPosition(Math::Lerp(above, ground, time / m_LandingDuration));
        co_await NextFrame();
    }
    Object().SetPosition(ground);
    m_Figure->Show("TRANSIT", false);
    m_Walk.StartOn(tile, ground);
}
