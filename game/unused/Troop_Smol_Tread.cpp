#include "game/unused/Troop_Smol_Tread.h"

COMPONENT(Troop_Smol_Tread);

void Troop_Smol_Tread::OnLateUpdate()
{
    constexpr float Factor = -0.2f, Round = 10;
    auto animator = Object().Get<Animator>();
    float rate = animator && animator->IsIn("Walk") ? animator->GetFloat("Walking") : 0;
    auto offset = [&](float multiplier) {
        return float(std::fmod(Time::Game() * double(rate * multiplier * Factor), double(Round)));
    };
    rend->m_Material.Set("_MainTexOffset", { offset(scrollMultiplierU), offset(scrollMultiplierV), 0, 0 });
}
