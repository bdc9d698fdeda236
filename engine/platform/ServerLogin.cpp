#include "engine/platform/ServerLogin.h"
#include "engine/base/Strings.h"
#include <fmt/format.h>

// Letters, digits and "-" stay as they are.
static std::string Escape(const std::string& text, char mark)
{
    std::string escaped;
    for (unsigned char c : text)
        if ((c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-')
            escaped += char(c);
        else
            escaped += fmt::format("{}{:02X}", mark, c);
    return escaped;
}

std::string ServerLogin::Id() const
{
    return Escape(name, '_');
}

std::string ServerLogin::Address() const
{
    size_t scheme = server.find("://");
    std::string start = scheme == server.npos ? "http://" : server.substr(0, scheme + 3);
    std::ranges::transform(start, start.begin(), tolower); // keyboards like to begin with a capital letter
    std::string rest = scheme == server.npos ? server : server.substr(scheme + 3);
    ReplaceAll(rest, " ", "%20");
    return fmt::format("{}{}:{}@{}", start, Escape(name, '%'), Escape(password, '%'), rest);
}

ServerLogin ServerLogin::FromToken(const std::string& token)
{
    auto lines = SplitAll(token, "\n");
    if (lines.size() != 3)
        return {};
    return { std::string(lines[0]), std::string(lines[1]), std::string(lines[2]) };
}
