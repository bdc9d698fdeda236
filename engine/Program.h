#pragma once
#include "engine/platform/Reply.h"
#include <functional>

struct ProgramOptions {
    std::function<void()> prepareNewPlayer; // before a picture of his game is taken
    std::function<void()> openStoreSheet; // Purchases::m_OpenSheet
    std::function<void(const Reply<Nothing>& watched)> openAdvert; // Adverts::m_OpenCard
    std::function<void()> openLoginSheet; // SocialNetwork::m_OpenSheet
};

// The player's program: a window, the real clock, and what was written behind its name. Returns its exit code.
int RunProgram(int argc, char** argv, const ProgramOptions& options);
