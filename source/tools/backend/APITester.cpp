/*
 * Tries out requests to the game's server and writes the answers to the report panel. Most methods
 * send one request and hand its answer to the callback made by Report. GetProfile and
 * GetVersionFile go further and send more requests from their answers, while GetMatserConfig and
 * GetLiveEvents write out the values they get.
 */
#include "tools/backend/APITester.h"

#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/InputField.h"
#include "online/kit/EventRequest.h"
#include "online/kit/GameData.h"
#include "online/kit/SignIn.h"
#include "online/leagues/Leagues.h"
#include "tools/menu/ReportPanel.h"

#include <fmt/format.h>

REFLECT(APITester)
{
    FIELD(m_FbAccessToken);
    FIELD(m_DummyUserId);
    METHOD(GetMatserConfig);
    METHOD(QueryParamTest);
    METHOD(ArgTest);
    METHOD(FBConnect);
    METHOD(Authenticate);
    METHOD(GetProfile);
    METHOD(SetScore);
    METHOD(DistributeReward);
    METHOD(GetServerTime);
    METHOD(GetVersionFile);
    METHOD(GetLiveEvents);
}

using VyreX::EventRequest, VyreX::Response;

namespace
{
const char* ToWord(bool isTrue)
{
    return isTrue ? "True" : "False";
}

// The callback owns the request's name, because it runs after the caller's text may be gone. For
// one answer it writes three lines, the first of them such as "Score: HasError : False".
VyreX::Callback Report(std::string request)
{
    return [request = std::move(request)](const Response& response) {
        ReportPanel::Write(fmt::format("{}: HasError : {}", request, ToWord(response.HasError)));
        ReportPanel::Write("Error : " + response.Error);
        ReportPanel::Write("JsonData : " + response.JsonData);
    };
}
}

void APITester::GetMatserConfig()
{
    VyreX::RequestMasterConfig([](const Response& response) {
        // After a failure the configuration isn't read. The callback from Report is made and
        // called at once, so the error is shown in the usual form.
        if (!response.GetIsSuccess())
            return Report("Master configuration")(response);
        // The values are taken from GameData, not from the response, so RequestMasterConfig has to
        // fill them in before it calls back.
        const VyreX::MasterConfigDigest& config = VyreX::GameData::Instance().baseMasterConfigData;
        ReportPanel::Write(fmt::format("isForceUpdateEnabled : {}", ToWord(config.isForceUpdateEnabled)));
        ReportPanel::Write(fmt::format("isSkippable : {}", ToWord(config.isSkippable)));
        ReportPanel::Write("forceUpdateText : " + config.forceUpdateText);
        ReportPanel::Write("skipUpdateText : " + config.skipUpdateText);
        ReportPanel::Write(fmt::format("isMaintenanceEnabled : {}", ToWord(config.isMaintenanceEnabled)));
        ReportPanel::Write("maintenanceText : " + config.maintenanceText);
    });
}

void APITester::QueryParamTest()
{
    // Parameter values are passed as text, including "True" and "123".
    EventRequest{ .eventKey = "GetSpin", .queryParams = { { "k1", "va" }, { "k2", "True" }, { "k3", "123" } } }.Execute(
        Report("Query parameters"));
}

void APITester::ArgTest()
{
    EventRequest{ .eventKey = "ArgTest", .eventsAttributes = { "fa" } }.Execute(Report("Path attributes"));
}

void APITester::FBConnect()
{
    // The token is read from the input field at the moment of the call, so m_FbAccessToken must
    // refer to a field by then.
    VyreX::ConnectSocialAccount(m_FbAccessToken.Get()->GetText(), true, Report("Account link"));
}

void APITester::Authenticate()
{
    VyreX::AuthenticateDevice(Report("Sign-in"), m_DummyUserId);
}

void APITester::GetProfile()
{
    // This callback uses the page itself to call SetScore, so it is tied to the page's life by
    // WhileAlive. The callbacks from Report hold just a name and don't need that.
    EventRequest{ .eventKey = "GetProfile", .queryParams = { { "key", "12" }, { "key2", "12" } } }.Execute(
        WhileAlive(*this, [this](const Response& response) {
            Report("Profile")(response);
            // A profile that arrives without an error also sends a score, so this test changes
            // data on the server.
            if (!response.HasError)
                SetScore();
        }));
}

void APITester::SetScore()
{
    // A raw string, so the quotes of the JSON need no escapes.
    EventRequest{ .eventKey = "SetScore", .eventBody = R"({"XP":1})" }.Execute(Report("Score"));
}

void APITester::DistributeReward()
{
    EventRequest{ .eventKey = "DistributeReward", .eventBody = R"({"rewards":["5bd856e37c4be56865af5b4c"]})" }.Execute(
        Report("Reward"));
}

void APITester::GetServerTime()
{
    VyreX::SynchroniseServerTime(Report("Server time"));
}

void APITester::GetVersionFile()
{
    // The list of files is read inside the callback, because the answer has to arrive first. Each
    // file is then requested and reported under its own name: three files give 1 + 3 = 4 reports,
    // or 12 lines.
    VyreX::RequestVersionFile({}, [](const Response& response) {
        Report("Version file")(response);
        for (const VyreX::GameData::File& file : VyreX::GameData::Instance().versionFile)
            VyreX::RequestFile(file.fileNameWithExtention, Report(file.fileNameWithExtention));
    });
}

void APITester::GetLiveEvents()
{
    Leagues::Instance().GetAllLiveEventData([](const std::vector<LiveEventData>& events) {
        // The number is written before the events, so an empty list still shows "Live events: 0".
        ReportPanel::Write(fmt::format("Live events: {}", events.size()));
        for (const LiveEventData& event : events)
            ReportPanel::Write(fmt::format("{} {}", event.eventID, event.eventStatus));
    });
}
