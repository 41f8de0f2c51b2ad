#include "engine/drawing/Assets.h"

#include "engine/Log.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/MaterialFile.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/MeshFile.h"
#include "engine/drawing/Texture.h"
#include "engine/files/Pictures.h"
#include "engine/reflection/Json.h"
#include "engine/resources/Resources.h"

namespace
{
std::shared_ptr<void> ParseMesh(const Bytes& bytes, std::string_view path)
{
    std::optional<MeshData> mesh = ReadMesh(bytes);
    if (!mesh)
        Log::Error("Mesh " + std::string(path) + " is damaged and left out.");
    return mesh ? std::make_shared<Mesh>(std::move(*mesh)) : nullptr;
}

std::shared_ptr<void> ParseTexture(const Bytes& bytes, std::string_view path)
{
    std::optional<ImageData> picture = ReadPicture(bytes);
    if (!picture)
        return nullptr;
    auto texture = std::make_shared<Texture>(std::move(*picture));
    texture->MakeMipmaps();
    texture->SetName(path.substr(path.rfind('/') + 1));
    return texture;
}

// Immediately, and not at the first use: otherwise many pictures would stay in memory until then.
void GiveToCard(void* texture)
{
    static_cast<Texture*>(texture)->GetCardId();
}

std::shared_ptr<void> ParseMaterial(const Bytes& bytes, std::string_view path)
{
    MaterialFile       file;
    const TextProblems problems = ReadJson(AsText(bytes), file);
    if (!problems.empty())
        Log::Error(ToText(problems, path));
    return MakeMaterial(file, path.substr(path.rfind('/') + 1));
}
}

void RegisterDrawingAssets(Resources& resources)
{
    resources.Register<Mesh>({ .ending = ".mesh", .parse = &ParseMesh, .finish = {} });
    resources.Register<Texture>({ .ending = ".png", .parse = &ParseTexture, .finish = &GiveToCard });
    resources.Register<Material>({ .ending = ".material", .parse = &ParseMaterial, .finish = {} });
}
