/*
 * Encrypts a sample text under a random key and IV, decrypts it again and logs both texts for
 * comparison. A copy made of plain characters goes to the test server in a routine of its own, and
 * the local round trip doesn't wait for its answer.
 */
#include "game/tools/Encryption.h"
#include "engine/platform/Cipher.h"
#include "engine/platform/Services.h"

COMPONENT(Encryption);

namespace {
// The server reads plain characters only.
std::string AsciiText(std::string bytes)
{
    // The cast matters: where char is signed, bytes from 128 up are negative and would never be
    // greater than 127.
    std::ranges::replace_if(bytes, [](char byte) { return uint8_t(byte) > 127; }, '?');
    return bytes;
}

std::string ForLog(std::string text)
{
    // Catches high bytes whether char is signed (they fall below the space) or unsigned (they lie
    // above the tilde).
    std::ranges::replace_if(text, [](char letter) { return letter < ' ' || letter > '~'; }, '?');
    return text;
}
}

void Encryption::OnStart()
{
    const std::string original = "Here is some data to encrypt!", key = RandomBytes(32), iv = RandomBytes(16);
    std::string error;
    std::optional<std::string> encrypted = EncryptStringToBytes_Aes(original, key, iv, error), decrypted;
    if (encrypted) {
        Log::Info("========= encrypted: {}", ForLog(*encrypted));
        Start(AskServer({ { "str", AsciiText(*encrypted) }, { "key", AsciiText(key) }, { "IV", AsciiText(iv) } }));
        decrypted = DecryptStringFromBytes_Aes(*encrypted, key, iv, error);
    }
    // Empty if either step failed, so this one check covers both, and error holds the text of the
    // step that did.
    if (!decrypted)
        return Log::Error("Error: {}", error);
    Log::Info("============== Original: {}", original);
    Log::Info("============== Round Trip: {}", *decrypted);
}

Routine Encryption::AskServer(std::map<std::string, std::string> form)
{
    std::string server = Services::The().Setting("test-server");
    if (server.empty()) {
        Log::Info("No server is asked: the settings name no test-server");
        co_return;
    }
    // The path is appended as it is, so the setting has to end with a slash.
    auto answer
        = co_await Services::The().web->Send({ .address = server + "Server/test.php", .form = std::move(form) });
    if (answer)
        Log::Info("============ Result from server: {}", answer.value.body);
    else
        Log::Error("======= EEEEHH!!! {}",
            answer.value.status ? fmt::format("It answers {}", answer.value.status) : "It doesn't answer");
}
