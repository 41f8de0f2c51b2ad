/*
 * Describes the fields of a .material file for reflection and builds a Material from them.
 * MakeMaterial needs the shader first, then adds textures, values and keywords. Colours, numbers
 * and vectors end up in one list by name, so if a name occurs in several of them, vectors win over
 * numbers, and numbers over colours.
 */
#include "engine/drawing/MaterialFile.h"

#include "engine/drawing/Material.h"
#include "engine/drawing/Texture.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"

REFLECT(MaterialTexture)
{
    FIELD(file);
    FIELD(scale);
    FIELD(offset);
    FIELD(isRepeating);
}

REFLECT(MaterialFile)
{
    FIELD(shader);
    FIELD(textures);
    FIELD(colors);
    FIELD(numbers);
    FIELD(vectors);
    FIELD(keywords);
    FIELD(queue);
}

std::shared_ptr<Material> MakeMaterial(const MaterialFile& file, std::string_view name)
{
    auto material = std::make_shared<Material>(file.shader, name);
    for (const auto& [property, picture] : file.textures)
    {
        if (std::shared_ptr<Texture> texture = Resources::Get().Load<Texture>(picture.file))
        {
            // Repeating is only ever switched on here; a file that doesn't ask for it leaves the
            // texture as it was loaded.
            if (picture.isRepeating)
                texture->SetIsRepeating(true);
            material->SetTexture(std::string_view(property), std::move(texture));
        }
        // Set even if the texture is missing, so that one set later gets the right scale and
        // offset.
        material->SetTextureScale(std::string_view(property), picture.scale);
        material->SetTextureOffset(std::string_view(property), picture.offset);
    }
    for (const auto& [property, color] : file.colors)
        material->SetColor(std::string_view(property), color);
    for (const auto& [property, number] : file.numbers)
        material->SetNumber(std::string_view(property), number);
    for (const auto& [property, value] : file.vectors)
        material->SetVector(std::string_view(property), value);
    for (const std::string& keyword : file.keywords)
        material->SetKeyword(keyword, true);
    material->SetQueue(file.queue);
    return material;
}
