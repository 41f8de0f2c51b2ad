/*
 * Keeps a material's own values, pictures and keywords apart from its shader, so that they survive
 * a change of shader. Reading a value looks for an own entry first, then for the shader's default;
 * a picture without an entry has no texture, scale 1 and offset 0. Keywords are stored as words,
 * and SetShader translates them into feature bits, so a change of either has to go through it.
 */
#include "engine/drawing/Material.h"

#include "engine/Log.h"

// Only the address is kept, so the shader has to outlive the material and its copies.
Material::Material(const Shader& shader, std::string_view name)
    : m_Name(name)
    , m_Shader(&shader)
{}

Material::Material(std::string_view shader, std::string_view name)
    : m_Name(name)
    , m_Shader(Shader::Find(shader))
{
    if (m_Shader)
        return;
    Log::Error("Material " + m_Name + " wants the shader " + std::string(shader) +
               ", which doesn't exist. It is drawn as Lit.");
    m_Shader = Shader::Find("Lit");
}

void Material::SetShader(const Shader& shader)
{
    m_Shader   = &shader;
    // The old bits belong to the former shader. The new one may give the same keyword another bit,
    // so they are collected from nothing.
    m_Features = 0;
    for (const std::string& keyword : m_Keywords)
        m_Features |= shader.GetFeatureOf(keyword);
}

bool Material::SetShader(std::string_view name)
{
    const Shader* shader = Shader::Find(name);
    if (shader)
        SetShader(*shader);
    return shader != nullptr;
}

Color Material::GetColor(PropertyName name) const
{
    const Vector4 value = GetVector(name);
    return { value.x, value.y, value.z, value.w };
}

void Material::SetColor(PropertyName name, Color color)
{
    SetVector(name, { color.red, color.green, color.blue, color.alpha });
}

Vector4 Material::GetVector(PropertyName name) const
{
    // Generic, because it searches both the material's own values and the shader's, which are
    // different types with a name. A name found in neither gives 0 in all four numbers.
    const auto isIt = [name](const auto& value) { return value.name == name; };
    const auto own  = std::find_if(m_Values.begin(), m_Values.end(), isIt);
    if (own != m_Values.end())
        return own->value;
    const std::vector<Shader::Value>& values  = m_Shader->GetPlan().values;
    const auto                        initial = std::find_if(values.begin(), values.end(), isIt);
    return initial != values.end() ? initial->initial : Vector4(0);
}

void Material::SetVector(PropertyName name, Vector4 value)
{
    const auto own = std::find_if(m_Values.begin(), m_Values.end(), [name](const Value& one) { return one.name == name; });
    if (own != m_Values.end())
        own->value = value;
    else
        m_Values.push_back({ name, value });
}

std::shared_ptr<Texture> Material::GetTexture(PropertyName name) const
{
    const Picture* picture = FindPicture(name);
    return picture ? picture->texture : nullptr;
}

void Material::SetTexture(PropertyName name, std::shared_ptr<Texture> texture)
{
    GetPicture(name).texture = std::move(texture);
}

Vector2 Material::GetTextureScale(PropertyName name) const
{
    const Picture* picture = FindPicture(name);
    return picture ? picture->scale : Vector2(1);
}

Vector2 Material::GetTextureOffset(PropertyName name) const
{
    const Picture* picture = FindPicture(name);
    return picture ? picture->offset : Vector2(0);
}

void Material::SetTextureScale(PropertyName name, Vector2 scale)
{
    GetPicture(name).scale = scale;
}

void Material::SetTextureOffset(PropertyName name, Vector2 offset)
{
    GetPicture(name).offset = offset;
}

const Material::Picture* Material::FindPicture(PropertyName name) const
{
    const auto found =
        std::find_if(m_Pictures.begin(), m_Pictures.end(), [name](const Picture& picture) { return picture.name == name; });
    return found != m_Pictures.end() ? &*found : nullptr;
}

Material::Picture& Material::GetPicture(PropertyName name)
{
    // The first change to a picture adds its entry, so a scale can be set before there is a
    // texture. Use the returned reference at once: adding another entry can move the whole list.
    const Picture* found = FindPicture(name);
    return found ? const_cast<Picture&>(*found) : m_Pictures.emplace_back(Picture{ .name = name });
}

void Material::SetKeyword(std::string_view keyword, bool isOn)
{
    if (isOn)
        m_Keywords.emplace(keyword);
    else if (const auto found = m_Keywords.find(keyword); found != m_Keywords.end())
        m_Keywords.erase(found);
    // Sets the same shader again to recount the bits. Merely clearing the bit of a removed keyword
    // could also switch off one that another keyword still needs.
    SetShader(*m_Shader);
}

std::shared_ptr<Material> Material::MakeSeeThrough(float alpha) const
{
    if (m_Shader->GetPlan().blending == Shader::Blending::Transparent)
        return nullptr;
    auto  copy  = std::make_shared<Material>(*this);
    // Read before the shader changes: without an own value, the colour is the default of the old
    // shader, which SeeThrough may not share. Setting it below makes it the copy's own.
    Color color = copy->GetColor("_BaseColor");
    color.alpha = alpha;
    copy->SetShader("SeeThrough");
    copy->SetColor("_BaseColor", color);
    return copy;
}
