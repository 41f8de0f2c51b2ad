#pragma once

#include "core/singletons/MonoSingleton.h"
#include "engine/files/Bytes.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

class Texture;

// Pictures out of the web, such as those of the shop. Each is fetched once and then kept on the device under the id that
// the caller gives it, so a changed picture needs a new id.
class ImageDownloader : public MonoSingleton<ImageDownloader>
{
    REFLECTED(ImageDownloader);

public:
    using ImageHandler = std::function<void(std::shared_ptr<Texture> image)>;

    // At once if it is there, else when it has come. Never, with a message in the log, if there is no such picture.
    void GetSprite(const std::string& id, const std::string& address, ImageHandler onImage);

    // The name of its file is the usual id of a picture.
    static std::string GetIdOf(const std::string& address) { return address.substr(address.rfind('/') + 1); }

    // From memory; the device keeps them.
    void ClearCache() { m_imageCollection.clear(); }

private:
    std::shared_ptr<Texture> LoadTexture(const std::string& id);
    void                     OnDownloaded(const std::string& id, const Bytes& content);

    std::map<std::string, std::shared_ptr<Texture>>  m_imageCollection;
    std::map<std::string, std::vector<ImageHandler>> m_Waiting;  // for what is on its way
};
