#pragma once

#include "engine/net/ConductedPacket.h"
#include "engine/net/MessageLine.h"

#include <functional>
#include <map>
#include <memory>
#include <string>

struct HttpAnswer;
struct HttpRequest;

// Replaces the network in tests with several games. The test controls the clock, lets each game run one frame at a time, and
// transmits their messages. So it can delay or cut connections at exact times, and run matches faster than real time.
class ConductedNet
{
public:
    explicit ConductedNet(int socket);
    ~ConductedNet();

    // Reports that the last frame has ended, and returns the length of the next one. Throws when the test has ended.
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
