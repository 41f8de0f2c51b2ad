#include "data/content/URLImageLoader.h"

#include "data/content/ImageDownloader.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Image.h"

REFLECT(Orvel::UI::URLImageLoader)
{
    FIELD(url);
    FIELD(cacheID);
}

void Orvel::UI::URLImageLoader::SetUrl(const std::string& address, const std::string& id)
{
    url     = address;
    cacheID = id;
    if (url.empty())
        return;
    ImageDownloader::Instance().GetSprite(
        cacheID, url, [self = Handle<URLImageLoader>(this), id](std::shared_ptr<Texture> picture) {
            const URLImageLoader* loader = self.Get();
            Image*                image  = loader && loader->cacheID == id ? loader->GetComponent<Image>() : nullptr;
            if (!image)
                return;
            image->SetColor({ 1, 1, 1, 1 });
            image->SetSprite(std::make_shared<Sprite>(Sprite{ .name = id, .texture = std::move(picture) }));
        });
}
