#pragma once
#include <string>

// Where a player keeps what belongs to him: a folder on a server, his name there and his password.
struct ServerLogin {
    std::string server, name, password;

    bool operator==(const ServerLogin&) const = default;
    explicit operator bool() const { return !server.empty(); }
    std::string Id() const; // the name as it can stand in a key
    std::string Address() const; // of the folder, with name and password

    // All in one text, which is a secret.
    std::string Token() const { return *this ? server + "\n" + name + "\n" + password : ""; }
    static ServerLogin FromToken(const std::string& token);
};
