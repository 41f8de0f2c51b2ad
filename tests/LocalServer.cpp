/*
 * Listens on the loopback address and gives each connection a thread, which reads one request,
 * passes it to m_Answer and sends the result. So m_Answer can run on several threads at once. The
 * lists of connections and threads need no lock: the acceptor alone fills them, and the destructor
 * reads them after joining it.
 */
#include "tests/LocalServer.h"

#include <cstdlib>
#include <fmt/format.h>
#include <netinet/in.h>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

namespace
{
// The body's length is what the request says of it.
bool GetIsWhole(const std::string& request)
{
    const std::size_t end = request.find("\r\n\r\n");
    if (end == std::string::npos)
        return false;
    const std::size_t length = request.find("Content-Length: ");
    // Without the header, `length` is npos, the largest value, so the request counts as having no
    // body. The 4 skips the blank line, the 16 the header's name. With `end` at 100 and a length
    // of 20, the request is whole from 124 bytes on.
    return length > end || request.size() >= end + 4 + std::strtoul(request.c_str() + length + 16, nullptr, 10);
}
}

LocalServer::LocalServer(Answer answer, std::chrono::milliseconds pause)
    : m_Answer(std::move(answer))
    , m_Pause(pause)
    , m_Socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0))
{
    // Clients that follow the environment's proxy settings, such as libcurl, then connect here
    // directly.
    setenv("no_proxy", "127.0.0.1", 1);

    sockaddr_in address     = {};
    address.sin_family      = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t length        = sizeof(address);
    // The port is still 0, so the system picks a free one, which getsockname reads back.
    if (bind(m_Socket, reinterpret_cast<sockaddr*>(&address), length) != 0 || listen(m_Socket, 64) != 0 ||
        getsockname(m_Socket, reinterpret_cast<sockaddr*>(&address), &length) != 0)
        throw std::runtime_error("the test's server can't listen");
    m_Port     = ntohs(address.sin_port);
    m_Acceptor = std::thread([this] { Accept(); });
}

LocalServer::~LocalServer()
{
    // Wakes the acceptor from accept4, which then fails and ends its loop. Closing waits for the
    // join, so that the number can't be reused meanwhile.
    shutdown(m_Socket, SHUT_RDWR);
    m_Acceptor.join();
    close(m_Socket);
    // Ends any recv that still waits, or the joins below could block forever.
    for (const int connection : m_Connections)
        shutdown(connection, SHUT_RDWR);
    for (std::thread& servant : m_Servants)
        servant.join();
    for (const int connection : m_Connections)
        close(connection);
}

std::string LocalServer::GetAddress() const
{
    return fmt::format("http://127.0.0.1:{}", m_Port);
}

std::string LocalServer::MakeAnswer(std::string_view body, std::string_view status)
{
    return fmt::format("HTTP/1.1 {}\r\nContent-Length: {}\r\nConnection: close\r\n\r\n{}", status, body.size(), body);
}

void LocalServer::Accept()
{
    for (int connection; (connection = accept4(m_Socket, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;)
    {
        m_Connections.push_back(connection);
        m_Servants.emplace_back([this, connection] { Serve(connection); });
    }
}

void LocalServer::Serve(int connection)
{
    std::string request;
    char        buffer[4096];
    while (!GetIsWhole(request))
    {
        const ssize_t count = recv(connection, buffer, sizeof(buffer), 0);
        if (count <= 0)
            return;
        request.append(buffer, static_cast<std::size_t>(count));
        std::this_thread::sleep_for(m_Pause);
    }

    const std::optional<std::string> answer = m_Answer(request);
    // The connection isn't shut down here, so the client keeps waiting until the destructor runs.
    if (!answer)
        return;
    for (std::size_t sent = 0; sent < answer->size();)
    {
        // May send only a part, hence the loop. MSG_NOSIGNAL turns a closed connection into an
        // error instead of a signal that would end the tests.
        const ssize_t count = send(connection, answer->data() + sent, answer->size() - sent, MSG_NOSIGNAL);
        if (count <= 0)
            return;
        sent += static_cast<std::size_t>(count);
    }
    shutdown(connection, SHUT_WR);
}
