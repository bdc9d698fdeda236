#pragma once
#include "game/core/Singleton.h"

enum class ChatMsgType { CHANNEL = 1, GUILD, GUILD_OFFICER, ACTION_BROADCAST };

// Tries a chat server out: asks it again and again what was said, and F1 sends a line. It speaks where the settings
// name its address, "chat-server", and the key that both share, "chat-key" in Base64. What it answers stands in the
// log.
class ChatService : public Singleton<ChatService> {
public:
    void ChatSendAndGet(const std::string& msg, ChatMsgType chatType);

    int m_CurrChannel = 1;

private:
    Fields Bound() override { return { FIELD(m_CurrChannel) }; }
    void OnStart() override;
    void OnUpdate() override;
    Routine ConstantGetCoroutine();
    Routine Ask(std::string script, std::string message);
    void ShowAnswer(const std::string& text, const std::string& iv) const;

    std::string m_ChatServerUrl, m_Key; // both empty where it doesn't speak
};
