/*
 * Runs the game against a local server that plays both the collector and the service that locates
 * the player, and can break every connection on demand. Events that find no server are stored on
 * the device and sent after a later start, unless the player has withdrawn his consent. The
 * fixture keeps the arrived requests across restarts, so counts add up over a whole test: a second
 * session shows as two "sessionstart" requests. Most tests wait for the first of these before
 * cutting the connection, to be sure that it isn't stored too.
 */
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "telemetry/AnalyticsEvent.h"
#include "telemetry/collector/VyreAnalytics.h"
#include "telemetry/collector/VyreReferral.h"
#include "tests/LocalServer.h"
#include "tests/TestGame.h"

#include <atomic>
#include <thread>

namespace
{
// A screen that the player leaves by closing the game.
class LeftScreen : public Component
{
    REFLECTED(LeftScreen);

protected:
    // Runs while the game is shutting down, so this event is raised at the last moment at which
    // one can still be stored.
    void OnDestroy() override { AnalyticsEvent::Instance().FTUEEvents("step_1", "Left_Screen", true, "", ""); }
};
}

REFLECT(LeftScreen)
{}

namespace
{
// The game against a collector that can be away.
class Collecting : public testing::Test
{
protected:
    // Writes the accepted terms before starting the session, as agreement counts only for the
    // version of the terms it was given to. A lower number stands for an outdated agreement.
    void Start(int acceptedTerms = AnalyticsEvent::CurrentTerms)
    {
        Preferences::Get().SetInt(AnalyticsEvent::IsAcceptedPreference, acceptedTerms);
        AnalyticsEvent::Instance().StartSession(true);
    }

    bool WaitFor(const std::function<bool()>& isDone) { return m_Game.WaitFor(isDone); }

    // Counts requests, not occurrences: one that contains the part twice counts once. An empty
    // part matches every request. The lock is needed because the server's handler adds to the same
    // list.
    int Count(const std::string& part)
    {
        const std::lock_guard lock(m_Mutex);
        return static_cast<int>(std::ranges::count_if(
            m_Arrived, [&part](const std::string& post) { return post.find(part) != std::string::npos; }));
    }

    // It finds no server.
    void KeepAnEvent()
    {
        Start();
        ASSERT_TRUE(WaitFor([&] { return Count("sessionstart") == 1; }));
        m_IsAway = true;
        AnalyticsEvent::Instance().OnStoreClick();
        // The failed sending takes a while, and only the stored count proves that the event was
        // kept and not just delayed.
        ASSERT_TRUE(WaitFor([] { return VyreAnalytics::Instance().GetStoredCount() == 1; }));
    }

    void ExpectNoneAtTheNextStart()
    {
        m_IsAway = false;
        m_Game.Restart();
        Start();
        // The new session proves that the server is reachable again and the player has agreed, so
        // an event left in the store would be sent now too.
        ASSERT_TRUE(WaitFor([&] { return Count("sessionstart") == 2; }));
        // Gives such an event a few more frames to arrive.
        m_Game.RunFrames(10);
        EXPECT_EQ(Count("store"), 0);
    }

    // The order of the members matters. The server's handler uses the mutex, the list and the
    // flag, and the game needs the server's address, so each is built before its user and
    // destroyed after it.
    std::mutex               m_Mutex;
    std::vector<std::string> m_Arrived;
    std::atomic<bool>        m_IsAway = false;
    LocalServer              m_Server{ [this](const std::string& request) -> std::optional<std::string> {
        // Returns before the request is noted, so what is sent during an outage never counts as
        // arrived.
        if (m_IsAway)
            return "";  // the connection breaks
        const std::lock_guard lock(m_Mutex);
        m_Arrived.push_back(request);
        // The answer to the question where the player is; its country, city and latitude reappear
        // in the parameters of the events.
        if (request.starts_with("GET /json"))
            return LocalServer::MakeAnswer(
                R"({"ip":"::1","country_name":"India","city":"Pune","org":"","latitude":18.5,"longitude":73.8})");
        return LocalServer::MakeAnswer(R"({"status":200})");
    } };
    TestGame m_Game{ { .start = TestGame::Start::Manager, .server = m_Server.GetAddress() } };
};
}

TEST_F(Collecting, EventsOfAnOutageArriveOnceAtTheNextStart)
{
    Start();
    ASSERT_TRUE(WaitFor([&] { return Count("sessionstart") == 1; }));
    // Remembered now, because the stored events must later arrive under this session and not under
    // the one that sends them.
    const std::string session = "session_id=" + AnalyticsEvent::Instance().GetSessionId();

    m_IsAway = true;
    // The "End" after the number keeps the search for Pack1 from also finding Pack10 to Pack19.
    for (int i = 0; i < 40; ++i)
        AnalyticsEvent::Instance().OnGatchOpen("Pack" + std::to_string(i) + "End");
    ASSERT_TRUE(WaitFor([] { return VyreAnalytics::Instance().GetStoredCount() == 40; }));
    GameObject::Create("Screen").Add<LeftScreen>();
    m_Game.Quit();

    m_IsAway = false;
    m_Game.Restart();
    // The restart alone sends nothing; the stored events wait for the session to start.
    EXPECT_EQ(Count("event_name=multiplayer"), 0);
    Start();
    ASSERT_TRUE(WaitFor([&] { return Count("event_name=multiplayer") >= 40 && Count("sessionstart") == 2; }));
    ASSERT_TRUE(WaitFor([] { return VyreAnalytics::Instance().GetStoredCount() == 0; }));
    for (int i = 0; i < 40; ++i)
        EXPECT_EQ(Count("=Pack" + std::to_string(i) + "End&"), 1) << i;
    // 40 packs, the app_kill and the Left_Screen make 42.
    EXPECT_GE(Count(session), 42) << "with the session in which they happened";
    EXPECT_EQ(Count("event_name=app_kill"), 1);
    EXPECT_EQ(Count("event_name=Left_Screen"), 1);
    // Each session start and each post to /events must carry the key, and nothing else may.
    EXPECT_EQ(Count("Authorization: key="), Count("sessionstart") + Count("/events"));
}

TEST_F(Collecting, NothingLeavesTheDeviceBeforeThePlayerHasAgreed)
{
    Start(AnalyticsEvent::CurrentTerms - 1);
    AnalyticsEvent::Instance().EventFailed("500", "no", "https://host/path?secret=1");
    // Both kinds of time have to pass: the game's own for its timers, and real time for the
    // threads that do the sending.
    m_Game.RunSeconds(10);
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    EXPECT_EQ(Count(""), 0);
}

TEST_F(Collecting, AFailedRequestIsReportedWithoutItsSecrets)
{
    Start();
    ASSERT_TRUE(WaitFor([&] { return Count("sessionstart") == 1; }));
    AnalyticsEvent::Instance().EventFailed("500", "away", "https://host/path?token=secret");
    ASSERT_TRUE(WaitFor([&] { return Count("event_name=Error_Code") == 1; }));
    // Taken from the server's answer about the place, not from the event itself.
    EXPECT_EQ(Count("param12=India&param13=Pune&param14=18.5&"), 1);
    EXPECT_EQ(Count("language=English"), 1);
    EXPECT_EQ(Count("secret="), 0);
    // The query is cut off the address before it is reported, so not even the parameter's name
    // arrives.
    EXPECT_EQ(Count("token"), 0);
}

TEST_F(Collecting, ThePlayerCanChangeHisMind)
{
    KeepAnEvent();

    // Refusing has to empty the store as well as stop new events, so neither the earlier visit to
    // the store nor the next one may arrive.
    AnalyticsEvent::Instance().StartSession(false);
    AnalyticsEvent::Instance().OnStoreClick();
    ExpectNoneAtTheNextStart();
}

TEST_F(Collecting, ThePlayerCanChangeHisMindAlsoWithoutAServer)
{
    KeepAnEvent();
    // The event now lies on the device from an earlier run and the server is still away, so
    // refusing must delete it without any connection.
    m_Game.Restart();
    AnalyticsEvent::Instance().StartSession(false);

    ExpectNoneAtTheNextStart();
}

TEST_F(Collecting, AnInstallReferrerIsReportedOnce)
{
    Preferences::Get().SetInt(AnalyticsEvent::IsAcceptedPreference, AnalyticsEvent::CurrentTerms);
    const std::filesystem::path file = m_Game.GetDataFolder() / "referrer";
    // The first text is reported as FirstOpen, its repetition not at all, and the different third
    // one as ReInstall, which makes two requests.
    for (const char* text : { "utm_source=news&utm_medium=a=b&UTM_TERM=x%20y", "utm_source=news&utm_medium=a=b&UTM_TERM=x%20y",
                              "https://shop/?utm_source=friend" })
    {
        ASSERT_TRUE(WriteFile(file, std::string_view(text)));
        VyreReferral::SendReferral(file);
    }
    ASSERT_TRUE(WaitFor([&] { return Count("/pixel") == 2; }));
    EXPECT_EQ(Count(R"("eventId":"FirstOpen")"), 1);
    // Names are matched regardless of case, as UTM_TERM shows, and values stay encoded. A value
    // with a second equals sign, a=b, is reported as empty.
    EXPECT_EQ(Count(R"("utmSource":"news","utmMedium":"","utmCampaign":"","utmTerm":"x%20y")"), 1);
    EXPECT_EQ(Count(R"("eventId":"ReInstall")"), 1);
}
