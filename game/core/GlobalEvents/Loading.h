#pragma once
#include "game/core/GlobalEvents/Event.h"

// The program starts, or goes to another scene.
namespace GlobalEvents {

EVENT(OnLoadingProgressUpdated, SendLoadingProgressUpdated, float) // 0 to 1
EVENT(OnChangeLoadingTextEvent, SendChangeLoadingTextEvent, Text)
EVENT(OnLoadedSpecificSceneComplete, SendLoadedSpecificSceneEvent, Text) // its name
EVENT(OnConnectionInit, SendConnectionInitEvent)
EVENT(OnRavelinInitLoaded, SendRavelinInitLoaded) // signed in to the database
EVENT(OnBuildingUnlockedDataLoaded, SendBuildingUnlockedDataLoaded)
EVENT(OnTroopUnlockedDataLoaded, SendTroopUnlockedDataLoaded)
EVENT(OnCalendarDataLoaded, SendCalendarDataLoaded)
EVENT(OnAchievementsDataLoaded, SendAchievementsDataLoaded)
EVENT(OnPlayerUIManagerLoaded, SendPlayerUIManagerLoaded)
EVENT(OnTargetVersionNumberReceived, SendTargetVersionNumberReceived)
EVENT(OnUpdateForced, SendUpdateForced)

// Heard, but raised by nothing yet
EVENT(OnChangeSceneTransition, SendChangeSceneTransition)

// Reserved: neither raised nor heard
EVENT(OnRetryRequestEvent, RetryRequest)
EVENT(OnLoadSceneTransitionEnd, SendLoadSceneTransitionEnd)
EVENT(OnTransitionCanvasDestroyed, SendTransitionCanvasDestroyed)
EVENT(OnRequestLoadedGameData, SendRequestLoadedGameData)

}
