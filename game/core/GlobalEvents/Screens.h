#pragma once
#include "engine/math/Area.h"
#include "game/core/GlobalEvents/Event.h"

class Sprite;

namespace GlobalEvents {

EVENT(OnShowTooltip, SendShowTooltip, Text, Ref<Sprite>, const Area&) // text id, picture, its control on screen
EVENT(OnHideTooltip, SendHideTooltip)
EVENT(OnPopupClosed, SendPopupClosed)
EVENT(OnBottomPanelOpen, SendBottomPanelOpenEvent) // the build menu
EVENT(OnBottomPanelClosed, SendBottomPanelClosedEvent)
EVENT(OnBottomPanelCategoryChanged, SendBottomPanelCategoryChanged)
EVENT(OnMultiplierChanged, SendMultiplierChanged) // how many the build menu buys at once
EVENT(OnAudioSettingsChanged, SendAudioSettingsChanged)

// Reserved: neither raised nor heard
EVENT(OnRequireInteractionButtonUpdate, SendInteractionButtonUpdate)

}
