/*
 * Gives RoomClient its way to open a line: through the engine's ConductedNet if there is one,
 * otherwise through a WebSocket to the configured server.
 */
#include "core/settings/ServerAddress.h"
#include "engine/app/Engine.h"
#include "engine/net/ConductedNet.h"
#include "engine/net/WebSocket.h"
#include "online/rooms/RoomClient.h"

namespace
{
std::unique_ptr<MessageLine> MakeWebSocket(const std::string& path)
{
    if (ConductedNet* conducted = Engine::Get().GetConductedNet())
        return conducted->OpenLine(path);
    const ServerAddress server = ServerAddress::Load();
    // Address and path are joined without a separator. The heartbeat is an already encoded Ping
    // with an empty payload.
    return std::make_unique<WebSocket>(WebSocket::Options{ .address   = server.address + path,
                                                           .pinnedKey = server.pinnedKey,
                                                           .heartbeat = Protocol::Encode({ Protocol::Kind::Ping, {} }) });
}
}

RoomClient::LineMaker RoomClient::makeLine = &MakeWebSocket;
