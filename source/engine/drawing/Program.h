#pragma once

#include "engine/Math.h"

#include <string>
#include <string_view>
#include <unordered_map>

// A pair of shader stages, compiled and linked. Needs a GPU.
class Program
{
public:
    // The binding points of the blocks "Frame" and "Bones" in all programs.
    static constexpr unsigned FrameBlock = 0;
    static constexpr unsigned BonesBlock = 1;

    // The texts start after the version line. If they contain a mistake, the log shows the driver's message, and nothing is
    // drawn.
    Program(std::string_view name, std::string_view vertexText, std::string_view fragmentText);
    ~Program();
    Program(const Program&)            = delete;
    Program& operator=(const Program&) = delete;

    unsigned GetCardId() const { return m_CardId; }
    void     Use() const;

    // The location of a uniform value; -1 if the program has none, which OpenGL ignores.
    int Find(const char* name);

    // Call these after Use.
    void Set(const char* name, int value) { SetAt(Find(name), value); }
    void Set(const char* name, float value) { SetAt(Find(name), value); }
    void Set(const char* name, Vector2 value) { SetAt(Find(name), value); }
    void Set(const char* name, const Vector3& value) { SetAt(Find(name), value); }
    void Set(const char* name, const Vector4& value) { SetAt(Find(name), value); }
    void Set(const char* name, const Matrix4& value) { SetAt(Find(name), value); }

    static void SetAt(int place, int value);
    static void SetAt(int place, float value);
    static void SetAt(int place, Vector2 value);
    static void SetAt(int place, const Vector3& value);
    static void SetAt(int place, const Vector4& value);
    static void SetAt(int place, const Matrix4& value);

private:
    unsigned                             m_CardId = 0;
    std::unordered_map<std::string, int> m_Places;
};
