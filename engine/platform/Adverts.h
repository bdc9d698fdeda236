#pragma once
#include "engine/platform/Service.h"

enum class Advert { Rewarded, Interstitial };

// Stand-in: an advert of no length that always earns its reward, so that no player misses one.
class Adverts : public Service {
public:
    using Service::Service;

    Reply<Nothing> Load(Advert kind, const std::string& unitId);
    // Covers the game until it is closed. Found: the player watched it and earned the reward. Absent: closed too early.
    Reply<Nothing> Show(Advert kind);
};
