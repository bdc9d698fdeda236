#pragma once
#include "engine/math/Math.h"
#include <cstdint>
#include <memory>
#include <span>
#include <string_view>
#include <unordered_map>
#include <vector>

// Thin owners of things on the graphics card. Without a window there are none, and none may be made.

// A vertex and a fragment program. Both get "#version 330 core" put before them.
class GlShader {
public:
    GlShader(std::string_view name, std::string_view vertex, std::string_view fragment);
    ~GlShader();
    GlShader(const GlShader&) = delete;
    GlShader& operator=(const GlShader&) = delete;

    void Use() const;
    // A name that the program does not have changes nothing.
    void Set(std::string_view name, int value);
    void Set(std::string_view name, float value);
    void Set(std::string_view name, const Vector2& value);
    void Set(std::string_view name, const Vector3& value);
    void Set(std::string_view name, const Vector4& value);
    void Set(std::string_view name, const Matrix& value);

private:
    int Place(std::string_view name);

    unsigned m_Program = 0;
    std::unordered_map<std::string, int> m_Places;
};

class GlTexture {
public:
    GlTexture(int width, int height);
    ~GlTexture();
    GlTexture(const GlTexture&) = delete;
    GlTexture& operator=(const GlTexture&) = delete;

    void Bind(bool isExact = false) const; // exact: each of its pixels falls on one of the screen
    void Write(int x, int y, int width, int height, const uint8_t* pixels); // RGBA, rows from the top

private:
    friend class GlTarget;
    unsigned m_Texture = 0;
    mutable bool m_IsExact = false;
};

// One attribute of a vertex, in the order of the shader's `layout(location = n)`.
struct GlAttribute {
    int count; // 1 to 4
    bool bytes = false; // unsigned bytes read as 0..1 instead of floats
    bool perInstance = false;
};

// Vertices, indices and, where attributes are per instance, a second buffer with one record an instance.
class GlMesh {
public:
    explicit GlMesh(std::initializer_list<GlAttribute> attributes);
    ~GlMesh();
    GlMesh(const GlMesh&) = delete;
    GlMesh& operator=(const GlMesh&) = delete;

    // `changing` data is written anew every frame or so.
    void SetVertices(std::span<const std::byte> data, bool changing = false);
    void SetIndices(std::span<const uint32_t> indices, bool changing = false);
    void SetInstances(std::span<const std::byte> data);

    void Draw() const;
    void Draw(int firstIndex, int count) const;
    void DrawInstances(int count) const;

private:
    struct Buffer {
        unsigned name = 0;
        size_t room = 0; // stays for the next picture: a new buffer for each would tear the memory into pieces
    };
    static void Write(unsigned kind, Buffer& buffer, std::span<const std::byte> data, bool changing);

    unsigned m_Array = 0;
    Buffer m_Vertices, m_Indices, m_Instances;
    int m_Count = 0;
};

// A picture to draw into, with depth and stencil.
class GlTarget {
public:
    GlTarget(int width, int height, int samples = 0);
    ~GlTarget();
    GlTarget(const GlTarget&) = delete;
    GlTarget& operator=(const GlTarget&) = delete;

    int Width() const { return m_Width; }
    int Height() const { return m_Height; }
    const GlTexture& Picture() const { return *m_Colour; } // unless it is smoothed
    void Begin() const; // from here on everything is drawn into it
    // Another target's frame or, as 0, the window's; that is drawn into then.
    void CopyTo(unsigned frame, bool withDepth = false) const;
    static unsigned Current(); // the frame that is drawn into now
    std::vector<uint8_t> ReadPixels() const; // RGBA, top row first

private:
    int m_Width, m_Height, m_Samples;
    unsigned m_Frame = 0, m_Smooth = 0, m_Depth = 0;
    std::unique_ptr<GlTexture> m_Colour;
};

// As long as it lives, the frame that is drawn into has colours only. A driver without a graphics card fills upright
// rectangles up to six times as fast then, if it also knows them as such: two triangles each, and not too many in a
// call.
class FlatFrame {
public:
    FlatFrame();
    ~FlatFrame();
    FlatFrame(const FlatFrame&) = delete;
    FlatFrame& operator=(const FlatFrame&) = delete;

private:
    unsigned m_Depth = 0;
};
