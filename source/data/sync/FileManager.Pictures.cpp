#include "data/sync/FileManager.h"

#include "engine/Log.h"
#include "engine/drawing/Texture.h"
#include "engine/files/Encoding.h"
#include "engine/files/Files.h"
#include "engine/files/Pictures.h"
#include "engine/net/Http.h"
#include "engine/resources/Resources.h"

namespace VyreX
{
namespace
{
constexpr const char*   AssetFolder       = "Assets";
constexpr const char*   Placeholder       = "Store/nofile";
constexpr std::uint64_t LargestImageAsset = 16u << 20;

std::shared_ptr<Texture> MakeTexture(const std::optional<Bytes>& file)
{
    std::optional<ImageData> image = file ? ReadPicture(*file) : std::nullopt;
    return image ? std::make_shared<Texture>(std::move(*image)) : nullptr;
}
}

std::shared_ptr<Texture> FileManager::GetDefaultImage()
{
    return Resources::Get().Load<Texture>(Placeholder);
}

std::shared_ptr<Texture> FileManager::GetTexture(const std::string& name) const
{
    const std::optional<std::string> base64  = m_Mirror->Read(name);
    const std::shared_ptr<Texture>   picture = base64 ? MakeTexture(FromBase64(*base64)) : nullptr;
    return picture ? picture : GetDefaultImage();
}

void FileManager::DownloadImageAsset(const std::string& name, bool saveLocally, TextureHandler onPicture)
{
    if (!GetIsBareName(name))
        return onPicture(GetDefaultImage());

    const std::filesystem::path file   = m_Mirror->GetFolder() / AssetFolder / name;
    std::shared_ptr<Texture>&   loaded = _LoadedTextures[name];
    if (!loaded)
        loaded = MakeTexture(ReadFile(file));
    if (loaded || m_Settings.address.empty())
        return onPicture(loaded ? loaded : GetDefaultImage());

    Http::Get().Send({ .address = m_Settings.address + '/' + AssetFolder + '/' + name, .largestAnswer = LargestImageAsset },
                     [self = Handle<FileManager>(this), name, file, saveLocally, onPicture](const HttpAnswer& answer) {
                         const std::shared_ptr<Texture> picture = answer.error.empty() ? MakeTexture(answer.body) : nullptr;
                         if (!picture)
                             return onPicture(GetDefaultImage());
                         if (saveLocally && !WriteFile(file, BytesView(answer.body)))
                             Log::Warning("The picture " + name + " is not kept, and will be fetched again.");
                         if (FileManager* manager = self.Get())
                             manager->_LoadedTextures[name] = picture;
                         onPicture(picture);
                     });
}
}
