#pragma once
#include "engine/assets/Value.h"
#include "engine/base/Event.h"
#include "engine/base/Log.h"
#include "engine/math/Colour.h"
#include "engine/math/Curve.h"
#include <array>
#include <limits>

class SceneObject;
class Component;

// A component, a record or a data asset lists its fields once, and can then be written in a file, copied and animated:
//
//     Fields UI_HQ::Bound() { return { FIELD(m_Tabs), OPTIONAL(m_Hint), ACTION(OnClickTab) }; }
//
// A reference listed with FIELD must be given, one with OPTIONAL may be missing. A subclass adds to its base's list:
// return Base::Bound() + Fields { ... };
#define FIELD(member) Field::Of(#member, member, true)
#define OPTIONAL(member) Field::Of(#member, member, false)
// An operation that templates, buttons and animations may call by name, with none or one constant argument.
#define ACTION(operation) Field::Action<&std::remove_reference_t<decltype(*this)>::operation>(#operation)

// What a field's text refers to while a file is read.
class Reading {
public:
    std::string_view m_File;
    SceneObject* m_Object = nullptr; // where paths start
    SceneObject* m_FileRoot = nullptr; // where paths with a leading / start
    bool m_Good = true;

    // Logs "file:line: why". The file is then no good. Returns false.
    bool Fail(const Value& value, std::string_view why);
    SceneObject* Find(std::string_view path) const;
    AnyCallback FindAction(const Value& value);
};

// Which copy stands for which original while a tree is copied.
class Copying {
public:
    static Referable* CopyOf(const SceneObject& original);
    static Referable* CopyOf(const Component& original);
};

// How a type of field is read and copied. `Read` answers false after it has said why.
template <class T> struct FieldTraits;

template <class T> void CopyField(T& to, const T& from)
{
    if constexpr (requires { FieldTraits<T>::Copy(to, from); })
        FieldTraits<T>::Copy(to, from);
    else
        to = from;
}

struct FieldKind {
    bool (*read)(void* field, const Value& value, Reading& reading);
    void (*copy)(void* to, const void* from);
    bool (*isGiven)(const void* field); // null where nothing needs to be given
};

struct ActionKind {
    Callback<> (*bind)(Referable& target, const Value* constant, Reading& reading);
    bool takesConstant;
};

struct Field {
    std::string_view name;
    void* data = nullptr;
    const FieldKind* kind = nullptr;
    const ActionKind* action = nullptr;
    bool required = false;

    template <class T> static Field Of(std::string_view name, T& member, bool required)
    {
        return { .name = name, .data = &member, .kind = &KindOf<T>, .required = required };
    }
    template <auto Operation> static Field Action(std::string_view name)
    {
        return { .name = name, .action = &ActionOf<Operation> };
    }

    template <class T> static const FieldKind KindOf;
    template <auto Operation> static const ActionKind ActionOf;
};

struct Fields : std::vector<Field> {
    using std::vector<Field>::vector;
    friend Fields operator+(Fields first, const Fields& more)
    {
        first.insert(first.end(), more.begin(), more.end());
        return first;
    }
};

// The fields of a class, with their places in it. Made once, from its first object.
class FieldTable {
public:
    struct Entry : Field {
        size_t offset = 0;
    };

    FieldTable(const Fields& fields, const void* object);

    const Entry* Find(std::string_view name) const;
    static void* At(void* object, const Entry& entry) { return static_cast<char*>(object) + entry.offset; }
    // Null where the field is missing or of another type.
    template <class T> T* At(void* object, std::string_view name) const
    {
        const Entry* entry = Find(name);
        return entry && entry->kind == &Field::KindOf<T> ? static_cast<T*>(At(object, *entry)) : nullptr;
    }

    bool Read(void* object, std::string_view name, const Value& value, Reading& reading) const;
    void Copy(void* to, const void* from) const;
    // The first required field that is not given, or null.
    const Entry* FirstMissing(const void* object) const;

private:
    std::vector<Entry> m_Entries;
};

// ---- The types a field may have

template <class T>
concept FieldRecord = requires(T record) {
    { record.Bound() } -> std::same_as<Fields>;
};

// A game type that reads itself from a text.
template <class T>
concept FieldFromText = requires(T value, std::string_view text) {
    { value.FromText(text) } -> std::same_as<bool>;
};

template <class T>
    requires std::is_arithmetic_v<T>
struct FieldTraits<T> {
    static bool Read(T& field, const Value& value, Reading& reading)
    {
        if constexpr (std::is_same_v<T, bool>) {
            if (!value.IsWord("true") && !value.IsWord("false"))
                return reading.Fail(value, "expected true or false");
            field = value.text == "true";
        } else {
            double number;
            if (!value.ToNumber(number))
                return reading.Fail(value, "expected a number");
            if constexpr (std::is_integral_v<T>)
                if (number != std::floor(number) || number < double(std::numeric_limits<T>::lowest())
                    || number > double(std::numeric_limits<T>::max()))
                    return reading.Fail(value, "expected a whole number in its range");
            field = T(number);
        }
        return true;
    }
};

template <> struct FieldTraits<std::string> {
    static bool Read(std::string& field, const Value& value, Reading& reading)
    {
        if (!value.IsSingle())
            return reading.Fail(value, "expected a text");
        field = value.IsWord("none") ? std::string() : value.text;
        return true;
    }
};

template <class T>
    requires std::is_enum_v<T>
struct FieldTraits<T> {
    static bool Read(T& field, const Value& value, Reading& reading)
    {
        auto found = value.IsSingle() ? EnumFromName<T>(value.text) : std::nullopt;
        if (!found)
            return reading.Fail(value, fmt::format("{} has no member {}", TypeName<T>(), value.text));
        field = *found;
        return true;
    }
};

template <int Count> bool ReadNumbers(float* numbers, const Value& value, Reading& reading)
{
    if (value.kind != Value::Kind::List || value.items.size() != Count)
        return reading.Fail(value, fmt::format("expected [ {} numbers ]", Count));
    for (int i = 0; i < Count; ++i)
        if (!FieldTraits<float>::Read(numbers[i], value.items[i], reading))
            return false;
    return true;
}

template <int Count> struct FieldTraits<glm::vec<Count, float>> {
    static bool Read(glm::vec<Count, float>& field, const Value& value, Reading& reading)
    {
        return ReadNumbers<Count>(&field[0], value, reading);
    }
};

template <> struct FieldTraits<Quaternion> { // written in degrees about x, y and z
    static bool Read(Quaternion& field, const Value& value, Reading& reading)
    {
        Vector3 degrees;
        if (!ReadNumbers<3>(&degrees[0], value, reading))
            return false;
        field = Math::Euler(degrees);
        return true;
    }
};

template <> struct FieldTraits<Colour> {
    static bool Read(Colour& field, const Value& value, Reading& reading)
    {
        auto colour = value.IsSingle() ? Colour::Parse(value.text) : std::nullopt;
        if (!colour)
            return reading.Fail(value, "expected a colour as \"#RRGGBB\" or \"#RRGGBBAA\"");
        field = *colour;
        return true;
    }
};

template <class T> struct FieldTraits<std::vector<T>> {
    static bool Read(std::vector<T>& field, const Value& value, Reading& reading)
    {
        if (value.IsWord("none")) {
            field.clear();
            return true;
        }
        if (value.kind != Value::Kind::List)
            return reading.Fail(value, "expected [ a list ]");
        field.assign(value.items.size(), T());
        bool good = true;
        for (size_t i = 0; i < field.size(); ++i) {
            if constexpr (std::is_same_v<T, bool>) {
                bool item = false;
                good &= FieldTraits<bool>::Read(item, value.items[i], reading);
                field[i] = item;
            } else {
                good &= FieldTraits<T>::Read(field[i], value.items[i], reading);
            }
        }
        return good;
    }
    static void Copy(std::vector<T>& to, const std::vector<T>& from)
    {
        if constexpr (requires(T& item) { FieldTraits<T>::Copy(item, item); }) {
            to.resize(from.size());
            for (size_t i = 0; i < from.size(); ++i)
                FieldTraits<T>::Copy(to[i], from[i]);
        } else {
            to = from;
        }
    }
};

template <class T, size_t N> struct FieldTraits<std::array<T, N>> {
    static bool Read(std::array<T, N>& field, const Value& value, Reading& reading)
    {
        if (value.kind != Value::Kind::List || value.items.size() != N)
            return reading.Fail(value, fmt::format("expected [ {} items ]", N));
        bool good = true;
        for (size_t i = 0; i < N; ++i)
            good &= FieldTraits<T>::Read(field[i], value.items[i], reading);
        return good;
    }
    static void Copy(std::array<T, N>& to, const std::array<T, N>& from)
    {
        for (size_t i = 0; i < N; ++i)
            CopyField(to[i], from[i]);
    }
};

template <> struct FieldTraits<Curve> {
    static bool Read(Curve& field, const Value& value, Reading& reading)
    {
        return FieldTraits<std::vector<Vector2>>::Read(field.m_Points, value, reading);
    }
};

template <FieldFromText T> struct FieldTraits<T> {
    static bool Read(T& field, const Value& value, Reading& reading)
    {
        return (value.IsSingle() && field.FromText(value.text))
            || reading.Fail(value, fmt::format("\"{}\" is no {}", value.text, TypeName<T>()));
    }
};

template <class T> const FieldTable& TableOf(T& record)
{
    static const FieldTable table(record.Bound(), &record);
    return table;
}

template <FieldRecord T>
    requires(!FieldFromText<T>)
struct FieldTraits<T> {
    static bool Read(T& field, const Value& value, Reading& reading)
    {
        if (value.kind != Value::Kind::Record)
            return reading.Fail(value, "expected { a record }");
        const FieldTable& table = TableOf(field);
        bool good = true;
        for (const auto& [name, member] : value.members)
            good &= table.Read(&field, name, member, reading);
        if (auto* missing = table.FirstMissing(&field))
            return reading.Fail(value, fmt::format("{} is missing", missing->name));
        return good;
    }
    static void Copy(T& to, const T& from)
    {
        to = from; // also what is not listed
        TableOf(to).Copy(&to, &from);
    }
};

// A reference: a path to an object or to its component, or a quoted asset. Defined with SceneObject and Assets.
template <class T> Ref<T> FindReference(SceneObject& object);
template <class T> Ref<T> LoadReference(std::string_view path);

template <class T> struct FieldTraits<Ref<T>> {
    static bool Read(Ref<T>& field, const Value& value, Reading& reading)
    {
        field = nullptr;
        if (value.IsWord("none"))
            return true;
        if (!value.IsSingle())
            return reading.Fail(value, "expected a path or a quoted asset");
        if (value.kind == Value::Kind::Text)
            field = LoadReference<T>(value.text);
        else if (SceneObject* object = reading.Find(value.text))
            field = FindReference<T>(*object);
        return field || reading.Fail(value, fmt::format("no {} at {}", TypeName<T>(), value.text));
    }
    static void Copy(Ref<T>& to, const Ref<T>& from)
    {
        to = from;
        if constexpr (std::is_convertible_v<T*, const SceneObject*> || std::is_convertible_v<T*, const Component*>)
            if (from)
                if (Referable* copy = Copying::CopyOf(*from))
                    to = static_cast<T*>(copy);
    }
    static bool IsGiven(const Ref<T>& field) { return bool(field); }
};

// A call written as "path/Component.Operation(constant)".
template <> struct FieldTraits<Callback<>> {
    static bool Read(Callback<>& field, const Value& value, Reading& reading);
    static void Copy(Callback<>& to, const Callback<>& from);
};

template <class T>
const FieldKind Field::KindOf = {
    .read = [](void* field, const Value& value,
                Reading& reading) { return FieldTraits<T>::Read(*static_cast<T*>(field), value, reading); },
    .copy = [](void* to, const void* from) { CopyField(*static_cast<T*>(to), *static_cast<const T*>(from)); },
    .isGiven =
        [] {
            if constexpr (requires(T& item) { FieldTraits<T>::IsGiven(item); })
                return +[](const void* field) { return FieldTraits<T>::IsGiven(*static_cast<const T*>(field)); };
            else
                return (bool (*)(const void*)) nullptr;
        }(),
};

template <class T> struct ActionTraits;
template <class T, class R> struct ActionTraits<R (T::*)()> {
    using Class = T;
    using Constant = void;
};
template <class T, class R, class C> struct ActionTraits<R (T::*)(C)> {
    using Class = T;
    using Constant = std::remove_cvref_t<C>;
};
template <class T, class R> struct ActionTraits<R (T::*)() const> : ActionTraits<R (T::*)()> {};
template <class T, class R, class C> struct ActionTraits<R (T::*)(C) const> : ActionTraits<R (T::*)(C)> {};

template <auto Operation>
const ActionKind Field::ActionOf = {
    .bind = [](Referable& target, const Value* constant, Reading& reading) -> Callback<> {
        using Traits = ActionTraits<decltype(Operation)>;
        auto* object = static_cast<typename Traits::Class*>(&target);
        if constexpr (std::is_void_v<typename Traits::Constant>) {
            return To<Operation>(object);
        } else {
            using Constant = std::conditional_t<std::is_same_v<typename Traits::Constant, std::string_view>,
                std::string, typename Traits::Constant>;
            Constant argument {};
            if (constant && !FieldTraits<Constant>::Read(argument, *constant, reading))
                return {};
            return To<Operation>(object, argument);
        }
    },
    .takesConstant = !std::is_void_v<typename ActionTraits<decltype(Operation)>::Constant>,
};
