#include "engine/render/Drift.h"

COMPONENT(Drift);

void Drift::OnStart()
{
    m_Home = Object().LocalPosition();
    m_Phase = m_Home.x + m_Home.z; // so that neighbours differ
}

void Drift::OnAnimate()
{
    float angle = float(Time::Game()) * 2 * Math::Pi / m_Seconds + m_Phase;
    Object().SetLocalPosition(m_Home + Vector3(m_Range * std::sin(angle), m_Rise * std::sin(angle), 0));
}
