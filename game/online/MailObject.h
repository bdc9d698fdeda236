#pragma once
#include "game/core/RewardTypeEnum.h"
#include "game/localisation/LanguageEnum.h"
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

enum class MailStatusEnum { PENDING, EXPIRED, CLAIMED };

// A letter to one player, and the present that lies in it.
struct MailObject {
    std::string mailId; // what the player has claimed is remembered by it
    std::string senderId; // "-1": the game itself, which is not named
    std::string senderName;
    std::string recipientId;
    RewardTypeEnum rewardType = RewardTypeEnum::NONE;
    std::string rewardTechnicalName; // of a troop or building
    int rewardAmount = 0;
    int64_t expiryTimestamp = 0; // from this second on it is worth nothing
    std::string messageId; // its texts in all languages; a local letter has none in the store
    MailStatusEnum status = MailStatusEnum::PENDING;
    std::string message;
    LanguageEnum language = LanguageEnum::EN; // of the message

    bool IsLive() const;
    static constexpr std::string_view Local = "LOC-"; // and a text id of the game
    bool IsLocal() const { return messageId.starts_with(Local); }
    bool operator==(const MailObject&) const = default;
};

using MailList = std::vector<MailObject>;

// A list as it lies in the store. None where the text makes no sense: it is no empty list then. A single letter that
// nobody can read hides no other, and stays behind them when the list is written in the place of the former one.
std::optional<MailList> ReadMailList(const std::string& text);
std::string WriteMailList(const MailList& letters, const std::string& former = "[]");

// What a letter says, in all languages.
struct MailLocalisationObject {
    std::string messageId, EN, JA, ZH, ZHTW, KO, ID;
    int64_t created = 0;

    const std::string& GetLocalizedMessage(LanguageEnum language) const; // English where there is no text of its own

    static std::optional<MailLocalisationObject> Read(const std::string& text);
    std::string Write() const;
};
