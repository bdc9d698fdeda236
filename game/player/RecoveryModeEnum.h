#pragma once

// How far the recovery of an account from the cloud has come; it goes on after a restart.
enum class RecoveryModeEnum { NONE, START, ENDED };
