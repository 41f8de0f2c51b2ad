#include "core/settings/ServerAddress.h"
#include "engine/net/WebSocket.h"
#include "online/rooms/RoomClient.h"

namespace
{
std::unique_ptr<MessageLine> MakeWebSocket(const std::string& path)
{
    const ServerAddress server = ServerAddress::Load();
    return std::make_unique<WebSocket>(WebSocket::Options{ .address   = server.address + path,
                                                           .pinnedKey = server.pinnedKey,
                                                           .heartbeat = Protocol::Encode({ Protocol::Kind::Ping, {} }) });
}
}

RoomClient::LineMaker RoomClient::makeLine = &MakeWebSocket;
