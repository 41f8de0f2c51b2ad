/*
 * Makes sprites from textures and the sheet files beside them. The registered loader gives one
 * sprite for the whole picture, with the sheet's border, while LoadSpriteSheet gives one for each
 * named part, without a border; the sprites of one such call share a texture.
 */
#include "engine/ui/Sprite.h"

#include "engine/drawing/Texture.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/JsonResource.h"

namespace
{
// In pixels of the picture.
struct SpriteSheet
{
    Vector4                          border{ 0, 0, 0, 0 };
    std::map<std::string, Rectangle> parts;
};

SpriteSheet ReadSheet(std::string_view path)
{
    SpriteSheet sheet;
    ReadJsonResource(std::string(path) + ".sheet.json", sheet);
    return sheet;
}
}

REFLECT(SpriteSheet)
{
    FIELD(border);
    FIELD(parts);
}

REFLECT(Sprite)
{
    FIELD(name);
    FIELD(part);
    FIELD(border);
}

Vector2 Sprite::GetSize() const
{
    return Vector2(texture->GetWidth(), texture->GetHeight()) * Vector2(part.width, part.height);
}

void RegisterSprites(Resources& resources)
{
    const auto parse = [&resources](const Bytes&, std::string_view path) -> std::shared_ptr<void> {
        const std::shared_ptr<Texture> texture = resources.Load<Texture>(path);
        if (!texture)
            return nullptr;
        // Without a slash, rfind gives npos, and npos + 1 wraps to 0, so the whole path becomes
        // the name. part keeps its default, the whole texture.
        return std::make_shared<Sprite>(Sprite{
            .name = std::string(path.substr(path.rfind('/') + 1)), .texture = texture, .border = ReadSheet(path).border });
    };
    resources.Register<Sprite>({ .ending = ".png", .parse = parse, .finish = {} });
}

std::vector<std::shared_ptr<Sprite>> LoadSpriteSheet(std::string_view path)
{
    std::vector<std::shared_ptr<Sprite>> sprites;
    const std::shared_ptr<Texture>       texture = Resources::Get().Load<Texture>(path);
    if (!texture)
        return sprites;
    const Vector2 size{ texture->GetWidth(), texture->GetHeight() };
    // Sheets count in pixels, sprites in fractions: in a picture of 64 by 64, a part of [32, 0,
    // 32, 64] becomes { 0.5, 0, 0.5, 1 }.
    for (const auto& [name, part] : ReadSheet(path).parts)
        sprites.push_back(std::make_shared<Sprite>(
            Sprite{ .name    = name,
                    .texture = texture,
                    .part    = { part.x / size.x, part.y / size.y, part.width / size.x, part.height / size.y } }));
    return sprites;
}
