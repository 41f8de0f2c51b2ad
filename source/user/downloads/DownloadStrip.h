#pragma once

#include "engine/Handle.h"

#include <string>

namespace Orvel::UI
{
class ServerNotificationView;
}

// Shows how far a download is and keeps the player from everything else meanwhile. The screen is free again when this is
// gone, however the download ended. Silent until it gets a message.
class DownloadStrip
{
public:
    DownloadStrip() = default;
    ~DownloadStrip();
    DownloadStrip(const DownloadStrip&)            = delete;
    DownloadStrip& operator=(const DownloadStrip&) = delete;

    void Show(const std::string& message);
    void SetProgress(float part) const;

private:
    Handle<Orvel::UI::ServerNotificationView> m_View;
};
