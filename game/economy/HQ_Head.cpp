#include "game/economy/HQ_Head.h"
#include "engine/motion/ModelMotion.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/economy/TappingManager.h"
#include "game/player/UserAccountManager.h"

COMPONENT(HQ_HeadScaleBasedOnLvl);
COMPONENT(HQ_HeadTapMeter);
COMPONENT(HeadController);

void HQ_HeadScaleBasedOnLvl::OnStart()
{
    ListenForLife<&HQ_HeadScaleBasedOnLvl::UpdateScale>(GlobalEvents::OnPlayerDataLoaded);
    ListenForLife<&HQ_HeadScaleBasedOnLvl::UpdateScale>(GlobalEvents::OnHQLevelChanged);
    if (UserAccountManager::IsUserDataReady())
        UpdateScale();
}

void HQ_HeadScaleBasedOnLvl::UpdateScale()
{
    float level = float(std::clamp(UserAccountManager::Instance()->GetHQLevel(), 0, 100));
    Object().SetLocalScale(Vector3(level / 100 * 0.5f + 0.5f));
}

void HQ_HeadTapMeter::OnUpdate()
{
    if (!TappingManager::HasInstance())
        return;
    constexpr float From = 0.65f; // part of the meter from which it rises
    auto taps = TappingManager::Instance();
    float part = std::clamp(taps->GetTapMeter() / taps->GetMaxTapMeter() - From, 0.0f, 1 - From);
    Vector3 target = m_Rest + Vector3(0, part * m_MaxHeight * 3, 0);
    Object().SetLocalPosition(Math::Lerp(Object().LocalPosition(), target, Time::Delta()));
}

Fields HeadController::Bound()
{
    return { FIELD(m_HeadAnimator), FIELD(m_Eyes), FIELD(m_Lid), FIELD(m_Worn) };
}

void HeadController::ActivateAnimators(bool active)
{
    constexpr float Closed = 0.12f;
    m_HeadAnimator->SetEnabled(active);
    m_Eyes->SetLocalScale({ 1, active ? 1 : Closed, 1 });
}

void HeadController::LiftLid(bool lift)
{
    constexpr float Height = 1.3f, Seconds = 0.5f;
    if (m_Lifting)
        m_Lifting->Stop();
    m_Lifting.reset();
    m_HeadAnimator->SetEnabled(!lift);
    if (lift)
        m_Lifting = Tween::Value(0, Height, Seconds, To<&HeadController::RaiseLid>(this)).With(Easing::OutBack);
    else
        RaiseLid(0);
}

void HeadController::RaiseLid(float height)
{
    for (const auto& part : { m_Lid, m_Worn }) // a season's hat sits on the lid
        part->SetLocalPosition(part->LocalPosition() + Vector3(0, height - m_LidHeight, 0));
    m_LidHeight = height;
}
