#pragma once
#include "game/core/GlobalEvents/Event.h"

namespace GlobalEvents {

EVENT(OnPrestigeEvent, SendPrestigeEvent) // confirmed by the player
EVENT(OnPrestigeDataSet, SendPrestigeDataSet) // applied to the player's record
EVENT(OnPrestigeAbilityUpgraded, SendPrestigeAbilityUpgraded)
EVENT(OnPrestigeCutsceneStart, SendPrestigeCutsceneStart)
EVENT(OnNewIslandShown, SendNewIslandShown) // the old one is out of sight
EVENT(OnPrestigeCutsceneEnd, SendPrestigeCutsceneEnd)

// Reserved: neither raised nor heard
EVENT(OnPrestigeFacilityPanelTap, SendPrestigeFacilityPanelTap, int) // the facility's index

}
