#pragma once
#include <functional>

// The player's program: a window, the real clock, and what was written behind its name. Returns its exit code.
// Pictures show a new player's game, which is first prepared for them.
int RunProgram(int argc, char** argv, const std::function<void()>& prepareNewPlayer);
