/*
 * Drains the queue and hands each command to the handler at its variant index.
 */
#include "match/gameplay/Commands.h"

#include <utility>

void CommandQueue::Apply(const Drivers& drivers)
{
    // Emptied first, so commands pushed by handlers wait for the next call.
    for (const auto& [command, from] : std::exchange(m_Pending, {}))
    {
        const Role  role    = std::visit([](const auto& kind) { return kind.Sender; }, command);
        const auto& handler = m_Handlers[command.index()];
        if (drivers.Get(role) == from && handler && handler(command) && onAccepted)
            onAccepted(command, from);
    }
}
