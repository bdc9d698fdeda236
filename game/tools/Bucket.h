#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Sprite.h"
#include "game/core/RewardTypeEnum.h"
#include "game/player/eHost.h"
#include "game/tools/PlayersStore.h"
#include <array>

// A letter with a present, as the operator has composed it.
struct MailStruct {
    eHost env = eHost::DEVELOPMENT;
    std::string recipientId;
    RewardTypeEnum rewardType = RewardTypeEnum::GEMS;
    std::string technicalName; // of a troop or building
    int rewardAmount = 0;
    std::string expiryDatetime; // "12/31/2026 23:59:00", in local time
    std::array<std::string, 6> message; // EN, JA, ZH, ZHTW, KO, ID
    Ref<Sprite> itemSprite;
};

// The stores of all players, where the settings' file "services" has the operator's way in:
//
//     admin-production = http://operator:PASSWORD@host:7444/
//     admin-development = ...
class Bucket : public Component {
public:
    const PlayersStore* FindStore(eHost env) const; // null without a setting
    // Absent: nobody there has this id.
    Reply<Nothing> SendSingleMail(MailStruct mail);

    static std::string GetRandomSingleMailId();

private:
    void OnAwake() override;
    Routine Send(MailStruct mail, Reply<Nothing> answer);

    std::map<eHost, std::shared_ptr<PlayersStore>> m_Stores;
};
