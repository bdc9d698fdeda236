#pragma once
#include "game/core/GlobalEvents/Event.h"

class UserData;

// The player and his account.
namespace GlobalEvents {

EVENT(OnPlayerDataLoaded, SendPlayerDataLoaded, UserData&)
EVENT(OnNameChanged, SendNameChanged)
EVENT(OnRecoveryStartEvent, SendRecoveryStartEvent)
EVENT(OnRecoveryProcessEvent, SendRecoveryProcessEvent, int, int) // step, steps in all
EVENT(OnFBLoginSuccessful, SendFBLoginSuccessful)
EVENT(OnFBLoginCancelled, SendFBLoginCancelled) // also when logged out
EVENT(OnStoreChanged, SendStoreChanged) // copies go elsewhere from now on, where there are none yet

// Reserved: neither raised nor heard
EVENT(OnVerifyingAccount, SendVerifyingAccount, UserData&, UserData&)
EVENT(OnViewPlayerSerializeDataLoaded, SendViewPlayerSerializeDataLoaded, int)

}
