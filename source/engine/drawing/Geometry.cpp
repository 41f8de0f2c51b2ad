#include "engine/drawing/Geometry.h"

#include "engine/drawing/Device.h"

#include <GLES3/gl3.h>

namespace
{
GLenum ToCard(Geometry::Use use)
{
    return use == Geometry::Use::Lasting ? GL_STATIC_DRAW : GL_STREAM_DRAW;
}
}

Geometry::~Geometry()
{
    if (!m_VertexArray || !Device::GetIsRunning())
        return;
    glDeleteVertexArrays(1, &m_VertexArray);
    glDeleteBuffers(1, &m_VertexBuffer);
    glDeleteBuffers(1, &m_IndexBuffer);
}

void Geometry::SetVertices(std::span<const std::byte> bytes, std::size_t stride,
                           std::initializer_list<VertexAttribute> attributes, Use use)
{
    if (!Device::Get().GetCanDraw())
        return;

    if (!m_VertexArray)
    {
        glGenVertexArrays(1, &m_VertexArray);
        glGenBuffers(1, &m_VertexBuffer);
        glGenBuffers(1, &m_IndexBuffer);
        glBindVertexArray(m_VertexArray);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_IndexBuffer);
        glBindBuffer(GL_ARRAY_BUFFER, m_VertexBuffer);
        GLuint place = 0;
        for (const VertexAttribute& attribute : attributes)
        {
            glEnableVertexAttribArray(place);
            glVertexAttribPointer(place, attribute.count, attribute.isRealValue ? GL_FLOAT : GL_UNSIGNED_BYTE,
                                  attribute.bytes == VertexAttribute::Bytes::Parts, static_cast<GLsizei>(stride),
                                  reinterpret_cast<const void*>(attribute.offset));
            ++place;
        }
        glBindVertexArray(0);
    }
    glBindBuffer(GL_ARRAY_BUFFER, m_VertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(bytes.size()), bytes.data(), ToCard(use));
}

void Geometry::SetIndices(std::span<const std::uint32_t> indices, Use use)
{
    if (!m_VertexArray)
        return;
    glBindVertexArray(m_VertexArray);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size_bytes()), indices.data(), ToCard(use));
    glBindVertexArray(0);
}

void Geometry::Bind() const
{
    glBindVertexArray(m_VertexArray);
}

void Geometry::Draw(std::size_t firstIndex, std::size_t indexCount) const
{
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(indexCount), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(firstIndex * sizeof(std::uint32_t)));
}

void Geometry::DrawVertices(std::size_t first, std::size_t count) const
{
    glDrawArrays(GL_TRIANGLES, static_cast<GLint>(first), static_cast<GLsizei>(count));
}
