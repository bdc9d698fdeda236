/*
 * Declares the events for loading, upgrading and boosting facilities, with a raiser for each.
 */
#pragma once
#include "game/core/GlobalEvents/Event.h"

// A declaration is enough here, since the events carry the controller by reference; handlers that
// use it need its full type.
class BoostController;

// Facilities and boosts.
namespace GlobalEvents {

EVENT(OnFacilitiesLoaded, SendFacilitiesLoadedEvent)
EVENT(OnFacilityUpgraded, SendFacilityUpgraded, int, int, int) // index, skin, level
EVENT(OnFacilityPassiveRateUpdate, SendFacilityPassiveRateUpdate)
EVENT(OnBoostDataLoaded, SendBoostDataLoaded, BoostController&)
EVENT(OnBoostUpdated, SendBoostUpdated) // a level was stored
EVENT(OnBoostsChanged, SendBoostsChanged)
EVENT(OnBoostActivated, SendBoostActivated, BoostController&)
EVENT(OnBoostEnded, SendBoostEnded, BoostController&)
EVENT(OnResetBoostCooldowns, SendResetBoostCooldowns)

}
