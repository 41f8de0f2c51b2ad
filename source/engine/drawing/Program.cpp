#include "engine/drawing/Program.h"

#include "engine/Log.h"
#include "engine/drawing/Device.h"
#include "engine/time/SlowFrames.h"

#include <GLES3/gl3.h>

namespace
{
constexpr std::string_view Opening = "#version 300 es\n"
                                     "precision highp float;\n"
                                     "precision highp int;\n"
                                     "precision highp sampler2DShadow;\n";

template <class ReadLog>
std::string ReadText(GLuint object, ReadLog readLog)
{
    std::array<char, 2048> text{};
    GLsizei                length = 0;
    readLog(object, static_cast<GLsizei>(text.size()), &length, text.data());
    return { text.data(), static_cast<std::size_t>(length) };
}

GLuint Compile(GLenum stage, std::string_view name, std::string_view text)
{
    const std::array lines{ Opening.data(), text.data() };
    const std::array lengths{ static_cast<GLint>(Opening.size()), static_cast<GLint>(text.size()) };
    const GLuint     shader = glCreateShader(stage);
    glShaderSource(shader, 2, lines.data(), lengths.data());
    glCompileShader(shader);

    GLint isCompiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (!isCompiled)
        Log::Error("Shader " + std::string(name) +
                   " does not compile, so what uses it is not drawn: " + ReadText(shader, glGetShaderInfoLog));
    return shader;
}
}

Program::Program(std::string_view name, std::string_view vertexText, std::string_view fragmentText)
    : m_CardId(glCreateProgram())
{
    const SlowFrames::Work work("shader", name);
    const GLuint           vertexStage   = Compile(GL_VERTEX_SHADER, name, vertexText);
    const GLuint           fragmentStage = Compile(GL_FRAGMENT_SHADER, name, fragmentText);
    glAttachShader(m_CardId, vertexStage);
    glAttachShader(m_CardId, fragmentStage);
    glLinkProgram(m_CardId);
    // As long as a stage is attached, the driver keeps all its data.
    for (const GLuint stage : { vertexStage, fragmentStage })
    {
        glDetachShader(m_CardId, stage);
        glDeleteShader(stage);
    }

    GLint isLinked = 0;
    glGetProgramiv(m_CardId, GL_LINK_STATUS, &isLinked);
    if (!isLinked)
        Log::Error("Shader " + std::string(name) +
                   " does not link, so what uses it is not drawn: " + ReadText(m_CardId, glGetProgramInfoLog));

    for (const auto& [block, place] : { std::pair("Frame", FrameBlock), std::pair("Bones", BonesBlock) })
        if (const GLuint index = glGetUniformBlockIndex(m_CardId, block); index != GL_INVALID_INDEX)
            glUniformBlockBinding(m_CardId, index, place);
}

Program::~Program()
{
    if (Device::GetIsRunning())
        glDeleteProgram(m_CardId);
}

void Program::Use() const
{
    glUseProgram(m_CardId);
}

int Program::Find(const char* name)
{
    const auto found = m_Places.find(name);
    return found != m_Places.end() ? found->second : m_Places.emplace(name, glGetUniformLocation(m_CardId, name)).first->second;
}

void Program::SetAt(int place, int value)
{
    glUniform1i(place, value);
}

void Program::SetAt(int place, float value)
{
    glUniform1f(place, value);
}

void Program::SetAt(int place, Vector2 value)
{
    glUniform2f(place, value.x, value.y);
}

void Program::SetAt(int place, const Vector3& value)
{
    glUniform3fv(place, 1, &value.x);
}

void Program::SetAt(int place, const Vector4& value)
{
    glUniform4fv(place, 1, &value.x);
}

void Program::SetAt(int place, const Matrix4& value)
{
    glUniformMatrix4fv(place, 1, GL_FALSE, &value[0][0]);
}
