/*
 * Posts encrypted forms to a chat server and logs what comes back. OnStart reads the key before
 * the address, so an unusable key leaves the address empty, and the empty address is what silences
 * ChatSendAndGet. After that a polling loop and F1 both go through Ask, which makes a new IV for
 * each request and reads the answer under that same IV.
 */
#include "game/tools/ChatService.h"
#include "engine/platform/Cipher.h"
#include "engine/platform/Services.h"
#include "engine/ui/Input.h"
#include "game/core/TimeUtility.h"
#include <nlohmann/json.hpp>

COMPONENT(ChatService);

namespace {
constexpr const char* TestUser = "1000036";

// The two fields here go with each request; update lays the caller's fields over them, so a field
// of the same name in more would win. The replace handler puts a substitute character for invalid
// UTF-8, where dump would otherwise throw.
std::string Message(const nlohmann::json& more, int channel)
{
    nlohmann::json message { { "userId", TestUser }, { "currChannel", channel } };
    message.update(more);
    return message.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}
}

void ChatService::OnStart()
{
    m_KeyStore.m_Key = FromBase64(Services::The().Setting("chat-key"));
    if (!m_KeyStore.IsGood())
        return;
    m_ChatServerUrl = Services::The().Setting("chat-server");
    if (!m_ChatServerUrl.empty())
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
    if (m_ChatServerUrl.empty())
        return;
    Log::Info("Sending chat message: {}", msg);
    Start(Ask("chatSendNGet.php", Message({ { "chatType", int(chatType) }, { "msg", msg } }, m_CurrChannel)));
}

Routine ChatService::ConstantGetCoroutine()
{
    while (true) {
        // The pause begins when the answer is in, so polls of this loop don't overlap. A failed
        // one is logged by Ask, and the loop goes on.
        co_await Ask("chatGet.php", Message(nlohmann::json::object(), m_CurrChannel));
        co_await Seconds(2.5);
    }
}

// Takes its texts by value: a coroutine can outlive the caller's temporaries, and references to
// them would dangle after the first wait.
Routine ChatService::Ask(std::string script, std::string message)
{
    const std::string iv = KeyStorage::GenerateNewIV();
    auto answer = co_await Services::The().web->Send({ .address = m_ChatServerUrl + script,
        .form = { { "data", m_KeyStore.EncryptMessageCustomIV(message, iv) }, { "iv", iv } } });
    // An answer that begins with "error:" is plain text and must be caught before the last branch,
    // which takes the body for Base64 under our IV.
    if (!answer)
        Log::Error("www call to {} failed http error: {}", script, answer.value.status);
    else if (answer.value.body.starts_with("error:"))
        Log::Error("www call to {} failed script error: {}", script, answer.value.body);
    else
        Log::Warning("{}", m_KeyStore.DecryptMessageCustomIV(answer.value.body, iv));
}

// ---- Texts under its key

std::string KeyStorage::GenerateNewIV()
{
    // One AES block of 16 bytes, which makes 24 characters in Base64.
    return ToBase64(RandomBytes(16));
}

std::string KeyStorage::EncryptMessageCustomIV(const std::string& msg, const std::string& iv) const
{
    std::string error;
    auto encrypted = EncryptStringToBytes_Aes(msg, m_Key, FromBase64(iv), error);
    if (!encrypted)
        Log::Error("The chat's message can't be written: {}", error);
    return ToBase64(encrypted.value_or(""));
}

std::string KeyStorage::DecryptMessageCustomIV(const std::string& encrypted, const std::string& iv) const
{
    std::string error;
    auto plain = DecryptStringFromBytes_Aes(FromBase64(encrypted), m_Key, FromBase64(iv), error);
    if (!plain)
        Log::Error("The chat server's answer can't be read: {}", error);
    return plain.value_or("");
}

std::string KeyStorage::EncryptMessage(const std::string& msg) const
{
    std::string iv = GenerateNewIV();
    return EncryptMessageCustomIV(msg, iv) + "----IV----" + iv;
}

std::string KeyStorage::DecryptMessage(std::string_view encrypted) const
{
    constexpr std::string_view Joint = "-----intravenous-----";
    // Base64's standard alphabet has no hyphen, so the first match is the joint: the encrypted
    // text stands before it, the IV behind it.
    size_t end = encrypted.find(Joint);
    if (end == encrypted.npos) {
        Log::Error("Server Response: Corrupted return!");
        return "";
    }
    return DecryptMessageCustomIV(
        std::string(encrypted.substr(0, end)), std::string(encrypted.substr(end + Joint.size())));
}
