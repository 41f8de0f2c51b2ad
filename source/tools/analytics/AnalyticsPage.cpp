/*
 * Lets a developer send sample events and watch what becomes of them. OnFrame shows the state of
 * the session and of the stored posts, and sends a batch of events as soon as a VyreAnalytics
 * instance exists. The other methods are started by hand: Agree begins the session, and the
 * samples go either to that instance or directly to the event pixel.
 */
#include "tools/analytics/AnalyticsPage.h"

#include "engine/device/Machine.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "telemetry/AnalyticsEvent.h"
#include "telemetry/collector/EventPixel.h"
#include "telemetry/collector/VyreAnalytics.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(AnalyticsPage)
{
    FIELD(m_StatusText);
    METHOD(Agree);
    METHOD(LogEvent);
    METHOD(LogManyEvents);
    METHOD(SendPixelSamples);
    METHOD(CheckForOfflineEntry);
}

void AnalyticsPage::OnFrame()
{
    const bool hasClient = VyreAnalytics::IsIntanceCreated();
    // The exchange runs only if there is a client, so m_HasBegun stays false until the batch can
    // really be sent.
    if (hasClient && !std::exchange(m_HasBegun, true))
        LogManyEvents();
    SetWords(m_StatusText, !hasClient                                   ? "No server, or not agreed yet"
                           : AnalyticsEvent::Instance().GetHasSession() ? "The server has taken the session"
                                                                        : "Events wait for the session");
    // Replaces the text set above, so stored posts are shown in preference to the state of the
    // session.
    if (hasClient && VyreAnalytics::Instance().GetStoredCount() > 0)
        SetWords(m_StatusText, fmt::format("{} posts wait for the next start", VyreAnalytics::Instance().GetStoredCount()));
}

void AnalyticsPage::Agree()
{
    Preferences::Get().SetInt(AnalyticsEvent::IsAcceptedPreference, AnalyticsEvent::CurrentTerms);
    AnalyticsEvent::Instance().StartSession(true);
}

void AnalyticsPage::LogEvent(const std::string& eventType)
{
    LogSample(eventType, "Success1");
}

void AnalyticsPage::LogSample(const std::string& eventType, const std::string& purchase)
{
    AnalyticsRecord record;
    // The index in the record decides the name in the post: slots 19 and 20 arrive as param19 and
    // param20.
    record[0]  = eventType;
    record[19] = "CampgainType";
    record[20] = "AvdId";
    // An event of another type, such as GAME_INSTALL_EVE, leaves slot 1 as it is. For a purchase,
    // slots 1 to 3 are filled together.
    if (eventType == "GAME_LAUNCH_EVE")
        record[1] = Machine::Get().GetInfo().id;
    else if (eventType == "POP_UP_CLICK_EVE")
        record[1] = "yes";
    else if (eventType == "IAP_PURCHASE_EVE")
        std::tie(record[1], record[2], record[3]) = std::tuple(purchase, "com.coinpack", "90000000");
    // Not through AnalyticsEvent, which holds events back until the server has taken the session.
    if (VyreAnalytics::IsIntanceCreated())
        VyreAnalytics::Instance().LogEvent(record);
}

// All in one frame, to check that none is lost if the server can't be reached.
void AnalyticsPage::LogManyEvents()
{
    constexpr int Purchases = 47, Names = 5;

    for (const char* type : { "GAME_INSTALL_EVE", "GAME_LAUNCH_EVE", "POP_UP_CLICK_EVE" })
        LogEvent(type);
    // Makes 3 + 47 = 50 events. The first four purchases are Success1 to Success4, and the other
    // 43 are Success5. With empty storage and no server, 28 posts fill the four files and the
    // other 22 go round them, so no file comes near its limit of 50.
    for (int i = 1; i <= Purchases; ++i)
        LogSample("IAP_PURCHASE_EVE", fmt::format("Success{}", std::min(i, Names)));
}

// These go straight to the pixel, so they need no VyreAnalytics instance and don't count among the
// stored posts.
void AnalyticsPage::SendPixelSamples()
{
    ZeduZodir::EngagementData engagement;
    engagement.eventId = "level1:ranDistance";
    engagement.value   = 12.7f;
    ZeduZodir::Send(engagement);

    ZeduZodir::ProgressionData progression;
    progression.eventId     = "Start:PirateIsland:SandyHills";
    progression.attempt_num = 2;
    progression.score       = 317;
    ZeduZodir::Send(progression);

    ZeduZodir::ResourceData resource;
    resource.eventId = "Sink:Gems:continuity:endOfLevelContinue";
    resource.amount  = 10;
    ZeduZodir::Send(resource);
}

void AnalyticsPage::CheckForOfflineEntry()
{
    if (VyreAnalytics::IsIntanceCreated())
        VyreAnalytics::Instance().CheckForOfflineEntry();
}
