#include "engine/net/WebSocket.h"

#include "engine/files/Crypto.h"
#include "engine/files/Encoding.h"
#include "engine/net/Transfer.h"
#include "engine/net/WebSocketFrames.h"

#include <atomic>
#include <chrono>
#include <curl/curl.h>
#include <deque>
#include <mutex>
#include <thread>

namespace
{
constexpr int         LongestQuietMs = 250;
constexpr std::size_t LongestHead = 16 * 1024, MostUnsentBytes = 8u << 20, MostUnreadBytes = 64u << 20;
constexpr std::size_t KeyBytes = 16;

double Now()
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// Thrown on the line's own thread, and closes the line.
struct LineProblem
{
    std::string text;
};

struct Address
{
    std::string host, path;

    explicit Address(const std::string& text)
    {
        const std::size_t first = text.find("://");
        const std::size_t begin = first == std::string::npos ? 0 : first + 3;
        const std::size_t slash = std::min(text.find('/', begin), text.size());
        host                    = text.substr(begin, slash - begin);
        path                    = slash == text.size() ? "/" : text.substr(slash);
    }
};
}

class WebSocket::Worker
{
public:
    explicit Worker(Options options)
        : m_Options(std::move(options))
        , m_Reader(m_Options.largestMessage)
        , m_Multi(curl_multi_init())
        , m_Thread([this] { Run(); })
    {}
    ~Worker()
    {
        m_IsEnding = true;
        curl_multi_wakeup(m_Multi);
        m_Thread.join();
        curl_multi_cleanup(m_Multi);
    }

    void Send(Bytes message)
    {
        {
            const std::lock_guard lock(m_Mutex);
            m_ToSend.push_back(std::move(message));
        }
        curl_multi_wakeup(m_Multi);
    }
    std::vector<Arrival> TakeArrivals()
    {
        const std::lock_guard lock(m_Mutex);
        m_UnreadBytes = 0;
        return std::exchange(m_Arrivals, {});
    }
    std::string GetProblem() const
    {
        const std::lock_guard lock(m_Mutex);
        return m_Problem;
    }
    // After both were stopped, the game may be back before this line's thread has noticed that the server is gone.
    State GetState() const { return m_State == State::Open && GetIsSilent() ? State::Closed : m_State.load(); }

private:
    void Run();
    void Connect();
    void Upgrade();
    void Exchange();
    void SendQueued();
    void Write(WebSocketFrames::Kind kind, BytesView payload);
    void Flush();
    bool Receive();
    void Take(WebSocketFrames::Frame frame);
    void WaitForSocket();
    bool GetIsSilent() const { return Now() - m_HeardAt > m_Options.silenceSeconds; }

    Options                 m_Options;
    WebSocketFrames::Reader m_Reader;
    CURLM*                  m_Multi;
    std::atomic<bool>       m_IsEnding = false;
    std::atomic<State>      m_State    = State::Connecting;
    std::atomic<double>     m_HeardAt  = 0;

    // Only used by the thread
    std::unique_ptr<CURL, FreeCurl> m_Transfer;
    curl_socket_t                   m_Socket = CURL_SOCKET_BAD;
    Bytes                           m_Out, m_In;
    double                          m_BeatAt = 0;

    mutable std::mutex   m_Mutex;  // protects the following members
    std::deque<Bytes>    m_ToSend;
    std::vector<Arrival> m_Arrivals;
    std::size_t          m_UnreadBytes = 0;
    std::string          m_Problem;

    std::thread m_Thread;  // the last member, because the thread uses the others from its start
};

void WebSocket::Worker::Run()
{
    try
    {
        Connect();
        Upgrade();
        m_State = State::Open;
        while (!m_IsEnding)
            Exchange();
        // The last messages, such as a farewell, are still sent if the socket accepts them immediately.
        SendQueued();
        Write(WebSocketFrames::Kind::Close, {});
        Flush();
    }
    catch (const LineProblem& problem)
    {
        const std::lock_guard lock(m_Mutex);
        m_Problem = problem.text;
    }
    m_State = State::Closed;
    if (m_Transfer)
        curl_multi_remove_handle(m_Multi, m_Transfer.get());
    m_Transfer.reset();
}

// The library only opens the connection, including certificates and proxies. The rest is done here.
void WebSocket::Worker::Connect()
{
    m_Transfer.reset(curl_easy_init());
    SetServer(m_Transfer.get(), m_Options.address, m_Options.pinnedKey);
    curl_easy_setopt(m_Transfer.get(), CURLOPT_CONNECT_ONLY, 1L);
    curl_easy_setopt(m_Transfer.get(), CURLOPT_HTTPPROXYTUNNEL, 1L);  // a proxy would take the upgrade for a request of its own
    curl_easy_setopt(m_Transfer.get(), CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(m_Options.connectSeconds * 1000));
    curl_multi_add_handle(m_Multi, m_Transfer.get());
    while (!m_IsEnding)
    {
        int running = 0, left = 0;
        curl_multi_perform(m_Multi, &running);
        if (const CURLMsg* message = curl_multi_info_read(m_Multi, &left))
        {
            if (message->data.result != CURLE_OK)
                throw LineProblem{ curl_easy_strerror(message->data.result) };
            curl_easy_getinfo(m_Transfer.get(), CURLINFO_ACTIVESOCKET, &m_Socket);
            m_HeardAt = m_BeatAt = Now();
            return;
        }
        curl_multi_poll(m_Multi, nullptr, 0, LongestQuietMs, nullptr);
    }
    throw LineProblem{ "hung up" };
}

void WebSocket::Worker::Upgrade()
{
    const Address     address(m_Options.address);
    const std::string key     = ToBase64(Crypto::RandomBytes(KeyBytes));
    const std::string request = WebSocketFrames::MakeUpgradeRequest(address.host, address.path, key);
    m_Out.assign(AsBytes(request).begin(), AsBytes(request).end());
    for (std::size_t end = std::string::npos; end == std::string::npos;)
    {
        Flush();
        const bool isMore = Receive();
        end               = AsText(m_In).find("\r\n\r\n");
        if (end != std::string::npos)
        {
            if (!WebSocketFrames::GetIsUpgraded(AsText(m_In).substr(0, end + 2), key))
                throw LineProblem{ "the server has no such line" };
            m_In.erase(m_In.begin(), m_In.begin() + static_cast<std::ptrdiff_t>(end + 4));
        }
        else if (m_In.size() > LongestHead || m_IsEnding || Now() - m_HeardAt > m_Options.connectSeconds)
            throw LineProblem{ "the server doesn't answer" };
        else if (!isMore)
            WaitForSocket();
    }
}

void WebSocket::Worker::Exchange()
{
    if (GetIsSilent())
        throw LineProblem{ "the server has fallen silent" };
    if (const double now = Now(); !m_Options.heartbeat.empty() && now - m_BeatAt >= m_Options.heartbeatSeconds)
    {
        m_BeatAt = now;
        Write(WebSocketFrames::Kind::Binary, m_Options.heartbeat);
    }
    SendQueued();
    Flush();

    const bool isMore = Receive();
    m_Reader.Add(m_In);
    m_In.clear();
    while (std::optional<WebSocketFrames::Frame> frame = m_Reader.Take())
        Take(std::move(*frame));
    if (m_Reader.GetIsBroken())
        throw LineProblem{ "the server sends nonsense" };
    if (!isMore)
        WaitForSocket();
}

void WebSocket::Worker::SendQueued()
{
    std::deque<Bytes> messages;
    {
        const std::lock_guard lock(m_Mutex);
        messages.swap(m_ToSend);
    }
    for (const Bytes& message : messages)
        Write(WebSocketFrames::Kind::Binary, message);
    if (m_Out.size() > MostUnsentBytes)
        throw LineProblem{ "the server doesn't keep up" };
}

void WebSocket::Worker::Write(WebSocketFrames::Kind kind, BytesView payload)
{
    std::array<std::byte, 4> mask{};
    std::ranges::copy(Crypto::RandomBytes(mask.size()), mask.begin());
    const Bytes frame = WebSocketFrames::Encode(kind, payload, mask);
    m_Out.insert(m_Out.end(), frame.begin(), frame.end());
}

void WebSocket::Worker::Flush()
{
    std::size_t done = 0;
    while (done < m_Out.size())
    {
        std::size_t    sent   = 0;
        const CURLcode result = curl_easy_send(m_Transfer.get(), m_Out.data() + done, m_Out.size() - done, &sent);
        if (result == CURLE_AGAIN)
            break;
        if (result != CURLE_OK)
            throw LineProblem{ "the connection is lost" };
        done += sent;
    }
    m_Out.erase(m_Out.begin(), m_Out.begin() + static_cast<std::ptrdiff_t>(done));
}

// False if there is no more data at the moment.
bool WebSocket::Worker::Receive()
{
    std::array<std::byte, 16 * 1024> buffer;
    std::size_t                      received = 0;
    const CURLcode                   result   = curl_easy_recv(m_Transfer.get(), buffer.data(), buffer.size(), &received);
    if (result == CURLE_AGAIN)
        return false;
    if (result != CURLE_OK || received == 0)
        throw LineProblem{ "the connection is lost" };
    m_HeardAt = Now();
    m_In.insert(m_In.end(), buffer.begin(), buffer.begin() + static_cast<std::ptrdiff_t>(received));
    return true;
}

void WebSocket::Worker::Take(WebSocketFrames::Frame frame)
{
    using enum WebSocketFrames::Kind;
    if (frame.kind == Ping)
        return Write(Pong, frame.payload);
    if (frame.kind == Close)
    {
        Write(Close, frame.payload);
        Flush();
        throw LineProblem{ "the server has hung up" };
    }
    if (frame.kind != Binary)
        return;
    const std::lock_guard lock(m_Mutex);
    if ((m_UnreadBytes += frame.payload.size()) > MostUnreadBytes)
        throw LineProblem{ "the game doesn't keep up" };
    m_Arrivals.push_back({ std::move(frame.payload), m_HeardAt });
}

void WebSocket::Worker::WaitForSocket()
{
    curl_waitfd socket{ .fd      = m_Socket,
                        .events  = static_cast<short>(m_Out.empty() ? CURL_WAIT_POLLIN : CURL_WAIT_POLLIN | CURL_WAIT_POLLOUT),
                        .revents = 0 };
    curl_multi_poll(m_Multi, &socket, 1, LongestQuietMs, nullptr);
}

WebSocket::WebSocket(Options options)
    : m_Worker(std::make_unique<Worker>(std::move(options)))
{}

WebSocket::~WebSocket() = default;

void WebSocket::Send(Bytes message)
{
    m_Worker->Send(std::move(message));
}

std::vector<MessageLine::Arrival> WebSocket::TakeArrivals()
{
    return m_Worker->TakeArrivals();
}

MessageLine::State WebSocket::GetState() const
{
    return m_Worker->GetState();
}

double WebSocket::GetSeconds() const
{
    return Now();
}

std::string WebSocket::GetProblem() const
{
    return m_Worker->GetProblem();
}
