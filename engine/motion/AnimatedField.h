#pragma once
#include "engine/scene/Component.h"

// A field of an object or component, or one part of it, as up to four numbers:
//     "position", "rotation" in degrees, "scale", "active"      of the object
//     "Image.m_Colour", "Image.m_Colour.a", "Image.enabled"     of its component Image
class AnimatedField {
public:
    // Leads to nothing where the object has no such field of numbers.
    static AnimatedField Find(SceneObject& object, std::string_view field);

    explicit operator bool() const { return m_Count > 0 && m_Object && (m_What < What::Enabled || m_Component); }
    bool IsScale() const { return m_What == What::Scale; }
    bool IsRotation() const { return m_What == What::Rotation; }
    Component* Owner() const { return m_Component.Get(); } // null for fields of the object itself

    // A single number stands in all four.
    Vector4 Read() const;
    bool Write(const Vector4& value) const; // true when a component's field has changed
    static void TellWritten(Component& owner); // once after some of its fields have changed

private:
    enum class What { Position, Rotation, Scale, Active, Enabled, Numbers, Whole, Flag };

    Vector4 ReadAll() const;

    Ref<SceneObject> m_Object;
    Ref<Component> m_Component;
    const FieldTable::Entry* m_Entry = nullptr;
    What m_What = What::Numbers;
    int m_Count = 0; // of numbers in the field
    int m_Part = -1; // the one that is meant; -1: all
};
