#include "engine/assets/Fields.h"
#include "engine/base/Log.h"
#include "engine/scene/Component.h"

bool Reading::Fail(const Value& value, std::string_view why)
{
    m_Good = false;
    Log::Error("{}:{}: {}", m_File, value.line, why);
    return false;
}

SceneObject* Reading::Find(std::string_view path) const
{
    if (!m_Object)
        return nullptr;
    return path.starts_with('/') ? m_FileRoot->Find(path.substr(1)) : m_Object->Find(path);
}

// "path/Component.Operation(constant)"
AnyCallback Reading::FindAction(const Value& value)
{
    std::string_view text = value.text;
    auto fail = [&](std::string_view why) {
        Fail(value, fmt::format("{}: {}", text, why));
        return AnyCallback();
    };
    auto open = text.find('('), dot = text.rfind('.', open);
    if (!value.IsSingle() || open == text.npos || dot == text.npos || !text.ends_with(')'))
        return fail("expected \"path/Component.Operation(constant)\"");
    auto slash = text.rfind('/', dot);
    auto path = slash == text.npos ? std::string_view(".") : text.substr(0, slash + 1);
    auto type = text.substr(slash == text.npos ? 0 : slash + 1, dot - (slash == text.npos ? 0 : slash + 1));
    SceneObject* object = Find(path);
    if (!object)
        return fail("there is no such object");
    for (const auto& component : object->Components()) {
        if (component->Type().name != type)
            continue;
        const auto* entry = component->Table().Find(text.substr(dot + 1, open - dot - 1));
        if (!entry || !entry->action)
            return fail("it lists no such action");
        Value constant { .line = value.line, .text = std::string(text.substr(open + 1, text.size() - open - 2)) };
        if (constant.text.empty() == entry->action->takesConstant)
            return fail(entry->action->takesConstant ? "it needs a constant" : "it takes no constant");
        Callback<> callback = entry->action->bind(*component, &constant, *this);
        callback.m_FromTemplate = true;
        return callback;
    }
    return fail("there is no such component");
}

bool FieldTraits<Callback<>>::Read(Callback<>& field, const Value& value, Reading& reading)
{
    field = value.IsWord("none") ? Callback<>() : Callback<>::From(reading.FindAction(value));
    return value.IsWord("none") || field;
}

void FieldTraits<Callback<>>::Copy(Callback<>& to, const Callback<>& from)
{
    to = from;
    if (auto* target = dynamic_cast<Component*>(from.Target()))
        if (Referable* copy = Copying::CopyOf(*target))
            to.SetTarget(*copy);
}

FieldTable::FieldTable(const Fields& fields, const void* object)
{
    for (const Field& field : fields) {
        Entry entry { field };
        if (field.data)
            entry.offset = static_cast<const char*>(field.data) - static_cast<const char*>(object);
        m_Entries.push_back(entry);
    }
}

const FieldTable::Entry* FieldTable::Find(std::string_view name) const
{
    auto found = std::find_if(m_Entries.begin(), m_Entries.end(), [&](auto& entry) { return entry.name == name; });
    return found == m_Entries.end() ? nullptr : &*found;
}

bool FieldTable::Read(void* object, std::string_view name, const Value& value, Reading& reading) const
{
    const Entry* entry = Find(name);
    if (!entry || !entry->kind)
        return reading.Fail(value, fmt::format("no field {}", name));
    return entry->kind->read(At(object, *entry), value, reading);
}

void FieldTable::Copy(void* to, const void* from) const
{
    for (const Entry& entry : m_Entries)
        if (entry.kind)
            entry.kind->copy(At(to, entry), static_cast<const char*>(from) + entry.offset);
}

const FieldTable::Entry* FieldTable::FirstMissing(const void* object) const
{
    for (const Entry& entry : m_Entries)
        if (entry.required && entry.kind->isGiven
            && !entry.kind->isGiven(static_cast<const char*>(object) + entry.offset))
            return &entry;
    return nullptr;
}
