#pragma once

#include "engine/drawing/Shader.h"

#include <memory>
#include <optional>
#include <set>

class Texture;

// The look of a surface: a shader with its textures and values. Renderers share materials, so a change affects all of them; a
// renderer that asks for its own material gets a copy.
class Material
{
public:
    explicit Material(const Shader& shader, std::string_view name = {});
    // An unknown shader is reported, and replaced by "Lit".
    explicit Material(std::string_view shader, std::string_view name = {});

    const std::string& GetName() const { return m_Name; }
    void               SetName(std::string_view name) { m_Name = name; }

    // Changing the shader keeps all values, even those that the new one doesn't use.
    const Shader& GetShader() const { return *m_Shader; }
    void          SetShader(const Shader& shader);
    bool          SetShader(std::string_view name);  // false, without a change, if there is no such shader

    // Returns the shader's default if no value was set.
    Color   GetColor(PropertyName name) const;
    float   GetNumber(PropertyName name) const { return GetVector(name).x; }
    Vector4 GetVector(PropertyName name) const;
    void    SetColor(PropertyName name, Color color);
    void    SetNumber(PropertyName name, float number) { SetVector(name, Vector4(number, 0, 0, 0)); }
    void    SetVector(PropertyName name, Vector4 value);

    std::shared_ptr<Texture> GetTexture(PropertyName name) const;
    void                     SetTexture(PropertyName name, std::shared_ptr<Texture> texture);

    // Texture coordinates are multiplied by the scale, then the offset is added.
    Vector2 GetTextureScale(PropertyName name) const;
    Vector2 GetTextureOffset(PropertyName name) const;
    void    SetTextureScale(PropertyName name, Vector2 scale);
    void    SetTextureOffset(PropertyName name, Vector2 offset);

    void SetKeyword(std::string_view keyword, bool isOn);

    // Materials with a lower number are drawn first; from 2500 on, they are sorted from far to near.
    int  GetQueue() const { return m_Queue.value_or(m_Shader->GetPlan().queue); }
    void SetQueue(std::optional<int> queue) { m_Queue = queue; }  // none: the shader's

    unsigned GetFeatures() const { return m_Features; }  // from its keywords, as bits that the shader defines

    // A transparent copy. Null if the material is already transparent, as for lettering and shadows.
    std::shared_ptr<Material> MakeSeeThrough(float alpha) const;

private:
    struct Value
    {
        PropertyName name;
        Vector4      value;
    };
    struct Picture
    {
        PropertyName             name;
        std::shared_ptr<Texture> texture;
        Vector2                  scale{ 1, 1 };
        Vector2                  offset{ 0, 0 };
    };

    const Picture* FindPicture(PropertyName name) const;
    Picture&       GetPicture(PropertyName name);

    std::string                        m_Name;
    const Shader*                      m_Shader = nullptr;
    std::vector<Value>                 m_Values;
    std::vector<Picture>               m_Pictures;
    std::set<std::string, std::less<>> m_Keywords;
    std::optional<int>                 m_Queue;
    unsigned                           m_Features = 0;
};
