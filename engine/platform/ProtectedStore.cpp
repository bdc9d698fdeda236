#include "engine/platform/ProtectedStore.h"
#include "engine/platform/Cipher.h"
#include <fstream>
#include <iterator>
#include <openssl/evp.h>

namespace {

constexpr size_t KeySize = 32, NonceSize = 12, TagSize = 16;
constexpr const char* SecretsFile = "secrets.dat";

unsigned char* Data(std::string& text)
{
    return reinterpret_cast<unsigned char*>(text.data());
}

// Made at the first start: what a full disk refuses later would else be enciphered with a key that nobody has.
std::string KeyFrom(const std::filesystem::path& file)
{
    std::ifstream stream(file, std::ios::binary);
    std::string key { std::istreambuf_iterator<char>(stream), {} };
    if (key.size() != KeySize) {
        key = RandomBytes(KeySize);
        WriteFile(file, key, true);
    }
    return key;
}

// AES-256 in Galois counter mode: nonce, tag, text.
std::string Encipher(std::string text, std::string key)
{
    std::string nonce = RandomBytes(NonceSize), tag(TagSize, '\0');
    std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    int length = 0;
    EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, Data(key), Data(nonce));
    EVP_EncryptUpdate(cipher.get(), Data(text), &length, Data(text), int(text.size()));
    EVP_EncryptFinal_ex(cipher.get(), Data(text) + length, &length);
    EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, TagSize, tag.data());
    return nonce + tag + text;
}

std::string Decipher(const std::string& enciphered, std::string key)
{
    if (enciphered.size() < NonceSize + TagSize)
        return {};
    std::string nonce = enciphered.substr(0, NonceSize), tag = enciphered.substr(NonceSize, TagSize);
    std::string text = enciphered.substr(NonceSize + TagSize);
    std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    int length = 0;
    EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, Data(key), Data(nonce));
    EVP_DecryptUpdate(cipher.get(), Data(text), &length, Data(text), int(text.size()));
    EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, TagSize, tag.data());
    return EVP_DecryptFinal_ex(cipher.get(), Data(text) + length, &length) == 1 ? text : std::string();
}

}

ProtectedStore::ProtectedStore(FileStore& files, const std::filesystem::path& keyFile)
    : m_Files(files)
    , m_Key(KeyFrom(keyFile))
{
    auto file = m_Files.Read(SecretsFile);
    if (!file)
        return;
    // Name and secret in turn, each ended by a zero.
    std::string text = Decipher(file.value, m_Key);
    for (size_t at = 0; at < text.size();) {
        std::string name = text.c_str() + at;
        at += name.size() + 1;
        std::string secret = at < text.size() ? text.c_str() + at : "";
        at += secret.size() + 1;
        m_Secrets[name] = secret;
    }
}

std::string ProtectedStore::Get(const std::string& name) const
{
    auto found = m_Secrets.find(name);
    return found == m_Secrets.end() ? std::string() : found->second;
}

void ProtectedStore::Set(const std::string& name, const std::string& secret)
{
    if (secret == Get(name))
        return;
    if (secret.empty())
        m_Secrets.erase(name);
    else
        m_Secrets[name] = secret;
    std::string text;
    for (const auto& [key, value] : m_Secrets)
        text += key + '\0' + value + '\0';
    text = Encipher(text, m_Key);
    if (secret.empty())
        m_Files.Replace(SecretsFile, text); // what is removed leaves the last good copy too
    m_Files.Replace(SecretsFile, text);
}
