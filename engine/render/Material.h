#pragma once
#include "engine/render/Shader.h"

// How one renderer is painted: a shader and its parameters. The parameters stay when the shader changes, and may be
// read back; those that no shader knows change nothing.
class Material {
public:
    Fields Bound() { return { OPTIONAL(m_Shader), FIELD(m_Numbers) }; }

    Ref<Shader> GetShader() const { return m_Shader; } // null: the model's own colours in the world's light
    void SetShader(Ref<Shader> shader);

    void Set(std::string_view name, float value) { Set(name, Vector4(value, 0, 0, 0)); }
    void Set(std::string_view name, const Vector4& value);
    float Number(std::string_view name) const { return Vector(name).x; } // 0 where it was never set
    Vector4 Vector(std::string_view name) const;

    // What the graphics card gets to know of all this.
    struct Paint {
        Colour tint { 1, 1, 1, 0 }; // alpha: its share
        float opacity = 1, glow = 0;
        float top = 1e9f; // nothing above this height of the model is shown
        float outline = 0; // canvas units
        bool inFront = false;
        bool operator==(const Paint&) const = default;
    };
    const Paint& GetPaint() const;

private:
    struct Parameter {
        std::string name;
        Vector4 value { 0 };
        Fields Bound() { return { FIELD(name), FIELD(value) }; }
    };

    Ref<Shader> m_Shader;
    std::vector<Parameter> m_Numbers;
    mutable Paint m_Paint;
    mutable bool m_PaintIsOld = true;
};
