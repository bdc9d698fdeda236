#pragma once
#include "game/core/GlobalEvents/Event.h"

// The island as a whole, and its looks.
namespace GlobalEvents {

EVENT(OnTilePoolLoaded, SendTilePoolLoaded)
EVENT(OnLoadSceneDataComplete, SendLoadSceneDataCompleteEvent) // the island is built
EVENT(OnRepopulateAllBuildings, SendRepopulateAllBuildings)
EVENT(OnRepopulateAllTroops, SendRepopulateAllTroops)
EVENT(OnSeasonChanged, SendSeasonChanged)
EVENT(OnDespawnIslandSkin, SendDespawnIslandSkin) // parts of the old skin remove themselves
EVENT(OnIslandSkinSet, SendIslandSkinSet) // of the island or its head
EVENT(OnDespawnIslandHeadSkin, SendDespawnIslandHeadSkin)
EVENT(OnIslandHeadSkinSet, SendIslandHeadSkinSet)

// Reserved: neither raised nor heard
EVENT(OnGuildInventoryRefreshedEvent, SendGuildInventoryRefreshedEvent)
EVENT(OnRefreshGuildInventoryEvent, SendRefreshGuildInventoryEvent)
EVENT(OnGuildSearchComplete, SendGuildSearchCompleteEvent)
EVENT(OnEnemyDistrictManagerReady, SendEnemyDistrictManagerReady)
EVENT(OnDemoArmyManagerReady, SendDemoArmyManagerReady)
EVENT(OnTargetRegisteredToDistrict, SendTargetRegisteredToDistrictEvent, int)
EVENT(OnScoutDistrictSelected, SendScoutDistrictSelected, bool, int, int)

}
