#pragma once

#include "engine/net/ConductedPacket.h"
#include "engine/net/MessageLine.h"

#include <functional>
#include <map>
#include <memory>
#include <string>

struct HttpAnswer;
struct HttpRequest;

// In place of the network, where a test conducts several games at once: it holds the only clock, lets each game run a frame at a
// time, and carries what they send. So lines can be slow or cut at a given moment, and matches run faster than life.
class ConductedNet
{
public:
    explicit ConductedNet(int socket);
    ~ConductedNet();

    // Tells that the last frame is over. Seconds of the next one; throws once the test has ended.
    double WaitForFrame();

    void                         Send(const HttpRequest& request, std::function<void(HttpAnswer)> onAnswer);
    std::unique_ptr<MessageLine> OpenLine(const std::string& path);

private:
    struct Line;
    struct OwnedLine;

    void Add(ConductedPacket::Kind kind, std::uint32_t id, Bytes bytes);
    void Take(ConductedPacket::Item item);

    int                                                      m_Socket;
    std::uint32_t                                            m_LastId  = 0;
    double                                                   m_Seconds = 0;
    ConductedPacket                                          m_Out;
    std::map<std::uint32_t, std::function<void(HttpAnswer)>> m_Requests;
    std::map<std::uint32_t, std::weak_ptr<Line>>             m_Lines;
};
