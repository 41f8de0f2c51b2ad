#pragma once

#include "server/rooms/RoomHost.h"
#include "server/services/Call.h"

// Listens on one port. A WebSocket at /rooms, or below it, is a room line; everything else is an HTTP request.
class Gateway
{
public:
    struct Options
    {
        std::string           address = "127.0.0.1";
        std::uint16_t         port    = 0;  // 0: any free one
        std::filesystem::path certificate;  // none: no TLS
        std::string           proxy;        // the one address whose X-Real-IP header is believed
        unsigned              threads = 1;
    };

    // Called on the sockets' threads, so they must not wait. The calls for one line come in order.
    struct Handlers
    {
        using Respond = std::function<void(HttpResponse)>;  // once, from any thread

        std::function<void(HttpRequest, Respond)>          onRequest;
        std::function<void(LineId, std::shared_ptr<Line>)> onOpened;
        std::function<void(LineId, Bytes)>                 onMessage;
        std::function<void(LineId)>                        onClosed;
        std::function<void(const char* reason)>            onRefused;  // before it became a request
    };

    Gateway(const Options& options, const ConfigFile& config, Handlers handlers);  // throws if it can't listen
    ~Gateway();

    std::uint16_t GetPort() const;

    // No handler is called afterwards. Lines and Respond functions must be gone before the gateway is.
    void Stop();

    struct Listener;

private:
    std::unique_ptr<Listener> m_Listener;
};
