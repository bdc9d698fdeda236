#pragma once
#include "game/core/GlobalEvents/Event.h"

// Koins, and what earns them.
namespace GlobalEvents {

EVENT(OnKoinsChanged, SendKoinsChanged)
EVENT(OnAKGChanged, SendAKGChanged) // Koins per tap
EVENT(OnPKGChanged, SendPKGChanged) // Koins per second
EVENT(OnPassiveGeneratorAdded, SendPassiveGeneratorAdded)
EVENT(OnKoinGeneratorsLoaded, SendKoinGeneratorsLoaded) // both rates are known for the first time
EVENT(OnKoinsGenerationManagerStarted, SendKoinsGenerationManagerStartedEvent)

// Reserved: neither raised nor heard
EVENT(OnActiveGeneratorAdded, SendActiveGeneratorAdded)

}
