#pragma once
#include "game/core/GlobalEvents/Event.h"

class SceneObject;

// Troops and pirates.
namespace GlobalEvents {

EVENT(OnBuyTroop, SendBuyTroop)
EVENT(OnSpawnTroop, SendSpawnTroop)
EVENT(OnGetTroopAsReward, SendGetTroopAsReward)
EVENT(OnTroopDataEvent, SendTroopDataEvent) // a unit came to the island or left it
EVENT(OnRareSpawnEventStarted, SendRareSpawnEventStarted, int) // the raid's number
EVENT(OnRareSpawnDestroyed, SendRareSpawnDestroyedEvent)
EVENT(OnRareSpawnDestroyedFXCompleted, SendRareSpawnDestroyedFXCompletedEvent)
EVENT(OnRareSpawnEscaped, SendRareSpawnEscapedEvent)

// Heard, but raised by nothing yet
EVENT(OnGetTroopAsRewardEnd, SendGetTroopAsRewardEnd)

// Reserved: neither raised nor heard
EVENT(OnClearSelectedTroopButtonsEvent, SendClearSelectedTroopButtonsEvent)
EVENT(OnGroundTroopDespawn, SendTroopDespawnEvent)
EVENT(OnAirTroopDespawn, SendAirTroopDespawnEvent)
EVENT(OnCollectTroopEvent, SentCollectTroops)
EVENT(OnProduceTroopEvent, SentProduceTroops)
EVENT(OnTroopUIButtonEvent, SendTroopUIButton, Ref<SceneObject>)

}
