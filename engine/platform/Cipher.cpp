#include "engine/platform/Cipher.h"
#include <algorithm>
#include <memory>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <stdexcept>

namespace {

constexpr size_t BlockSize = 16;

const unsigned char* Bytes(const std::string& text)
{
    return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* Bytes(std::string& text)
{
    return reinterpret_cast<unsigned char*>(text.data());
}

std::optional<std::string> Transform(bool encrypts, const char* name, const std::string& text, const std::string& key,
    const std::string& iv, std::string& error)
{
    std::pair<const char*, const std::string&> given[] = { { name, text }, { "Key", key }, { "IV", iv } };
    for (auto& [what, value] : given)
        if (value.empty()) {
            error = std::string(what) + " is empty";
            return {};
        }
    const EVP_CIPHER* kind = key.size() == 16 ? EVP_aes_128_cbc()
        : key.size() == 24                    ? EVP_aes_192_cbc()
        : key.size() == 32                    ? EVP_aes_256_cbc()
                                              : nullptr;
    if (!kind || iv.size() != BlockSize) {
        error = kind ? "IV has a wrong length" : "Key has a wrong length";
        return {};
    }
    std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    std::string result(text.size() + BlockSize, '\0');
    int length = 0, rest = 0;
    if (EVP_CipherInit_ex(cipher.get(), kind, nullptr, Bytes(key), Bytes(iv), encrypts) != 1
        || EVP_CipherUpdate(cipher.get(), Bytes(result), &length, Bytes(text), int(text.size())) != 1
        || EVP_CipherFinal_ex(cipher.get(), Bytes(result) + length, &rest) != 1) {
        error = std::string(name) + " doesn't fit the key";
        return {};
    }
    result.resize(size_t(length + rest));
    return result;
}

}

std::string RandomBytes(size_t count)
{
    std::string bytes(count, '\0');
    if (RAND_bytes(Bytes(bytes), int(count)) != 1)
        throw std::runtime_error("no source of secure chance");
    return bytes;
}

std::string ToBase64(const std::string& bytes)
{
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0'); // and the end that is written too
    text.resize(size_t(EVP_EncodeBlock(Bytes(text), Bytes(bytes), int(bytes.size()))));
    return text;
}

std::string FromBase64(const std::string& text)
{
    std::string bytes(text.size() / 4 * 3, '\0');
    if (text.size() % 4 || EVP_DecodeBlock(Bytes(bytes), Bytes(text), int(text.size())) != int(bytes.size()))
        return {};
    size_t padding = text.size() - std::min(text.find('='), text.size());
    bytes.resize(bytes.size() - std::min(padding, bytes.size()));
    return bytes;
}

std::optional<std::string> EncryptStringToBytes_Aes(
    const std::string& plainText, const std::string& key, const std::string& iv, std::string& error)
{
    return Transform(true, "plainText", plainText, key, iv, error);
}

std::optional<std::string> DecryptStringFromBytes_Aes(
    const std::string& cipherText, const std::string& key, const std::string& iv, std::string& error)
{
    return Transform(false, "cipherText", cipherText, key, iv, error);
}
