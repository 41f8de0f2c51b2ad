#pragma once

#include "engine/Handle.h"

#include <string>

namespace Orvel::UI
{
class ServerNotificationView;
}

// Shows the progress of a download, blocks the screen, and tells by an event that the network is needed. The destructor ends all
// of it. Nothing happens until it gets a message.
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
    bool                                      m_IsShown = false;
};
