#include "game/tools/ChatService.h"
#include "engine/platform/Cipher.h"
#include "engine/platform/Services.h"
#include "engine/ui/Input.h"
#include "game/core/TimeUtility.h"
#include <nlohmann/json.hpp>

COMPONENT(ChatService);

namespace {
constexpr const char* TestUser = "1000036";

std::string Message(const nlohmann::json& more, int channel)
{
    nlohmann::json message { { "userId", TestUser }, { "currChannel", channel } };
    message.update(more);
    return message.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}
}

void ChatService::OnStart()
{
    std::string server = Services::The().Setting("chat-server"), key = FromBase64(Services::The().Setting("chat-key"));
    if (server.empty() || (key.size() != 16 && key.size() != 24 && key.size() != 32))
        return;
    m_ChatServerUrl = server;
    m_Key = key;
    Start(ConstantGetCoroutine());
}

void ChatService::OnUpdate()
{
    constexpr int F1 = 0x4000003A;
    if (Input::IsKeyPressed(F1))
        ChatSendAndGet(fmt::format("hello at timestamp: {:.0f}", std::floor(TimeUtility::GetCurrentUnixTimestamp())),
            ChatMsgType::CHANNEL);
}

void ChatService::ChatSendAndGet(const std::string& msg, ChatMsgType chatType)
{
    if (m_Key.empty())
        return;
    Log::Info("Sending chat message: {}", msg);
    Start(Ask("chatSendNGet.php", Message({ { "chatType", int(chatType) }, { "msg", msg } }, m_CurrChannel)));
}

Routine ChatService::ConstantGetCoroutine()
{
    while (true) {
        co_await Ask("chatGet.php", Message(nlohmann::json::object(), m_CurrChannel));
        co_await Seconds(2.5);
    }
}

Routine ChatService::Ask(std::string script, std::string message)
{
    const std::string iv = RandomBytes(16);
    std::string error;
    auto data = EncryptStringToBytes_Aes(message, m_Key, iv, error);
    auto answer = co_await Services::The().web->Send({ .address = m_ChatServerUrl + script,
        .form = { { "data", ToBase64(data.value_or("")) }, { "iv", ToBase64(iv) } } });
    if (!answer)
        Log::Error("www call to {} failed http error: {}", script, answer.value.status);
    else if (answer.value.body.starts_with("error:"))
        Log::Error("www call to {} failed script error: {}", script, answer.value.body);
    else
        ShowAnswer(answer.value.body, iv);
}

void ChatService::ShowAnswer(const std::string& text, const std::string& iv) const
{
    std::string error;
    if (auto plain = DecryptStringFromBytes_Aes(FromBase64(text), m_Key, iv, error))
        Log::Warning("{}", *plain);
    else
        Log::Error("The chat server's answer can't be read: {}", error);
}
