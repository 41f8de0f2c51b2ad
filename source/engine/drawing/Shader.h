#pragma once

#include "engine/Math.h"

#include <string>
#include <string_view>
#include <vector>

// The name of a material's property, for quick comparisons.
class PropertyName
{
public:
    // "_MainTex" is another name of "_BaseMap", and "_Color" of "_BaseColor".
    PropertyName(std::string_view name);
    PropertyName(const char* name)
        : PropertyName(std::string_view(name))
    {}

    const std::string& GetText() const;
    bool               operator==(const PropertyName&) const = default;

private:
    int m_Number = 0;
};

// Variants of a shader, besides a material's keywords.
namespace ShaderFeature
{
inline constexpr unsigned Skinned  = 1;   // follows bones
inline constexpr unsigned Shadowed = 2;   // uses the sun's shadows, which costs time
inline constexpr unsigned CloseUp  = 4;   // close enough for fine details
inline constexpr unsigned Simple   = 8;   // for the weakest GPUs
inline constexpr unsigned Fading   = 16;  // ground only: fades out in the distance
inline constexpr unsigned Floodlit = 32;  // lamps besides the main light
inline constexpr int      BitCount = 6;   // keywords use the following bits
}

// Materials with a lower queue are drawn first. From this one on, they are sorted from far to near, as transparent things
// require, and don't hide others.
inline constexpr int FirstSortedQueue = 2500;

// How a surface is computed. Define one in a .cpp file, beside whatever it belongs to, and materials find it by name:
//
//     const Shader s_Water({ .name = "Water", .textures = { { "_BaseMap" } }, .fragment = R"(
//     void main() { result = Display(texture(_BaseMap, vTexture).rgb, vPlace); }
//     )" });
//
// shaders/Common.cpp contains what all shaders can use, and what they must write. Values and textures of these lists are
// declared automatically; a texture also has a `_BaseMapPlace`, with its scale in xy and its offset in zw.
class Shader
{
public:
    enum class Blending {
        None,         // hides what is behind it
        Transparent,  // by alpha; colours must be premultiplied
        Covering,     // by alpha, but only in as many steps as there are samples per pixel; needs no sorting
        Additive,
    };

    struct Value
    {
        PropertyName name;
        Vector4      initial{ 0 };
        bool         isNumber = false;  // a float in the shader, otherwise a vec4
    };
    struct Picture
    {
        PropertyName name;
        Color        without{};  // the colour that replaces a missing texture
    };

    struct Plan
    {
        std::string_view              name;
        std::vector<Value>            values   = {};
        std::vector<Picture>          textures = {};
        std::vector<std::string_view> keywords = {};  // for each, materials can use a program with this definition
        std::string_view              vertex   = {};  // empty: the standard one for meshes
        std::string_view              fragment;
        Blending                      blending   = Blending::None;
        int                           queue      = 2000;
        bool                          isTwoSided = false;
        // For flat ground. It fades into the blurred background of close pictures.
        bool                          isGround = false;
        // Darkens each pixel only once, even if several triangles cover it. Only drawn if the renderer has no shadows of its
        // own.
        bool                          isFlatShadow = false;
    };

    explicit Shader(Plan plan);
    Shader(const Shader&)            = delete;
    Shader& operator=(const Shader&) = delete;

    static const std::vector<const Shader*>& GetAll();
    // Null if there is no such shader.
    static const Shader*                     Find(std::string_view name);

    const Plan& GetPlan() const { return m_Plan; }
    int         GetNumber() const { return m_Number; }         // counts from 0
    unsigned    GetFeatureOf(std::string_view keyword) const;  // 0 if it doesn't have the keyword
    // Removes features that don't affect this shader, because each one doubles its programs, and a new program delays a frame.
    unsigned    KeepUsedFeatures(unsigned features) const;

private:
    Plan     m_Plan;
    unsigned m_UnusedFeatures = 0;
    int      m_Number         = 0;
};
