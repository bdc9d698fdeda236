#include "game/tools/DevGame.h"
#include "game/player/Connection.h"
#include "game/player/PlayerPreferenceInterface.h"

COMPONENT(DevGame);

void DevGame::OnAwake()
{
    Object().SurviveScenes();
    Connection::s_Env = eHost::DEVELOPMENT;
    m_LowestBefore = std::exchange(Log::s_Lowest, LogLevel::Info);
}

Routine DevGame::LoadGame()
{
    co_await World::The().Load("LoadingScreen", { .beside = true });
    // A copy of somebody's island would be wiped here, as it comes from another environment.
    PlayerPreferenceInterface::Instance()->SetLastEnv(eHost::DEVELOPMENT);
}

void DevGame::OnDestroy()
{
    Connection::s_Env = {};
    Log::s_Lowest = m_LowestBefore;
}
