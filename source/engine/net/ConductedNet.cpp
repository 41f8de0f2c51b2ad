/*
 * Stands in for the network in a game that a test conducts over a socket. Requests, messages and
 * changes of lines collect in m_Out. WaitForFrame sends them, then reads a packet with the length
 * of the next frame and the items that arrive in it, which Take hands to the waiting callbacks and
 * lines. Requests and lines draw their numbers from the same counter, by which answers find their
 * way back.
 */
#include "engine/net/ConductedNet.h"

#include "engine/app/Application.h"
#include "engine/net/Http.h"

#include <fmt/format.h>
#include <stdexcept>

using Kind = ConductedPacket::Kind;

namespace
{
constexpr int FirstProblem = 400;

std::string GetPath(const std::string& address)
{
    const std::size_t host = address.find("://");
    const std::size_t path = address.find('/', host == std::string::npos ? 0 : host + 3);
    return path == std::string::npos ? "/" : address.substr(path);
}

std::string GetToken(const HttpRequest& request)
{
    constexpr std::string_view Scheme = "Bearer ";
    for (const auto& [name, value] : request.headers)
        if (name == "Authorization" && value.starts_with(Scheme))
            return value.substr(Scheme.size());
    return "";
}

// Expects the status, a line break and the body: "404\nabc" gives status 404, an error and the
// body "abc". Empty bytes mean that there was no answer at all. Throws if the status isn't a
// number.
HttpAnswer ReadAnswer(const Bytes& bytes)
{
    const std::string_view text = AsText(bytes);
    if (text.empty())
        return { .outcome = HttpOutcome::Network, .error = "nobody answers" };
    const std::size_t      end  = text.find('\n');
    const std::string_view body = text.substr(end + 1);
    HttpAnswer             answer{ .status = std::stoi(std::string(text.substr(0, end))) };
    answer.body.assign(AsBytes(body).begin(), AsBytes(body).end());
    if (answer.status >= FirstProblem)
    {
        answer.outcome = HttpOutcome::Status;
        answer.error   = fmt::format("the server answered with status {}", answer.status);
    }
    return answer;
}
}

// Shared by the net, which fills it, and the OwnedLine that the game holds. The net must outlive
// its lines, because they add to its packet even when destroyed.
struct ConductedNet::Line
{
    ConductedNet&                     net;
    std::uint32_t                     id;
    MessageLine::State                state = MessageLine::State::Connecting;
    std::vector<MessageLine::Arrival> arrivals;
};

struct ConductedNet::OwnedLine : MessageLine
{
    explicit OwnedLine(std::shared_ptr<Line> shared)
        : line(std::move(shared))
    {}
    ~OwnedLine() override { line->net.Add(Kind::CloseLine, line->id, {}); }

    void                 Send(Bytes message) override { line->net.Add(Kind::Message, line->id, std::move(message)); }
    // Empties the list, so each arrival is handed out once.
    std::vector<Arrival> TakeArrivals() override { return std::exchange(line->arrivals, {}); }
    State                GetState() const override { return line->state; }
    double               GetSeconds() const override { return line->net.m_Seconds; }

    std::shared_ptr<Line> line;
};

ConductedNet::ConductedNet(int socket)
    : m_Socket(socket)
{}

// The end of the game sends this too
ConductedNet::~ConductedNet()
{
    (void)m_Out.Write(m_Socket);
}

double ConductedNet::WaitForFrame()
{
    // m_Out is emptied before the frame, so whatever the callbacks below add goes out with the
    // next packet.
    const bool                     isHeard = std::exchange(m_Out, {}).Write(m_Socket);
    std::optional<ConductedPacket> packet  = isHeard ? ConductedPacket::Read(m_Socket) : std::nullopt;
    if (!packet)
        throw std::runtime_error("The test that conducts this game has ended");
    // Before the items, so that messages are stamped with the time of the frame in which they
    // arrive.
    m_Seconds += packet->frameSeconds;
    for (ConductedPacket::Item& item : packet->items)
        Take(std::move(item));
    return packet->frameSeconds;
}

void ConductedNet::Take(ConductedPacket::Item item)
{
    if (item.kind == Kind::Answer)
    {
        // Taken out of the map before the call, so the callback can send another request, and a
        // second answer with the same number is ignored.
        if (auto request = m_Requests.extract(item.id))
            request.mapped()(ReadAnswer(item.bytes));
        return;
    }
    // Here the id is no number of a line but a switch: 0 continues the game, anything else pauses
    // it.
    if (item.kind == Kind::Minimise)
        return Application::Get().SetIsPaused(item.id != 0);
    // Empty if the game has dropped the line or the number is unknown; what still arrives for it
    // is ignored.
    const std::shared_ptr<Line> line = m_Lines[item.id].lock();
    if (!line)
        return;
    if (item.kind == Kind::Message)
        line->arrivals.push_back({ std::move(item.bytes), m_Seconds });
    else
        line->state = item.kind == Kind::OpenLine ? MessageLine::State::Open : MessageLine::State::Closed;
}

void ConductedNet::Add(Kind kind, std::uint32_t id, Bytes bytes)
{
    m_Out.items.push_back({ kind, id, std::move(bytes) });
}

void ConductedNet::Send(const HttpRequest& request, std::function<void(HttpAnswer)> onAnswer)
{
    // Three lines, then the raw body: "POST\n/scores\ntoken\n". Without a token the third line is
    // empty but still there, so the body begins at the same place.
    const std::string head = fmt::format("{}\n{}\n{}\n", request.method == HttpMethod::Get ? "GET" : "POST",
                                         GetPath(request.address), GetToken(request));
    Bytes             bytes(AsBytes(head).begin(), AsBytes(head).end());
    bytes.insert(bytes.end(), request.body.begin(), request.body.end());
    // Stored until the answer arrives, so the callback runs in a later WaitForFrame and not during
    // Send.
    m_Requests[++m_LastId] = std::move(onAnswer);
    Add(Kind::Request, m_LastId, std::move(bytes));
}

std::unique_ptr<MessageLine> ConductedNet::OpenLine(const std::string& path)
{
    const auto line   = std::make_shared<Line>(*this, ++m_LastId);
    // The map doesn't keep the line alive; when the game destroys its OwnedLine, the line is gone.
    // It stays Connecting until an OpenLine item with its number comes back.
    m_Lines[line->id] = line;
    Add(Kind::OpenLine, line->id, Bytes(AsBytes(path).begin(), AsBytes(path).end()));
    return std::make_unique<OwnedLine>(line);
}
