#pragma once
#include "engine/platform/Service.h"

enum class Advert { Rewarded, Interstitial };

// Stand-in: the game shows a card of its own. Without one a rewarded advert has no length and always earns its reward.
class Adverts : public Service {
public:
    using Service::Service;

    Reply<Nothing> Load(Advert kind, const std::string& unitId);
    // Found: the player watched it and earned the reward. Absent: closed too early.
    Reply<Nothing> Show(Advert kind);

    // Lays the card over the game and answers when it is closed. Interstitials would only interrupt: none is seen.
    std::function<void(const Reply<Nothing>& watched)> m_OpenCard;
};
