/*
 * Turns the run's session and its events into form posts, sends them, and tracks them until they
 * are answered. Start and LogEvent lead to Send, which enters the post in m_InFlight under its
 * unique key; OnAnswer takes it out again. A new post that fails goes into m_Offline, while a
 * resent one stays there until it succeeds. OnFrame has the changes written to disk, and Close
 * decides about whatever is still in flight.
 */
#include "telemetry/collector/VyreAnalytics.h"

#include "core/logging/FileUtils.h"
#include "core/logging/LoggerUtil.h"
#include "core/logging/VyreLog.h"
#include "core/settings/Release.h"
#include "core/util/Dates.h"
#include "engine/WhileAlive.h"
#include "engine/device/Machine.h"
#include "engine/files/Crypto.h"
#include "engine/files/Encoding.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "engine/time/Scheduler.h"
#include "engine/ui/Language.h"

#include <fmt/chrono.h>

REFLECT(VyreAnalytics)
{}

namespace
{
constexpr float       SecondsToFirstSession = 5;
constexpr const char* GameId                = "ArdentiaCricket";

std::string DescribeLocalTime()
{
    // The ticks are already local time, so they are formatted with gmtime, which adds no time
    // zone.
    return fmt::format("{:%F %T}", fmt::gmtime(Utility::ConvertDatetimeToTimestamp(Clock::Get().GetLocalTicks())));
}

// The system's version, without the part in brackets.
std::string GetSystemVersion()
{
    std::string text;
    int         depth = 0;
    for (const char letter : Machine::Get().GetInfo().system)
    {
        // The depth rises before the letter is tested and falls after it, so both brackets are
        // dropped with what they hold. A ")" without a "(" is kept as text and doesn't take the
        // depth below 0.
        depth += letter == '(';
        if (depth == 0)
            text += letter;
        depth -= letter == ')' && depth > 0;
    }
    // Cuts the spaces left in front of a removed part: "Linux 6 (build 7)" has become "Linux 6 "
    // and ends as "Linux 6".
    return text.substr(0, text.find_last_not_of(' ') + 1);
}

// The collector groups players by it, and knows no codes such as "en".
std::string GetLanguageName()
{
    return Language::Get().GetChosen() == "hi" ? "Hindi" : "English";
}

// "123e4567-e89b-12d3-a456-426614174000"
std::string MakeKey()
{
    std::string key = ToHex(Crypto::RandomBytes(16));
    // 16 bytes give 32 digits. The places count the hyphens already put in, so they must be used
    // in rising order: 13 is 8 digits, one hyphen and 4 more digits.
    for (const std::size_t place : { 8, 13, 18, 23 })
        key.insert(place, "-");
    return key;
}

OfflinePost MakePost(const HttpFields& fields, bool isSession)
{
    // Only the body of the form post is wanted here, so the address stays empty. Send adds the
    // real address and the headers.
    return { .uniqueKey = MakeKey(), .isSession = isSession, .formData = std::string(AsText(MakeFormPost({}, fields).body)) };
}
}

void VyreAnalytics::Start(Collector collector, std::string sessionId)
{
    // Both routines started below depend on these members, so they are set first.
    m_Collector = std::move(collector);
    m_SessionId = std::move(sessionId);
    VyreLog::Log(FileUtils::GetPersistentPath().string());
    InitAnalytic(SecondsToFirstSession);
    CheckForOfflineEntry();
}

void VyreAnalytics::InitAnalytic(float delayInSeconds)
{
    StartRoutine(StartSession(delayInSeconds));
}

Routine VyreAnalytics::StartSession(float delayInSeconds)
{
    // The fields are gathered after the wait, so time_stamp tells when the session is sent, not
    // when it was asked for.
    co_await RealSeconds(delayInSeconds);
    const MachineInfo& machine = Machine::Get().GetInfo();
    const HttpFields   fields{ { "time_stamp", DescribeLocalTime() },
                               { "device_id", machine.id },
                               { "session_id", m_SessionId },
                               { "user_code", "undefined" },
                               { "city", "Removed Facility" },
                               { "country", "Removed Facility" },
                               { "make_model", machine.model },
                               { "os", "Linux" },
                               { "language", GetLanguageName() },
                               { "os_version", GetSystemVersion() },
                               { "game_id", GameId },
                               { "game_version", Release::Load().version },
                               { "source_of_acquisition", "" } };
    Send(MakePost(fields, true), false);
}

OfflinePost VyreAnalytics::MakeEvent(const AnalyticsRecord& record) const
{
    // Loaded once, at the first event, because this method runs for each event.
    static const std::string s_Version = Release::Load().version;
    HttpFields               fields{ { "event_name", record[0] },
                                     { "time_stamp", DescribeLocalTime() },
                                     { "device_id", Machine::Get().GetInfo().id },
                                     { "session_id", m_SessionId },
                                     { "user_code", "23" },
                                     { "game_id", GameId },
                                     { "game_version", s_Version } };
    // Slot 0 is the event's name, and the others keep their number: record[3] is sent as param3.
    // Empty slots are sent too.
    for (std::size_t slot = 1; slot < record.size(); ++slot)
        fields.emplace_back(fmt::format("param{}", slot), record[slot]);
    fields.emplace_back("advid", "");  // exists only on telephones

    if (LoggerUtil::logEnabled)
    {
        std::string list;
        for (const auto& [name, value] : fields)
            list += fmt::format("[{} : {}]  ", name, value);
        LoggerUtil::Log("AnalyticsResultData" + list);
    }
    return MakePost(fields, false);
}

void VyreAnalytics::LogEvent(const AnalyticsRecord& record)
{
    Send(MakeEvent(record), false);
}

void VyreAnalytics::CheckForOfflineEntry()
{
    // A second routine beside a running one would send the same stored posts again under the same
    // keys.
    if (!Scheduler::Get().GetIsAlive(m_Resend))
        m_Resend = StartRoutine(SendOfflinePosts());
}

// Sends one in each frame, and stops when the server doesn't answer. Only a few are sent at the same time, because the number
// of connections to one address is limited, and the game needs some.
Routine VyreAnalytics::SendOfflinePosts()
{
    constexpr std::size_t MostAtOnce = 8;

    // Works on a copy, because answers that arrive while the routine waits change m_Offline.
    const std::vector<OfflinePost> posts = m_Offline.GetAll();
    m_IsServerAway                       = false;
    for (const OfflinePost& post : posts)
    {
        // The count includes new events in flight, which are sent without regard to this limit.
        // The wait also ends when the server is found to be away; posts not reached by then are
        // still in m_Offline.
        while (m_InFlight.size() >= MostAtOnce && !m_IsServerAway)
            co_await EndOfFrame();
        if (m_IsServerAway)
            co_return;
        Send(post, true);
        co_await EndOfFrame();
    }
}

void VyreAnalytics::Send(const OfflinePost& post, bool isResent)
{
    HttpRequest request =
        m_Collector.MakePost(post.isSession ? m_Collector.sessionPath : m_Collector.eventPath, post.formData,
                             { { "Content-Type", "application/x-www-form-urlencoded" }, { "Authorization", m_Collector.key } });
    VyreLog::Log("VyreAnalytics API CAll" + request.address);
    // The key is copied into the callback, because the post may be a temporary of the caller that
    // is gone when the answer comes.
    const auto   onAnswer      = [this, key = post.uniqueKey](const HttpAnswer& answer) { OnAnswer(key, answer); };
    const HttpId sent          = Http::Get().Send(std::move(request), WhileAlive(*this, onAnswer));
    // Entered after the request has started, since its id isn't known earlier. The answer has to
    // come after this line, because OnAnswer ignores a key that it can't find.
    m_InFlight[post.uniqueKey] = { post, isResent, sent };
}

void VyreAnalytics::OnAnswer(const std::string& key, const HttpAnswer& answer)
{
    // Extracting ends the post's time in flight at once, but found still owns the record, so
    // flight stays valid to the end of the method.
    const auto found = m_InFlight.extract(key);
    if (found.empty())
        return;  // Close has already handled it
    const Flight& flight = found.mapped();
    VyreLog::Log(answer.error.empty() ? "VyreAnalytics API Response Success" + std::string(AsText(answer.body))
                                      : "VyreAnalytics API Response FAIL: " + answer.error);
    if (answer.error.empty())
    {
        if (flight.isResent)
        {
            VyreLog::Log("VyreAnalytics API Response Success :: isOfflineRequest_ " + key);
            m_Offline.Remove(key);
        }
        if (flight.post.isSession)
        {
            // A request without an error isn't enough: the session counts as created if the
            // answer's text contains "200".
            const bool isCreated = AsText(answer.body).find("200") != std::string_view::npos;
            VyreLog::Log(isCreated ? "isSessionCreatedSuccessfully true" : "isSessionCreatedSuccessfully false");
            OnInitializationComplete.Call(isCreated);
        }
    }
    else if (flight.isResent)
    {
        VyreLog::Log("Offline entry also not sent: " + key);
        // The post stays stored in either case. A failure with the outcome Status lets the other
        // posts go on; any other stops SendOfflinePosts.
        m_IsServerAway |= answer.outcome != HttpOutcome::Status;
    }
    else
        m_Offline.Add(flight.post);
}

// Writes only now and then: during an outage each event would otherwise write a full file, which takes half a millisecond to
// prepare.
void VyreAnalytics::OnFrame()
{
    constexpr double SecondsBetweenWrites = 1;
    const double     now                  = Clock::Get().GetRealSeconds();
    if (now < m_NextWriteAt)
        return;
    // Changes made within the same second are written together: after a write at 10.0, a post
    // added at 10.2 waits until 11.0.
    m_NextWriteAt = now + SecondsBetweenWrites;
    m_Offline.WriteChanges();
}

void VyreAnalytics::Close(const std::deque<AnalyticsRecord>& lastEvents)
{
    // The map is emptied first, so an answer that comes during Abort finds no entry and changes
    // nothing.
    for (const auto& [key, flight] : std::exchange(m_InFlight, {}))
    {
        // A post that was already sent has probably arrived, and must not be sent again.
        const bool hasLeft = Http::Get().GetProgress(flight.request) > 0;
        Http::Get().Abort(flight.request);
        // The other two cases need no change: a new post that has left isn't in m_Offline, and a
        // resent one that hasn't left is there already.
        if (hasLeft && flight.isResent)
            m_Offline.Remove(key);
        else if (!hasLeft && !flight.isResent)
            m_Offline.Add(flight.post);
    }
    for (const AnalyticsRecord& record : lastEvents)
        m_Offline.Add(MakeEvent(record));
    // Called directly, because the events just added can't wait for the next turn in OnFrame.
    m_Offline.WriteChanges();
}

void VyreAnalytics::Forget()
{
    // The stored posts are cleared first, while the object that owns m_Offline still exists.
    m_Offline.Clear();
    DestroyInstance();
}
