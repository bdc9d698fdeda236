#pragma once
#include "game/core/GlobalEvents/Event.h"

// The headquarters.
namespace GlobalEvents {

EVENT(OnHQLevelUpgradedProcess, SendHQLevelUpgradedProcessEvent) // is being applied
EVENT(OnHQLevelChanged, SendHQLevelChangedEvent)
EVENT(OnUpdateProgressBarVisibilityEvent, SendUpdateProgressBarVisibility, bool) // the HQ's bar

}
