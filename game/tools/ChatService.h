#pragma once
#include "game/core/Singleton.h"

enum class ChatMsgType { CHANNEL = 1, GUILD, GUILD_OFFICER, ACTION_BROADCAST };

struct ChatMessage {
    float Timestamp = 0;
    std::string Msg, Sender;
    ChatMsgType MsgType = ChatMsgType::CHANNEL;
};

// The key that the chat's server shares, and texts under it. Everything goes as Base64.
class KeyStorage {
public:
    bool IsGood() const { return m_Key.size() == 16 || m_Key.size() == 24 || m_Key.size() == 32; }
    // Empty where it can't be done; the log tells why.
    std::string EncryptMessageCustomIV(const std::string& msg, const std::string& iv) const;
    std::string DecryptMessageCustomIV(const std::string& encrypted, const std::string& iv) const;
    // With an IV of its own behind it. The server joins its texts in another way than it is written to.
    std::string EncryptMessage(const std::string& msg) const;
    std::string DecryptMessage(std::string_view encrypted) const;
    static std::string GenerateNewIV();

    std::string m_Key;
};

// Tries a chat server out: asks it again and again what was said, and F1 sends a line. It speaks where the settings
// name its address, "chat-server", and the key that both share, "chat-key" in Base64. What it answers stands in the
// log.
class ChatService : public Singleton<ChatService> {
public:
    void ChatSendAndGet(const std::string& msg, ChatMsgType chatType);

    int m_CurrChannel = 1;
    std::vector<ChatMessage> UndisplayedMessages;

private:
    Fields Bound() override { return { FIELD(m_CurrChannel) }; }
    void OnStart() override;
    void OnUpdate() override;
    Routine ConstantGetCoroutine();
    Routine Ask(std::string script, std::string message);

    std::string m_ChatServerUrl; // empty where it doesn't speak
    KeyStorage m_KeyStore;
};
