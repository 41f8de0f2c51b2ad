#pragma once

#include "core/singletons/MonoSingleton.h"
#include "engine/files/Bytes.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

class Texture;

// Images from the web, such as those of the shop. Each is downloaded once and stored on the device under the id, so a changed
// image needs a new id.
class ImageDownloader : public MonoSingleton<ImageDownloader>
{
    REFLECTED(ImageDownloader);

public:
    using ImageHandler = std::function<void(std::shared_ptr<Texture> image)>;

    // Calls `onImage` immediately if the image is there, otherwise after the download. If there is no such image, the log says
    // so, and `onImage` is never called.
    void GetSprite(const std::string& id, const std::string& address, ImageHandler onImage);

    // The file name, which is the usual id of an image.
    static std::string GetIdOf(const std::string& address) { return address.substr(address.rfind('/') + 1); }

    // Only clears the memory; the files stay on the device.
    void ClearCache() { m_imageCollection.clear(); }

private:
    std::shared_ptr<Texture> LoadTexture(const std::string& id);
    void                     OnDownloaded(const std::string& id, const Bytes& content);

    std::map<std::string, std::shared_ptr<Texture>>  m_imageCollection;
    std::map<std::string, std::vector<ImageHandler>> m_Waiting;  // for images that are being downloaded
};
