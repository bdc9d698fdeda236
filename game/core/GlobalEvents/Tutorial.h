#pragma once
#include "engine/math/Math.h"
#include "game/core/GlobalEvents/Event.h"

class SceneObject;

// The tutorial, and dialogues.
namespace GlobalEvents {

EVENT(OnTutorialStageComplete, SendTutorialStageComplete, int)
EVENT(OnTutorialCameraEvent, SendTutorialCameraEvent, int) // the step's id
EVENT(OnTutorialButtonClickedEvent, SendTutorialButtonClicked)
EVENT(OnNewClickHereWithAnchorVector, SendNewClickHereWithAnchorVector, const Vector3&) // point there, in the world
EVENT(OnNewClickHereAnchor, SendNewClickHereAnchor, Ref<SceneObject>) // point at this widget
EVENT(OnDialogPlaying, SendDialogPlaying, bool) // opened or closed
EVENT(OnDialogueComplete, SendDialogueCompleteEvent, int) // its type

// Reserved: neither raised nor heard
EVENT(OnClosedUITutorialScreen, SendClosedUITutorialScreen)
EVENT(OnTutorialTroopsSet, SendTutorialTroopSetEvent, Text, int)
EVENT(OnTutorialTileClickedEvent, SendTutorialTileClicked)
EVENT(OnSecondTutorialTileClickedEvent, SendSecondTutorialTileClicked)
EVENT(OnTutorialVictoryButtonEvent, SendTutorialVictoryButton)
EVENT(OnPauseTimeEvent, SendPauseTimeEvent, int)

}
