#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Text;

// For developers: sends sample events to an analytics server, and shows the events that wait for the next start.
class AnalyticsPage : public Component
{
    REFLECTED(AnalyticsPage);

protected:
    void OnFrame() override;

private:
    void Agree();
    // "GAME_INSTALL_EVE", "GAME_LAUNCH_EVE", "POP_UP_CLICK_EVE" or "IAP_PURCHASE_EVE"
    void LogEvent(const std::string& eventType);
    void LogSample(const std::string& eventType, const std::string& purchase);
    void LogManyEvents();  // fifty events
    void SendPixelSamples();
    void CheckForOfflineEntry();

    Handle<Text> m_StatusText;
    bool         m_HasBegun = false;  // the first fifty events are sent
};
