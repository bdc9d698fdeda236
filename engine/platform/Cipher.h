#pragma once
#include <optional>
#include <string>

std::string RandomBytes(size_t count); // that nobody can guess

std::string ToBase64(const std::string& bytes);
std::string FromBase64(const std::string& text); // empty for anything else

// AES in chained blocks (CBC, padded by PKCS 7), as servers outside understand it: the key has 16, 24 or 32 bytes, the
// IV 16. Nobody notices where somebody has changed the text on its way: what stays on this machine lies in the
// ProtectedStore. None where it can't be done; the reason is in `error`.
std::optional<std::string> EncryptStringToBytes_Aes(
    const std::string& plainText, const std::string& key, const std::string& iv, std::string& error);
std::optional<std::string> DecryptStringFromBytes_Aes(
    const std::string& cipherText, const std::string& key, const std::string& iv, std::string& error);
