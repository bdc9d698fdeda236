#include "game/world/HQ_Stages.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/economy/PrestigeSequence_Controller.h"
#include "game/player/UserAccountManager.h"

COMPONENT(HQ_Stages);

void HQ_Stages::OnEnable()
{
    Update();
    Listen<&HQ_Stages::Update>(GlobalEvents::OnPlayerDataLoaded);
    Listen<&HQ_Stages::Update>(GlobalEvents::OnHQLevelChanged);
    Listen<&HQ_Stages::Update>(GlobalEvents::OnNewIslandShown);
}

void HQ_Stages::Update()
{
    if (PrestigeSequence_Controller::ShowsOldIsland())
        return;
    int level = UserAccountManager::HasInstance() ? UserAccountManager::Instance()->GetHQLevel() : 1;
    for (auto& stage : m_Stages)
        stage.m_Object->SetActive(level >= stage.m_FromLevel && (stage.m_ToLevel < 0 || level <= stage.m_ToLevel));
    m_Level = level;
}

// Each frame, since others let the head grow and rise.
void HQ_Stages::OnUpdate()
{
    float grown = Math::Clamp01(float(m_Level) / 100), head = m_Zim->Parent()->LocalScale().x;
    m_Zim->SetLocalScale(Vector3(Math::Lerp(m_Sizes.x, m_Sizes.y, grown) / head));
    m_Zim->SetLocalPosition({ 0, (m_Level < m_WallAt ? m_Heights.x : m_Heights.y) / head, 0 });
}
