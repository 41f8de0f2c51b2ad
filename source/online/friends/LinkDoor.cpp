/*
 * Passes a link from a newly started game to the one that is already running, through a local
 * datagram socket whose name both work out from the user and the data folder. The running game
 * owns a LinkDoor and polls Take, while the new one calls Hand. Hand has to come before the new
 * game makes its own LinkDoor, or it could reach itself and report success.
 */
#include "online/friends/LinkDoor.h"

#include <array>
#include <cstring>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

namespace
{
constexpr std::size_t LongestMessage = 256;

struct Door
{
    sockaddr_un address{};
    socklen_t   size = 0;
};

// A socket with an abstract name instead of a file, so that it disappears with its game, however that ends. Only games of the
// same user find it.
Door FindDoor(const std::filesystem::path& dataFolder)
{
    // The canonical path makes different spellings of one folder give the same name, even if the
    // folder doesn't exist yet.
    const std::string name = "ardentia-cricket-" + std::to_string(getuid()) + "-" +
                             std::to_string(std::hash<std::string>()(std::filesystem::weakly_canonical(dataFolder).string()));
    Door door;
    door.address.sun_family = AF_UNIX;
    // The first byte stays zero, which marks an abstract name on Linux. The size below ends right
    // behind the name, because zeros after it would count as part of it.
    std::memcpy(door.address.sun_path + 1, name.data(), std::min(name.size(), sizeof(door.address.sun_path) - 1));
    door.size = static_cast<socklen_t>(offsetof(sockaddr_un, sun_path) + 1 + name.size());
    return door;
}
}

bool LinkDoor::Hand(const std::filesystem::path& dataFolder, const std::string& link)
{
    const Door door = FindDoor(dataFolder);
    const int  line = socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    if (line < 0)
        return false;
    // Take's buffer would cut off a longer link, so it isn't sent at all. If no socket has this
    // name, sendto fails, which is how the caller learns that no game is running.
    const ssize_t sent = link.size() > LongestMessage ? -1
                                                      : sendto(line, link.data(), link.size(), 0,
                                                               reinterpret_cast<const sockaddr*>(&door.address), door.size);
    close(line);
    return sent == std::ssize(link);
}

LinkDoor::LinkDoor(const std::filesystem::path& dataFolder)
    : m_Socket(socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0))
{
    const Door door = FindDoor(dataFolder);
    if (m_Socket < 0 || bind(m_Socket, reinterpret_cast<const sockaddr*>(&door.address), door.size) == 0)
        return;
    close(m_Socket);  // another game already has this name
    // With -1, Take finds nothing and the destructor has nothing to close.
    m_Socket = -1;
}

LinkDoor::~LinkDoor()
{
    if (m_Socket >= 0)
        close(m_Socket);
}

std::optional<std::string> LinkDoor::Take()
{
    std::array<char, LongestMessage> message{};
    // The socket doesn't block, so recv returns -1 at once if nothing has arrived. One call takes
    // one link, and others wait for the next calls.
    const ssize_t                    size = m_Socket < 0 ? -1 : recv(m_Socket, message.data(), message.size(), 0);
    return size <= 0 ? std::nullopt : std::optional(std::string(message.data(), static_cast<std::size_t>(size)));
}
