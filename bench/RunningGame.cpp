/*
 * Starts the whole game for a benchmark, offline and with its files in a temporary folder, and
 * runs it frame by frame. The constructor returns once the scene's data has loaded or its limit of
 * frames is reached; only then can the island be filled, as the helpers work on the game's global
 * instances. They rely on a living RunningGame, even the static ones. Show may be called later to
 * add a picture to each frame.
 */
#include "bench/RunningGame.h"
#include "engine/render/Gl.h"
#include "engine/render/Window.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/Global_GameSettings.h"
#include "game/economy/FacilitiesManager.h"
#include "game/player/PlayerPreference.h"
#include "game/player/SaveRecords.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/troops/TroopDataManager.h"
#include "game/troops/TroopSpawner.h"
#include "game/ui/UI_Panel.h"
#include "game/world/BuildingDataManager.h"
#include "game/world/MapManager.h"
#include "game/world/Tile_DataScript.h"
#include <ctime>
#include <filesystem>

RunningGame::RunningGame()
{
    Services::The().device.m_IsOnline = [] { return false; };
    Services::The().preferences.SetInt("privacy_policy_read", 1);
    PlayerPreference::SetTutorialStarted(PlayerPreference::LastStage);
    Services::The().preferences.SetFloat("local_timeToNextPirateEvent", 300); // the raid is due
    bool ready = false;
    Callback<> done([&] { ready = true; });
    GlobalEvents::OnLoadSceneDataComplete.Add(done);
    // The event comes from within a frame, so the game has to run while we wait; the limit ends
    // the wait if it never comes.
    for (int frame = 0; !ready && frame < 500; ++frame)
        Frame();
    // The callback refers to the local variable ready, so it must leave the event before the
    // constructor returns.
    GlobalEvents::OnLoadSceneDataComplete.Remove(done);
}

RunningGame::~RunningGame()
{
    m_Engine.m_Services.SaveAll(); // else it would write behind us
    // m_Engine is destroyed only after this body. The folder's name is the same for each game, so
    // clearing it lets the next one start without this one's record.
    std::filesystem::remove_all(m_Folder);
}

void RunningGame::Frame()
{
    // The step is fixed: thirty frames are one second of game time, however long they take to
    // compute.
    m_Engine.Frame(1 / 30.0f);
    if (m_IsShown)
        glFinish(); // as a window on a screen does
}

bool RunningGame::Show(int width, int height)
{
    std::string error;
    std::shared_ptr<Window> window = Window::Open({ .width = width, .height = height, .offscreen = true }, error);
    // Without a window the game goes on as before and Frame draws nothing for it; the caller
    // learns of it from the result.
    m_IsShown = bool(window);
    if (m_IsShown)
        m_Engine.ShowIn(window);
    return m_IsShown;
}

void RunningGame::PlaceTroops(int count)
{
    Global_GameSettings::Instance()->m_MaximumNumberOfTroops = count;
    const auto& kinds = TroopDataManager::Instance()->m_UnlockData;
    for (int i = 0; i < count; ++i) {
        // Steps of four spread a few troops over the whole list, and the remainder wraps round:
        // with 101 kinds, troop 25 gets kind 100 and troop 26 gets kind 3. The list must not be
        // empty.
        TroopCreatedData troop { true, kinds[size_t(i) * 4 % kinds.size()].m_TechnicalName, i };
        TroopSpawner::Instance()->PlaceTroop(std::make_shared<TroopCreatedData>(troop));
    }
}

void RunningGame::AddBuildings(size_t count)
{
    auto& buildings = UserAccountManager::Instance()->m_UserData.m_AllBuildingData.m_AllCreatedBuildingData;
    std::vector<std::string> kinds;
    for (const auto& kind : BuildingDataManager::Instance()->m_UnlockData)
        if (const auto& name = kind.m_TechnicalName; // those of three tiles fit nowhere here
            name.find("BARRACKS") == name.npos && name.find("HANGAR") == name.npos)
            kinds.push_back(name);
    // The count is the size the record shall reach, not the number to add: with 3 buildings there,
    // 50 adds 47. If the buildable tiles run out first, it stays smaller.
    for (const auto& tile : MapManager::Instance()->GetMapData()->m_MapTiles)
        if (tile->m_TileObject->Get<Tile_DataScript>()->m_IsBuildable && buildings.size() < count) {
            Vector3 place = tile->m_GlobalPosition;
            // Spreads the buildings evenly over the kinds: with 200 kinds and a count of 50 they
            // get kinds 0, 4, 8 and so on up to 196. They all differ only if there are at least as
            // many kinds as the count.
            BuildingCreatedData building { true, kinds[buildings.size() * kinds.size() / count], place.x, place.y,
                place.z };
            buildings.push_back(std::make_shared<BuildingCreatedData>(building));
        }
}

void RunningGame::Grow()
{
    auto account = UserAccountManager::Instance();
    for (int i = 0; i < int(account->m_UserData.m_AllFacilityData.size()); ++i) {
        account->SetFacilityLevel(200, i);
        FacilitiesManager::Instance()->ActivateFacility(i, false);
    }
    account->SetHQLevel(390);
    GlobalEvents::SendHQLevelChangedEvent();
    PlaceTroops(50);
    AddBuildings(50);
    // AddBuildings has only written to the record, so this must come after it.
    GlobalEvents::SendRepopulateAllBuildings();
    constexpr int Settled = 200; // frames; by then all that is new has been announced
    for (int frame = 0; frame < Settled; ++frame) {
        UI_Panel::Instance()->DestroyAllPanel(); // the day's gift would cover it
        Frame();
    }
}

// Adds up the work of all threads and leaves out waiting: two threads busy for 10 ms make 20 ms.
// Only the difference of two calls is of use.
double ProcessorTime()
{
    timespec time;
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}
