/*
 * Swaps words that start with `$` in a parsed file for copies of the values Style.data has under
 * those names. Resolve walks the object tree and the record, and ResolveValue goes down through
 * lists and records before it looks at the value itself. Find and FindColour give other code the
 * same lookup.
 */
#include "engine/assets/Style.h"
#include "engine/assets/FileCache.h"

DATA_ASSET(Style);

static void ResolveValue(Value& value, ParsedFile& file)
{
    for (Value& item : value.items)
        ResolveValue(item, file);
    for (Member& member : value.members)
        ResolveValue(member.value, file);
    if (value.kind != Value::Kind::Word || !value.text.starts_with('$'))
        return;
    if (const Value* named = Style::Find(std::string_view(value.text).substr(1))) {
        // The copy would bring its line in Style.data along; the line of the use is kept, as it
        // belongs to file.path.
        int line = value.line;
        value = *named;
        value.line = line;
    } else {
        file.good = false;
        Log::Error("{}:{}: {} is not in Style.data", file.path, value.line, value.text);
    }
}

static void ResolveObject(ObjectNode& object, ParsedFile& file)
{
    for (auto& part : object.components)
        for (Member& field : part.fields)
            ResolveValue(field.value, file);
    for (ObjectNode& child : object.children)
        ResolveObject(child, file);
}

Fields Style::Bound()
{
    return { FIELD(m_Names) };
}

const Value* Style::Find(std::string_view name)
{
    if (auto style = Assets::Load<Style>("Style"))
        for (const Member& member : style->m_Names.members)
            if (member.name == name)
                return &member.value;
    return nullptr;
}

std::optional<Colour> Style::FindColour(std::string_view name)
{
    const Value* value = Find(name);
    return value ? Colour::Parse(value->text) : std::nullopt;
}

void Style::Resolve(ParsedFile& file)
{
    ResolveObject(file.root, file);
    ResolveValue(file.record, file);
}
