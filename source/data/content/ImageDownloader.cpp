/*
 * Finds a picture in memory, then in the cache folder on the device, and only then on the web.
 * Requests for an id that is already being downloaded join a waiting list, so they share one
 * download. When the answer arrives, the picture is stored in both places and handed to all who
 * wait.
 */
#include "data/content/ImageDownloader.h"

#include "core/logging/FileUtils.h"
#include "core/settings/ServerAddress.h"
#include "engine/Log.h"
#include "engine/drawing/Texture.h"
#include "engine/files/Files.h"
#include "engine/files/Pictures.h"
#include "engine/net/Http.h"
#include "engine/reflection/Reflect.h"

REFLECT(ImageDownloader)
{}

namespace
{
// 16 MiB, or 16777216 bytes.
constexpr std::uint64_t LargestPicture = 16u << 20;

std::filesystem::path GetFile(const std::string& id)
{
    return FileUtils::GetPersistentPath() / "ImageCache" / id;
}
}

void ImageDownloader::GetSprite(const std::string& id, const std::string& address, ImageHandler onImage)
{
    // The id becomes the last part of a path, so it must be a plain file name without folders.
    if (!GetIsBareName(id))
        return Log::Error("\"" + id + "\" can't be the id of a picture: it is no name of a file. There is none.");
    if (std::shared_ptr<Texture> image = LoadTexture(id))
        return onImage(std::move(image));

    std::vector<ImageHandler>& waiting = m_Waiting[id];
    waiting.push_back(std::move(onImage));
    // Only the first request for an id starts a download; the others wait for its answer.
    if (waiting.size() > 1)
        return;
    Http::Get().Send(
        { .address = address, .pinnedKey = ServerAddress::Load().GetPinnedKey(address), .largestAnswer = LargestPicture },
        [self = Handle<ImageDownloader>(this), id](const HttpAnswer& answer) {
            // The downloader may be gone when the answer comes, so the handle is checked. A failed
            // request passes on empty content, which counts as no picture.
            if (ImageDownloader* downloader = self.Get())
                downloader->OnDownloaded(id, answer.error.empty() ? answer.body : Bytes());
        });
}

std::shared_ptr<Texture> ImageDownloader::LoadTexture(const std::string& id)
{
    if (const auto found = m_imageCollection.find(id); found != m_imageCollection.end())
        return found->second;
    const std::optional<Bytes> content = ReadFile(GetFile(id));
    std::optional<ImageData>   image   = content ? ReadPicture(*content) : std::nullopt;
    // A cached file that can't be read as a picture gives null, so GetSprite downloads it again
    // and the new file replaces it.
    return image ? m_imageCollection[id] = std::make_shared<Texture>(std::move(*image)) : nullptr;
}

void ImageDownloader::OnDownloaded(const std::string& id, const Bytes& content)
{
    // The list is taken out before any handler runs, so a handler may request pictures itself
    // without changing the list in this loop. After a failure, the next request for the id starts
    // a new download.
    const std::vector<ImageHandler> waiting = std::move(m_Waiting[id]);
    m_Waiting.erase(id);

    std::optional<ImageData> image = content.empty() ? std::nullopt : ReadPicture(content);
    if (!image)
        return Log::Warning("Image could not be fetched: " + id + ". What it belongs to goes without.");
    if (!WriteFile(GetFile(id), BytesView(content)))
        Log::Warning("The picture " + id + " is not kept, and will be fetched again.");

    const std::shared_ptr<Texture> texture = m_imageCollection[id] = std::make_shared<Texture>(std::move(*image));
    for (const ImageHandler& onImage : waiting)
        onImage(texture);
}
