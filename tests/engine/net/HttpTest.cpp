/*
 * Sends real requests to a small server on this machine and checks the answers that Http hands
 * back. The path of a request picks the server's behaviour in Answer, from a plain echo to a line
 * that stays silent. Send and SendAsIs start a request whose callback stores its answer in
 * m_Answers, and WaitForAnswers calls GiveAnswers until enough of them have come. Fetch joins
 * these steps for a single request.
 */
#include "engine/net/Http.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "tests/LocalServer.h"

#include <gtest/gtest.h>

namespace
{
// Without a '\r', find gives npos and the whole text is returned.
std::string FirstLine(const std::string& text)
{
    return text.substr(0, text.find('\r'));
}

// What the server of these tests does depends on the path alone.
std::optional<std::string> Answer(const std::string& request)
{
    // Headers and bodies are left out, so that their text can't pick a case by accident.
    const std::string line = FirstLine(request);
    if (line.find("/missing") != std::string::npos)
        return LocalServer::MakeAnswer("no such page", "404 Not Found");
    if (line.find("/stall") != std::string::npos)
        return std::nullopt;
    // The header promises 1000 bytes, but only 9 follow.
    if (line.find("/broken") != std::string::npos)
        return "HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\nonly this";
    if (line.find("/headers") != std::string::npos)
    {
        std::string flood = "HTTP/1.1 200 OK\r\n";
        while (flood.size() < 250'000)
            flood += "More: and more\r\n";
        return flood + "\r\n";
    }
    // Without a Content-Length the client can't know beforehand how much will come, so a limit has
    // to work while it reads.
    if (line.find("/endless") != std::string::npos)
        return "HTTP/1.1 200 OK\r\n\r\n" + std::string(2'000'000, 'x');
    if (line.find("/moved") != std::string::npos)
        return "HTTP/1.1 302 Found\r\nLocation: /here\r\nContent-Length: 0\r\nConnection: close\r\n\r\n";
    // A redirect from the net must not lead to a file of this machine.
    if (line.find("/to-a-file") != std::string::npos)
        return "HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\nConnection: close\r\n\r\n";
    // All other paths get their own request back as the body, which lets a test read what was
    // really sent.
    return LocalServer::MakeAnswer(request);
}

class HttpTest : public testing::Test
{
protected:
    HttpId Send(HttpRequest request)
    {
        // Tests give only a path, and the server's address is put before it.
        request.address = m_Server.GetAddress() + request.address;
        return SendAsIs(std::move(request));
    }
    HttpId SendAsIs(HttpRequest request)
    {
        return m_Http.Send(std::move(request), [this](HttpAnswer answer) { m_Answers.push_back(std::move(answer)); });
    }

    void WaitForAnswers(std::size_t count)
    {
        // Gives up after 10,000 rounds of at least 1 ms, so that a lost answer fails the test and
        // doesn't hang it.
        for (int i = 0; m_Answers.size() < count && i < 10'000; ++i)
        {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            m_Http.GiveAnswers();
        }
        // A failed ASSERT leaves only this method, not its caller. That's why Fetch still looks
        // whether there is an answer.
        ASSERT_EQ(m_Answers.size(), count);
    }

    HttpAnswer Fetch(HttpRequest request)
    {
        // Older answers would be counted by WaitForAnswers and returned by front().
        m_Answers.clear();
        Send(std::move(request));
        WaitForAnswers(1);
        return m_Answers.empty() ? HttpAnswer() : m_Answers.front();
    }

    // Members are destroyed in reverse order, so the server outlives m_Http.
    LocalServer             m_Server{ Answer };
    Http                    m_Http;
    std::vector<HttpAnswer> m_Answers;
};
}

TEST_F(HttpTest, TellsFailuresApart)
{
    struct Case
    {
        const char*      path;
        HttpOutcome      outcome;
        int              status;
        std::string_view body;
    };
    // Status and body keep what came before the failure: "/broken" still tells 200 and its 9
    // bytes, while a server that says nothing leaves 0 and no text.
    const Case cases[] = {
        { "/missing", HttpOutcome::Status, 404, "no such page" },
        { "/stall", HttpOutcome::TimeOut, 0, "" },
        { "/broken", HttpOutcome::Network, 200, "only this" },
        { "/to-a-file", HttpOutcome::Network, 302, "" },
        { "/headers", HttpOutcome::Network, 200, "" },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.path);
        const HttpAnswer answer = Fetch({ .address = c.path, .stallSeconds = 0.2f });
        EXPECT_EQ(answer.outcome, c.outcome);
        EXPECT_EQ(answer.status, c.status);
        EXPECT_EQ(AsText(answer.body), c.body);
        EXPECT_NE(answer.error, "");
    }
    // The limit here is on the whole time, where the table above used the one on silence.
    EXPECT_EQ(Fetch({ .address = "/stall", .totalSeconds = 0.2f }).outcome, HttpOutcome::TimeOut);
    // "/large" is no special path. The echo of the request is simply longer than 5 bytes.
    EXPECT_EQ(Fetch({ .address = "/large", .largestAnswer = 5 }).outcome, HttpOutcome::Network);
    EXPECT_TRUE(Fetch({ .address = "/endless" }).body.empty());
    // Sent as it is, the line break would end the value and make "Role: admin" a header of its
    // own.
    EXPECT_EQ(Fetch({ .address = "/", .headers = { { "Name", "Asha\r\nRole: admin" } } }).outcome, HttpOutcome::Network);
    // The last Fetch left its answer in the list, and the wait for two would count it.
    m_Answers.clear();
    SendAsIs({ .address = "http://127.0.0.1:1/nobody-listens" });
    SendAsIs({ .address = "no address" });
    WaitForAnswers(2);
    EXPECT_EQ(m_Answers[0].outcome, HttpOutcome::Network);
    EXPECT_EQ(m_Answers[1].outcome, HttpOutcome::Network);
}

TEST_F(HttpTest, SendsBodiesAndHeadersInOrder)
{
    // "/moved" redirects to "/here", so the echo shows that the method and the body survive a 302.
    // B stands before A to show that headers aren't sorted.
    HttpRequest put{ .address = "/moved", .method = HttpMethod::Put, .headers = { { "B", "1" }, { "A", "2" } } };
    put.body.resize(100'000, std::byte('x'));
    const HttpAnswer raw  = Fetch(put);
    const auto       text = std::string(AsText(raw.body));
    EXPECT_EQ(raw.error, "");
    EXPECT_EQ(FirstLine(text), "PUT /here HTTP/1.1");
    EXPECT_NE(text.find("B: 1\r\nA: 2\r\n"), std::string::npos);
    EXPECT_TRUE(text.ends_with(std::string(100'000, 'x')));

    const HttpAnswer form = Fetch(MakeFormPost("/form", { { "name", "V\xC3\xA4ll & Co" }, { "empty", "" } }));
    // The two UTF-8 bytes of the umlaut are escaped one by one, a space becomes %20 and not a
    // plus, and an empty value keeps its name.
    EXPECT_TRUE(AsText(form.body).ends_with("\r\n\r\nname=V%C3%A4ll%20%26%20Co&empty="));
}

TEST_F(HttpTest, AnUploadOverASlowLineDoesntLookStalled)
{
    const LocalServer slow([](const std::string&) { return LocalServer::MakeAnswer("kept"); }, std::chrono::milliseconds(4));
    // The answer comes only after the upload, so bytes that go out must count as life on the line
    // too, or 0.5 s of hearing nothing would end it.
    HttpRequest       upload{ .address = slow.GetAddress(), .method = HttpMethod::Post, .stallSeconds = 0.5f };
    upload.body.resize(1'000'000, std::byte('x'));
    SendAsIs(upload);
    WaitForAnswers(1);
    EXPECT_EQ(AsText(m_Answers.at(0).body), "kept") << m_Answers.at(0).error;
}

TEST_F(HttpTest, EveryRequestGetsOneAnswerAlsoWhenAborted)
{
    constexpr std::size_t Count = 40;
    std::vector<HttpId>   requests;
    // Even places get an answer from the server, odd ones wait on a silent line until they are
    // aborted.
    for (std::size_t i = 0; i < Count; ++i)
        requests.push_back(Send({ .address = i % 2 ? "/stall" : "/fine" }));
    for (std::size_t i = 1; i < Count; i += 2)
        m_Http.Abort(requests[i]);
    // Abort calls no callback by itself. The aborted answers come with GiveAnswers, like all
    // others.
    EXPECT_TRUE(m_Answers.empty());

    WaitForAnswers(Count);
    // Leaves time for a second answer to the same request, which would make the count too large.
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    m_Http.GiveAnswers();
    EXPECT_EQ(m_Answers.size(), Count);
    EXPECT_EQ(std::count_if(m_Answers.begin(), m_Answers.end(),
                            [](const HttpAnswer& answer) { return answer.outcome == HttpOutcome::Aborted; }),
              std::ptrdiff_t(Count / 2));
    EXPECT_EQ(m_Http.GetProgress(requests[0]), 1);
}

TEST_F(HttpTest, ReadsFilesOfThisMachine)
{
    const TemporaryFolder folder;
    ASSERT_TRUE(WriteFile(folder / "shipped.txt", "shipped"));
    SendAsIs({ .address = "file://" + (folder / "shipped.txt").string() });
    SendAsIs({ .address = "file://" + (folder / "missing.txt").string() });
    WaitForAnswers(2);
    // Counted and not read by place, since the two answers may come in either order.
    EXPECT_EQ(std::count_if(m_Answers.begin(), m_Answers.end(),
                            [](const HttpAnswer& answer) { return AsText(answer.body) == "shipped" && answer.error.empty(); }),
              1);
}
