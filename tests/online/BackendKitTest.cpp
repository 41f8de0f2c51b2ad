/*
 * Runs the kit's requests against a local server whose replies are looked up by path, and checks
 * what the kit hands back. Each test fills the table of replies and passes a request to Run, which
 * turns the game's frames until the answer comes. The fixture also counts the requests and keeps
 * the last one, so a test can tell whether anything was sent at all. The last two tests need no
 * server: they judge version numbers and reply times directly.
 */
#include "core/settings/ServerAddress.h"
#include "online/kit/EventRequest.h"
#include "online/kit/GameData.h"
#include "online/kit/MasterConfig.h"
#include "online/kit/NetworkVerifier.h"
#include "online/kit/SignIn.h"
#include "online/kit/VyreXManager.h"
#include "tests/LocalServer.h"
#include "tests/TestGame.h"

#include <atomic>
#include <thread>

using namespace VyreX;

namespace
{
// The kit against a server whose whole answer depends on the path.
class BackendKit : public testing::Test
{
protected:
    using Replies = std::map<std::string, std::string>;

    // Both texts are pasted in as they are: data has to be valid JSON itself, and extra stands
    // between quotes, so it can't hold any of its own.
    static std::string MakeReply(int code, const std::string& data = "{}", const std::string& extra = "")
    {
        return R"({"status":{"code":)" + std::to_string(code) + R"(,"extra_data":")" + extra + R"("},"data":)" + data + "}";
    }

    // The answer arrives while frames run, so they are turned, a millisecond apart, until there is
    // one or 3000 have passed. Without an answer the result is empty, and at(0) in a test then
    // throws and fails it.
    std::vector<Response> Run(const std::function<void(Callback)>& request)
    {
        std::vector<Response> answers;
        request([&](const Response& response) { answers.push_back(response); });
        for (int i = 0; i < 3000 && answers.empty(); ++i)
        {
            m_Game.RunFrames();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // A few more frames give a second answer the chance to show up. Without them the tests for
        // a size of 1 would prove little.
        m_Game.RunFrames(3);
        return answers;
    }

    // The server's function uses these members, so they are declared before it and outlive it. The
    // game comes last because it needs the server's address.
    Replies          m_Replies;
    std::atomic<int> m_Requests = 0;
    std::string      m_Last;
    LocalServer      m_Server{ [this](const std::string& request) -> std::optional<std::string> {
        ++m_Requests;
        m_Last = request;
        // Only the first line of the request is searched, so a header or a body can't match by
        // accident. If several keys fit, the first in alphabetical order wins.
        for (const auto& [path, reply] : m_Replies)
            if (request.substr(0, request.find('\r')).find(path) != std::string::npos)
                return LocalServer::MakeAnswer(reply);
        // This is no JSON, so any path that a test hasn't listed counts as a failed request.
        return LocalServer::MakeAnswer("<html>a hotel's sign-in page</html>");
    } };
    TestGame m_Game{ { .start = TestGame::Start::Engine, .server = m_Server.GetAddress() } };
};
}

TEST_F(BackendKit, WhatFailsIsSentFourTimesAndAnsweredOnceAsAnError)
{
    // The table is empty here, so each try gets the page in HTML. The first try and three more
    // make 4, and the caller hears of none but the last.
    const auto answers = Run([](Callback onAnswer) { RequestMasterConfig(std::move(onAnswer)); });
    ASSERT_EQ(answers.size(), 1U);
    EXPECT_TRUE(answers[0].HasError);
    EXPECT_EQ(answers[0].status.code, ResponseCode::NO_REPLY);
    EXPECT_EQ(m_Requests, 4);
}

TEST_F(BackendKit, ASignInEndsAlsoWhenTheServerContradictsItself)
{
    // Registering says that the user exists, logging in that he doesn't. A kit that went from one
    // to the other for as long as they disagree would never answer, and Run would come back empty.
    m_Replies["profile/register"] = MakeReply(ResponseCode::ERR_USER_EXISTS, "{}", "user");
    m_Replies["profile/login"]    = MakeReply(ResponseCode::ERR_NO_PROFILE);
    const auto failed             = Run([](Callback onAnswer) { AuthenticateDevice(std::move(onAnswer)); });
    ASSERT_EQ(failed.size(), 1U);
    EXPECT_EQ(failed[0].status.code, ResponseCode::ERR_NO_PROFILE);

    // Registering is still refused, so the token can only come from the login.
    m_Replies["profile/login"] = MakeReply(200, R"({"token":"key","current_time":"2026-01-02T03:04:05Z"})");
    const auto signedIn        = Run([](Callback onAnswer) { AuthenticateDevice(std::move(onAnswer)); });
    EXPECT_TRUE(signedIn.at(0).GetIsSuccess());
    EXPECT_TRUE(VyreXManager::Instance().user.IsAutherized());
    // The login was the last request, and it has to carry the device's secret in a header.
    EXPECT_NE(m_Last.find("Device: " + UserData::GetDeviceSecret()), std::string::npos);
}

TEST_F(BackendKit, EventsThatAreNotInOrderAreNeverSent)
{
    // A refused event still calls back, so Run gets its answer although nothing goes over the
    // line.
    const auto getProblem = [&](const EventRequest& request) {
        return Run([&](Callback onAnswer) { request.Execute(std::move(onAnswer)); }).at(0).Error;
    };
    EXPECT_EQ(getProblem({ .eventKey = "Nonsense" }), "No events defined. Please check eventkey value.");
    EXPECT_EQ(getProblem({ .eventKey = "GetUserState" }), "Not valid attributes");
    EXPECT_EQ(getProblem({ .eventKey = "GetProfile" }), "Not Autherized User");
    EXPECT_EQ(m_Requests, 0);

    // With an id and a key the user counts as signed in. GetProfile, refused above for want of
    // that, now gets as far as the check of its headers.
    UserData::SetUserId("user");
    VyreXManager::Instance().user.authKey     = "key";
    // The question mark belongs to the key: it fits only if the attribute has ended the path and
    // the parameters follow it.
    m_Replies["/v2/play/ardentia/state/abc?"] = MakeReply(200);
    EXPECT_EQ(getProblem({ .eventKey = "GetUserState", .eventsAttributes = { "abc" }, .queryParams = { { "k", "True" } } }),
              "");
    // A caller who could set this header would replace the player's own key, so the event is
    // refused and the answer names the header.
    EXPECT_EQ(getProblem({ .eventKey = "GetProfile", .customHeaders = { { "authorization", "another" } } }),
              "The kit itself sets the header authorization");
}

TEST_F(BackendKit, ADataFileComesFromTheDeviceOnceItIsThere)
{
    // The three steps build on each other: the config names the file of versions, that one lists
    // the data files, and only then can a data file be asked for by name.
    m_Replies["common/get/config"] =
        MakeReply(200, R"({"server_environment":{"build_space_modifier":{"VersionFileNameWithExtention":"Versions.json"}}})");
    m_Replies["Versions.json"] = R"({"status":{"code":200},"files":[{"fileNameWithExtention":"Bats.json","version":2},
                                    {"fileNameWithExtention":"../../Evil","version":2}]})";
    m_Replies["Bats.json"]     = R"({"status":{"code":200},"bats":3})";
    m_Replies["Evil"]          = R"({"status":{"code":200}})";
    ASSERT_TRUE(Run([](Callback onAnswer) { RequestMasterConfig(std::move(onAnswer)); }).at(0).GetIsSuccess());
    ASSERT_TRUE(Run([](Callback onAnswer) { RequestVersionFile("", std::move(onAnswer)); }).at(0).GetIsSuccess());
    const auto fetch = [&](const char* name) {
        return Run([&](Callback onAnswer) { RequestFile(name, std::move(onAnswer)); }).at(0).JsonData;
    };
    EXPECT_EQ(fetch("Bats.json"), m_Replies["Bats.json"]);
    // The second fetch has to give the same text while the count stays where it is, which shows
    // that it was read from the device.
    const int requests = m_Requests;
    EXPECT_EQ(fetch("Bats.json"), m_Replies["Bats.json"]);
    EXPECT_EQ(m_Requests, requests);
    // The server does offer this file, but its name climbs out of the folder. What the fetch
    // returns doesn't matter, only that nothing can be read under that name afterwards.
    fetch("../../Evil");
    EXPECT_EQ(ReadLocalFile("../../Evil").Error, "No File Found in Local");
}

TEST(BackendConfig, OnlyOldVersionsMustUpdate)
{
    struct Case
    {
        const char *latest, *lastForced;
        bool        isForced, isExempt;
        const char* outcome;
    };
    // The game is at 1.2.0 in each case. A newer version may be skipped if the last forced one is
    // 1.1.0, but not if it is 1.2.5, which the game hasn't reached. Versions are compared part by
    // part as numbers: 1.10 is newer than 1.2.0, though as text it would come first. What can't be
    // read as a version asks for no update.
    const Case cases[] = {
        { "1.3.0", "1.1.0", false, false, "may" },    { "1.3.0", "1.2.5", false, false, "must" },
        { "1.3.0", "1.1.0", true, false, "must" },    { "1.3.0", "1.2.5", true, true, "may" },
        { "1.2.0", "1.1.0", true, false, "needn't" }, { "rubbish", "", true, false, "needn't" },
        { "1.10", "1.1.0", false, false, "may" },
    };
    for (const Case& c : cases)
    {
        PlatformConfig config;
        config.fu_config = { .current_version = c.latest, .last_fu_version = c.lastForced, .is_force_update = c.isForced };
        // The same id is given to JudgeConfig below. Being on the list turns "must" into "may",
        // but doesn't hide the update.
        if (c.isExempt)
            config.fu_config.device_ids = { "device" };
        const MasterConfigDigest digest = JudgeConfig(config, "1.2.0", "device");
        EXPECT_STREQ(!digest.isForceUpdateEnabled ? "needn't"
                     : digest.isSkippable         ? "may"
                                                  : "must",
                     c.outcome)
            << c.latest << " " << c.lastForced;
    }
}

TEST(BackendConfig, AReplyIsGradedByItsPartOfTheCap)
{
    // What counts is the time divided by the cap: 0.14 of 0.5 is 28%, 0.29 is 58%, 0.44 is 88% and
    // 0.46 is 92%. The last is graded as no connection although the reply came before the cap.
    EXPECT_EQ(InternetCheckManager::GradeSpeed(0.14f, 0.5f), eInternetSpeed::HIGH);
    EXPECT_EQ(InternetCheckManager::GradeSpeed(0.29f, 0.5f), eInternetSpeed::MEDIUM);
    EXPECT_EQ(InternetCheckManager::GradeSpeed(0.44f, 0.5f), eInternetSpeed::LOW);
    EXPECT_EQ(InternetCheckManager::GradeSpeed(0.46f, 0.5f), eInternetSpeed::NONE);
}
