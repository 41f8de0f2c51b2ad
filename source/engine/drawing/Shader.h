#pragma once

#include "engine/Math.h"

#include <string>
#include <string_view>
#include <vector>

// The name of a material's value, quick to compare.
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

// What a shader can be compiled with, beside a material's keywords.
namespace ShaderFeature
{
inline constexpr unsigned Skinned  = 1;   // follows bones
inline constexpr unsigned Shadowed = 2;   // looks up the sun's shadows, which costs time
inline constexpr unsigned CloseUp  = 4;   // near enough for fine detail
inline constexpr unsigned Simple   = 8;   // for the weakest cards
inline constexpr unsigned Fading   = 16;  // ground only: fades out in the distance
inline constexpr unsigned Floodlit = 32;  // lamps shine beside the key light
inline constexpr int      BitCount = 6;   // the keywords' bits follow
}

// Materials of a lower queue are drawn earlier. From this one on they are sorted from far to near, as transparent things
// must be, and hide nothing.
inline constexpr int FirstSortedQueue = 2500;

// How a surface is computed. Define one in a .cpp file, beside whatever it belongs to, and materials find it by name:
//
//     const Shader s_Water({ .name = "Water", .textures = { { "_BaseMap" } }, .fragment = R"(
//     void main() { result = Display(texture(_BaseMap, vTexture).rgb, vPlace); }
//     )" });
//
// What every shader can use, and what must be written by it, stands in shaders/Common.cpp. Values and textures of the
// lists are declared for it; a texture also has a `_BaseMapPlace`: its scale in xy and its offset in zw.
class Shader
{
public:
    enum class Blending {
        None,         // covers what lies behind
        Transparent,  // by its alpha, which the colour is already multiplied with
        Covering,     // by its alpha, in the steps that several samples a pixel have; needs no sorting
        Additive,
    };

    struct Value
    {
        PropertyName name;
        Vector4      initial{ 0 };
        bool         isNumber = false;  // a float in the shader, else a vec4
    };
    struct Picture
    {
        PropertyName name;
        Color        without{};  // the colour of the texture that stands in for a missing one
    };

    struct Plan
    {
        std::string_view              name;
        std::vector<Value>            values   = {};
        std::vector<Picture>          textures = {};
        std::vector<std::string_view> keywords = {};  // a material that has one gets a program with it defined
        std::string_view              vertex   = {};  // empty: the usual one for meshes
        std::string_view              fragment;
        Blending                      blending   = Blending::None;
        int                           queue      = 2000;
        bool                          isTwoSided = false;
        // Lies flat under everything. It fades into the blurred background of a close picture.
        bool                          isGround = false;
        // Darkens each pixel once, however many triangles lie there. Only drawn where the renderer has no shadows of its own.
        bool                          isFlatShadow = false;
    };

    explicit Shader(Plan plan);
    Shader(const Shader&)            = delete;
    Shader& operator=(const Shader&) = delete;

    static const std::vector<const Shader*>& GetAll();
    // None if there is none of that name.
    static const Shader*                     Find(std::string_view name);

    const Plan& GetPlan() const { return m_Plan; }
    int         GetNumber() const { return m_Number; }  // small; shaders are numbered from 0
    bool        GetHasProperty(PropertyName name) const;
    unsigned    GetFeatureOf(std::string_view keyword) const;  // 0 if it doesn't know the keyword
    // Without those that would change nothing in it: each one doubles its programs, and a frame stalls for every new one.
    unsigned    KeepUsedFeatures(unsigned features) const;

private:
    Plan     m_Plan;
    unsigned m_UnusedFeatures = 0;
    int      m_Number         = 0;
};
