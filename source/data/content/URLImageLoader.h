#pragma once

#include "engine/scenes/Component.h"

#include <string>

namespace Orvel::UI
{
// Shows a picture out of the web on the image of its object, such as a friend's portrait. Until it has come, the image stays
// as it is.
class URLImageLoader : public Component
{
    REFLECTED(URLImageLoader);

public:
    // Under this id the device keeps it.
    void SetUrl(const std::string& address, const std::string& id);

protected:
    void OnEnable() override { SetUrl(url, cacheID); }

private:
    std::string url;
    std::string cacheID;
};
}
