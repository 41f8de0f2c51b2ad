#pragma once

#include "engine/scenes/Component.h"

#include <string>

namespace Orvel::UI
{
// Shows an image from the web, such as a friend's portrait, on the object's image, which stays as it is until then.
class URLImageLoader : public Component
{
    REFLECTED(URLImageLoader);

public:
    // The device stores the image under this id.
    void SetUrl(const std::string& address, const std::string& id);

protected:
    void OnEnable() override { SetUrl(url, cacheID); }

private:
    std::string url;
    std::string cacheID;
};
}
