#pragma once
#include "engine/assets/Assets.h"

// Values that many files share: where a file says `$body`, it gets what data/Style.data has under that name.
class Style : public DataAsset {
public:
    struct Names {
        std::vector<Member> members;
    };

    static const Value* Find(std::string_view name); // null where there is none
    static std::optional<Colour> FindColour(std::string_view name);
    // Puts the values in their places. Names that are not known make the file no good.
    static void Resolve(ParsedFile& file);

    Fields Bound() override;

private:
    Names m_Names;
};

template <> struct FieldTraits<Style::Names> {
    static bool Read(Style::Names& field, const Value& value, Reading& reading)
    {
        field.members = value.members;
        return value.kind == Value::Kind::Record || reading.Fail(value, "expected { names }");
    }
};
