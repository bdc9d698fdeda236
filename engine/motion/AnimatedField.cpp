#include "engine/motion/AnimatedField.h"

namespace {

// "position.y" -> "position", 1. A name without a part stays as it is.
int TakePart(std::string_view& field)
{
    if (field.size() < 2 || field[field.size() - 2] != '.')
        return -1;
    auto part = std::string_view("xyzwrgba").find(field.back());
    if (part == std::string_view::npos)
        return -1;
    field.remove_suffix(2);
    return int(part % 4);
}

template <class T> bool Change(T& field, T value)
{
    return std::exchange(field, value) != value;
}

}

AnimatedField AnimatedField::Find(SceneObject& object, std::string_view name)
{
    AnimatedField field;
    field.m_Object = &object;
    field.m_Part = TakePart(name);

    static constexpr std::tuple<std::string_view, What, int> OfObjects[] = { { "position", What::Position, 3 },
        { "rotation", What::Rotation, 3 }, { "scale", What::Scale, 3 }, { "active", What::Active, 1 } };
    for (auto& [known, what, count] : OfObjects)
        if (name == known) {
            field.m_What = what;
            field.m_Count = count;
        }

    auto dot = name.find('.');
    for (const auto& component : object.Components()) {
        if (dot == name.npos || component->Type().name != name.substr(0, dot))
            continue;
        field.m_Component = component.get();
        if (name.substr(dot + 1) == "enabled") {
            field.m_What = What::Enabled;
            field.m_Count = 1;
        }
        const auto* entry = component->Table().Find(name.substr(dot + 1));
        if (!entry)
            break;
        static const std::tuple<const FieldKind*, What, int> Kinds[] = { { &Field::KindOf<float>, What::Numbers, 1 },
            { &Field::KindOf<Vector2>, What::Numbers, 2 }, { &Field::KindOf<Vector3>, What::Numbers, 3 },
            { &Field::KindOf<Vector4>, What::Numbers, 4 }, { &Field::KindOf<Colour>, What::Numbers, 4 },
            { &Field::KindOf<int>, What::Whole, 1 }, { &Field::KindOf<bool>, What::Flag, 1 } };
        for (auto& [kind, what, count] : Kinds)
            if (entry->kind == kind) {
                field.m_Entry = entry;
                field.m_What = what;
                field.m_Count = count;
            }
        break;
    }
    if (field.m_Part >= field.m_Count)
        field.m_Count = 0;
    return field;
}

Vector4 AnimatedField::ReadAll() const
{
    switch (m_What) {
    case What::Position:
        return Vector4(m_Object->LocalPosition(), 0);
    case What::Rotation:
        return Vector4(Math::ToEuler(m_Object->LocalRotation()), 0);
    case What::Scale:
        return Vector4(m_Object->LocalScale(), 0);
    case What::Active:
        return Vector4(m_Object->IsActiveSelf());
    case What::Enabled:
        return Vector4(m_Component->IsEnabled());
    case What::Whole:
        return Vector4(*static_cast<int*>(FieldTable::At(m_Component.Get(), *m_Entry)));
    case What::Flag:
        return Vector4(*static_cast<bool*>(FieldTable::At(m_Component.Get(), *m_Entry)));
    case What::Numbers:
        break;
    }
    auto* numbers = static_cast<float*>(FieldTable::At(m_Component.Get(), *m_Entry));
    Vector4 value(m_Count == 1 ? numbers[0] : 0);
    std::copy_n(numbers, m_Count, &value[0]);
    return value;
}

Vector4 AnimatedField::Read() const
{
    Vector4 value = ReadAll();
    return m_Part < 0 ? value : Vector4(value[m_Part]);
}

bool AnimatedField::Write(const Vector4& wanted) const
{
    Vector4 value = wanted;
    if (m_Part >= 0 && m_Count > 1) {
        value = ReadAll();
        value[m_Part] = wanted[m_Part];
    }
    switch (m_What) {
    case What::Position:
        m_Object->SetLocalPosition(Vector3(value));
        return false;
    case What::Rotation:
        m_Object->SetLocalRotation(Math::Euler(Vector3(value)));
        return false;
    case What::Scale:
        m_Object->SetLocalScale(Vector3(value));
        return false;
    case What::Active:
        m_Object->SetActive(value.x > 0.5f);
        return false;
    case What::Enabled:
        m_Component->SetEnabled(value.x > 0.5f);
        return false;
    case What::Whole:
        return Change(*static_cast<int*>(FieldTable::At(m_Component.Get(), *m_Entry)), int(std::lround(value.x)));
    case What::Flag:
        return Change(*static_cast<bool*>(FieldTable::At(m_Component.Get(), *m_Entry)), value.x > 0.5f);
    case What::Numbers:
        break;
    }
    auto* numbers = static_cast<float*>(FieldTable::At(m_Component.Get(), *m_Entry));
    bool changed = false;
    for (int i = 0; i < m_Count; ++i)
        changed |= Change(numbers[i], value[i]);
    return changed;
}

void AnimatedField::TellWritten(Component& owner)
{
    if (owner.IsRunning())
        owner.OnFieldsWritten();
}
