#pragma once
#include "game/core/GlobalEvents/Event.h"

class TileDataRuntime;

// Buildings, and the edit mode in which they are placed.
namespace GlobalEvents {

EVENT(OnTileDeployable, SendTileDeployable, TileDataRuntime&)
EVENT(OnNewBuildingPurchased, SendNewBuildingPurchased)
EVENT(OnGetBuildingAsReward, SendGetBuildingAsReward, Text) // technical name; also when bought in a season's shop
EVENT(OnEnterEditMode, SendEnterEditMode)
EVENT(OnExitEditMode, SendExitEditMode)
EVENT(OnModifyBuildings, SendModifyBuildingEvent) // one is to be placed or moved
EVENT(OnSelectBuilding, SendSelectBuildingEvent)
EVENT(OnRotateBuilding, SendRotateBuildingEvent)
EVENT(OnRemoveBuilding, SendRemoveBuildingEvent)
EVENT(OnBuildingMoved, SendBuildingMoved)
EVENT(OnPreConfirmBuilding, SendPreConfirmBuildingEvent) // its placement is about to be confirmed
EVENT(OnConfirmBuilding, SendConfirmBuildingEvent)
EVENT(OnConfirmBuildingComplete, SendConfirmBuildingCompleteEvent)

// Heard, but raised by nothing yet
EVENT(GridTransparencyEvent, SentGridTransparency, float)

// Reserved: neither raised nor heard
EVENT(OnBuildingInspect, SendBuildingInspect, bool)
EVENT(OnProductionBuildingsUpdate, SendProductionBuildingsUpdates)

}
