#pragma once

#include <chrono>
#include <functional>
#include <optional>
#include <string>
#include <thread>
#include <vector>

// A small HTTP server in the test's own process, reachable from this machine only.
class LocalServer
{
public:
    // Gets a whole request as text, and returns the whole answer, including the status line. The connection then closes, so an
    // answer shorter than its Content-Length looks like a broken connection. None: the server doesn't answer, but stays
    // connected.
    using Answer = std::function<std::optional<std::string>(const std::string& request)>;

    // With a pause after every 4 KB it reads like the end of a slow line.
    explicit LocalServer(Answer answer, std::chrono::milliseconds pause = {});
    ~LocalServer();

    std::string GetAddress() const;  // "http://127.0.0.1:40123"

    static std::string MakeAnswer(std::string_view body, std::string_view status = "200 OK");

private:
    void Accept();
    void Serve(int connection);

    Answer                    m_Answer;
    std::chrono::milliseconds m_Pause;
    int                       m_Socket = -1;
    int                       m_Port   = 0;
    std::vector<int>          m_Connections;
    std::vector<std::thread>  m_Servants;
    std::thread               m_Acceptor;
};
