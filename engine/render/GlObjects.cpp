#include "engine/render/GlObjects.h"
#include "engine/base/Log.h"
#include "engine/render/Gl.h"
#include <cstring>

// ---- Shader

namespace {
unsigned Compile(std::string_view name, GLenum kind, std::string_view source)
{
    constexpr std::string_view version = "#version 330 core\n";
    const char* parts[] = { version.data(), source.data() };
    int lengths[] = { int(version.size()), int(source.size()) };
    unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 2, parts, lengths);
    glCompileShader(shader);
    int good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (!good) {
        char text[1024] = "";
        glGetShaderInfoLog(shader, sizeof text, nullptr, text);
        Log::Error("shader {}: {}", name, text);
    }
    return shader;
}
}

GlShader::GlShader(std::string_view name, std::string_view vertex, std::string_view fragment)
    : m_Program(glCreateProgram())
{
    for (unsigned shader : { Compile(name, GL_VERTEX_SHADER, vertex), Compile(name, GL_FRAGMENT_SHADER, fragment) }) {
        glAttachShader(m_Program, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(m_Program);
    glReleaseShaderCompiler(); // it would keep 12 MB, and begins anew in 2 ms
    int good = 0;
    glGetProgramiv(m_Program, GL_LINK_STATUS, &good);
    if (!good) {
        char text[1024] = "";
        glGetProgramInfoLog(m_Program, sizeof text, nullptr, text);
        Log::Error("shader {}: {}", name, text);
    }
}

GlShader::~GlShader()
{
    glDeleteProgram(m_Program);
}
void GlShader::Use() const
{
    glUseProgram(m_Program);
}

int GlShader::Place(std::string_view name)
{
    std::string key(name);
    auto found = m_Places.find(key);
    if (found == m_Places.end())
        found = m_Places.emplace(key, glGetUniformLocation(m_Program, key.c_str())).first;
    return found->second;
}

void GlShader::Set(std::string_view name, int value)
{
    glUniform1i(Place(name), value);
}
void GlShader::Set(std::string_view name, float value)
{
    glUniform1f(Place(name), value);
}
void GlShader::Set(std::string_view name, const Vector2& value)
{
    glUniform2fv(Place(name), 1, &value[0]);
}
void GlShader::Set(std::string_view name, const Vector3& value)
{
    glUniform3fv(Place(name), 1, &value[0]);
}
void GlShader::Set(std::string_view name, const Vector4& value)
{
    glUniform4fv(Place(name), 1, &value[0]);
}
void GlShader::Set(std::string_view name, const Matrix& value)
{
    glUniformMatrix4fv(Place(name), 1, false, &value[0][0]);
}

// ---- Texture

GlTexture::GlTexture(int width, int height)
{
    glGenTextures(1, &m_Texture);
    Bind();
    // Kept with blue first, as windows have it, else drivers without a graphics card don't know rectangles: see
    // FlatFrame.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV, nullptr);
    for (GLenum size : { GL_TEXTURE_MAG_FILTER, GL_TEXTURE_MIN_FILTER })
        glTexParameteri(GL_TEXTURE_2D, size, GL_LINEAR);
    for (GLenum axis : { GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T })
        glTexParameteri(GL_TEXTURE_2D, axis, GL_CLAMP_TO_EDGE);
}

GlTexture::~GlTexture()
{
    glDeleteTextures(1, &m_Texture);
}

void GlTexture::Bind(bool isExact) const
{
    glBindTexture(GL_TEXTURE_2D, m_Texture);
    if (std::exchange(m_IsExact, isExact) != isExact) // without a graphics card it takes half the time
        for (GLenum size : { GL_TEXTURE_MAG_FILTER, GL_TEXTURE_MIN_FILTER })
            glTexParameteri(GL_TEXTURE_2D, size, isExact ? GL_NEAREST : GL_LINEAR);
}

void GlTexture::Write(int x, int y, int width, int height, const uint8_t* pixels)
{
    Bind();
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

// ---- Mesh

GlMesh::GlMesh(std::initializer_list<GlAttribute> attributes)
{
    glGenVertexArrays(1, &m_Array);
    for (Buffer* buffer : { &m_Vertices, &m_Indices, &m_Instances })
        glGenBuffers(1, &buffer->name);
    glBindVertexArray(m_Array);
    auto size = [](const GlAttribute& attribute) { return attribute.count * (attribute.bytes ? 1 : 4); };
    int stride[2] = {}, offset[2] = {};
    for (const auto& attribute : attributes)
        stride[attribute.perInstance] += size(attribute);
    unsigned location = 0;
    for (const auto& attribute : attributes) {
        int buffer = attribute.perInstance;
        glBindBuffer(GL_ARRAY_BUFFER, buffer ? m_Instances.name : m_Vertices.name);
        glEnableVertexAttribArray(location);
        glVertexAttribPointer(location, attribute.count, attribute.bytes ? GL_UNSIGNED_BYTE : GL_FLOAT, attribute.bytes,
            stride[buffer], reinterpret_cast<void*>(intptr_t(offset[buffer])));
        glVertexAttribDivisor(location, buffer);
        offset[buffer] += size(attribute);
        ++location;
    }
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_Indices.name);
    glBindVertexArray(0);
}

GlMesh::~GlMesh()
{
    for (const Buffer& buffer : { m_Vertices, m_Indices, m_Instances })
        glDeleteBuffers(1, &buffer.name);
    glDeleteVertexArrays(1, &m_Array);
}

void GlMesh::Write(unsigned kind, Buffer& buffer, std::span<const std::byte> data, bool changing)
{
    glBindBuffer(kind, buffer.name);
    if (!changing || data.size() > buffer.room) {
        buffer.room = changing ? data.size() * 5 / 4 : data.size();
        glBufferData(kind, buffer.room, nullptr, changing ? GL_STREAM_DRAW : GL_STATIC_DRAW);
    }
    glBufferSubData(kind, 0, data.size(), data.data());
}

void GlMesh::SetVertices(std::span<const std::byte> data, bool changing)
{
    Write(GL_ARRAY_BUFFER, m_Vertices, data, changing);
}

void GlMesh::SetIndices(std::span<const uint32_t> indices, bool changing)
{
    glBindVertexArray(m_Array);
    Write(GL_ELEMENT_ARRAY_BUFFER, m_Indices, std::as_bytes(indices), changing);
    m_Count = int(indices.size());
}

void GlMesh::SetInstances(std::span<const std::byte> data)
{
    Write(GL_ARRAY_BUFFER, m_Instances, data, true);
}

void GlMesh::Draw() const
{
    Draw(0, m_Count);
}

void GlMesh::Draw(int firstIndex, int count) const
{
    glBindVertexArray(m_Array);
    glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_INT, reinterpret_cast<void*>(intptr_t(firstIndex) * 4));
}

void GlMesh::DrawInstances(int count) const
{
    glBindVertexArray(m_Array);
    glDrawElementsInstanced(GL_TRIANGLES, m_Count, GL_UNSIGNED_INT, nullptr, count);
}

// ---- Target

GlTarget::GlTarget(int width, int height, int samples)
    : m_Width(width)
    , m_Height(height)
    , m_Samples(samples)
{
    glGenFramebuffers(1, &m_Frame);
    glGenRenderbuffers(1, &m_Depth);
    glBindFramebuffer(GL_FRAMEBUFFER, m_Frame);
    if (samples == 0) {
        m_Colour = std::make_unique<GlTexture>(width, height);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_Colour->m_Texture, 0);
    } else {
        glGenRenderbuffers(1, &m_Smooth);
        glBindRenderbuffer(GL_RENDERBUFFER, m_Smooth);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, m_Smooth);
    }
    glBindRenderbuffer(GL_RENDERBUFFER, m_Depth);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH24_STENCIL8, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, m_Depth);
}

GlTarget::~GlTarget()
{
    glDeleteFramebuffers(1, &m_Frame);
    unsigned buffers[] = { m_Smooth, m_Depth };
    glDeleteRenderbuffers(2, buffers);
}

void GlTarget::Begin() const
{
    glBindFramebuffer(GL_FRAMEBUFFER, m_Frame);
    glViewport(0, 0, m_Width, m_Height);
}

void GlTarget::CopyTo(unsigned frame, bool withDepth) const
{
    glBindFramebuffer(GL_READ_FRAMEBUFFER, m_Frame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frame);
    unsigned what = GL_COLOR_BUFFER_BIT | (withDepth ? GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT : 0);
    glBlitFramebuffer(0, 0, m_Width, m_Height, 0, 0, m_Width, m_Height, what, GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
}

unsigned GlTarget::Current()
{
    int frame = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &frame);
    return unsigned(frame);
}

std::vector<uint8_t> GlTarget::ReadPixels() const
{
    if (m_Samples > 0) { // smoothed pixels have to be put together first
        GlTarget plain(m_Width, m_Height);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, m_Frame);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, plain.m_Frame);
        glBlitFramebuffer(0, 0, m_Width, m_Height, 0, 0, m_Width, m_Height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        return plain.ReadPixels();
    }
    size_t row = size_t(m_Width) * 4;
    std::vector<uint8_t> fromBelow(row * m_Height), pixels(row * m_Height);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, m_Frame);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, m_Width, m_Height, GL_RGBA, GL_UNSIGNED_BYTE, fromBelow.data());
    for (int y = 0; y < m_Height; ++y)
        memcpy(&pixels[y * row], &fromBelow[(m_Height - 1 - y) * row], row);
    return pixels;
}

// ---- Frame without depth

FlatFrame::FlatFrame()
{
    if (GlTarget::Current() == 0)
        return; // the window's own has none
    int depth = 0;
    glGetFramebufferAttachmentParameteriv(
        GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_FRAMEBUFFER_ATTACHMENT_OBJECT_NAME, &depth);
    m_Depth = unsigned(depth);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, 0);
}

FlatFrame::~FlatFrame()
{
    if (m_Depth)
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, m_Depth);
}
