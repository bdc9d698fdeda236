#include "engine/platform/SharedDatabase.h"
#include "engine/base/Random.h"
#include "engine/platform/FileStore.h"
#include "engine/scene/Time.h"
#include <fstream>
#include <nlohmann/json.hpp>

namespace {
// Anything else could be kept in memory but never be stored, and nothing beside it either.
bool IsUtf8(const std::string& text)
{
    using Json = nlohmann::json;
    auto dump = [json = Json(text)](auto faults) { return json.dump(-1, ' ', false, faults); };
    return dump(Json::error_handler_t::ignore) == dump(Json::error_handler_t::replace);
}
}

SharedDatabase::SharedDatabase(Requests& requests, std::filesystem::path file)
    : Service(requests)
    , m_File(std::move(file))
    , m_Tree(std::make_unique<nlohmann::json>(nlohmann::json::object()))
{
    if (std::ifstream stream(m_File); stream)
        if (auto stored = nlohmann::json::parse(stream, nullptr, false); stored.is_object())
            *m_Tree = std::move(stored);
}

SharedDatabase::~SharedDatabase() = default;

Reply<std::string> SharedDatabase::Get(const std::string& path)
{
    const nlohmann::json* node = m_Tree.get();
    std::stringstream names(path);
    for (std::string name; node && std::getline(names, name, '/');) {
        auto child = node->find(name);
        node = child == node->end() ? nullptr : &*child;
    }
    if (!node || node->is_null())
        return Respond(Answer<std::string> { Outcome::Absent });
    return Respond(node->dump());
}

bool SharedDatabase::Write(const std::string& path, const std::string& json)
{
    auto value = nlohmann::json::parse(json, nullptr, false);
    if (value.is_discarded() || path.empty() || !IsUtf8(path))
        return false;
    nlohmann::json *node = m_Tree.get(), *parent = nullptr;
    std::stringstream names(path);
    std::string last;
    for (std::string name; std::getline(names, name, '/'); last = name) {
        if (!node->is_object())
            *node = nlohmann::json::object();
        parent = std::exchange(node, &(*node)[name]);
    }
    if (value.is_null())
        parent->erase(last);
    else
        *node = std::move(value);
    return true;
}

void SharedDatabase::Save() const
{
    WriteFile(m_File, m_Tree->dump());
}

Reply<Nothing> SharedDatabase::Set(const std::string& path, const std::string& json)
{
    return Update(path, { { "", json } });
}

Reply<Nothing> SharedDatabase::Update(const std::string& path, const std::map<std::string, std::string>& children)
{
    if (m_Conduct != Conduct::Answer)
        return Succeed();
    bool good = true;
    for (const auto& [name, json] : children)
        good = Write(name.empty() ? path : path + "/" + name, json) && good;
    Save();
    return Respond(Answer<Nothing> { good ? Outcome::Found : Outcome::Failed });
}

std::string SharedDatabase::NewKey()
{
    return fmt::format("-{:012x}{:08x}", int64_t(Time::Unix() * 1000), Random::Range(0, 0x7fffffff));
}
