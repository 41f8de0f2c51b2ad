#include "online/talk/JitterBuffer.h"

namespace
{
constexpr std::size_t FirstPackets    = 6;     // to wait for: the game handles its line five times a second
constexpr float       LongestWait     = 0.4f;  // seconds: a short word has fewer packets
constexpr std::size_t MostPackets     = 12;    // more would delay the voice for good, so the oldest are dropped
constexpr int         OldestReturning = 100;   // an older number means that the sender has started to count again
}

void JitterBuffer::Add(std::uint16_t number, Bytes packet)
{
    const auto step = static_cast<std::int16_t>(static_cast<std::uint16_t>(number - static_cast<std::uint16_t>(m_Newest)));
    const std::int64_t at = m_Newest + step;
    if (at < m_Next && m_Next - at < OldestReturning)
        return;  // too late, or received twice
    if (at < m_Next)
    {
        m_Packets.clear();
        m_Next      = at;
        m_IsPlaying = false;
    }
    m_Newest = m_Packets.empty() ? at : std::max(m_Newest, at);
    m_Packets.emplace(at, std::move(packet));
    while (m_Packets.size() > MostPackets)
    {
        m_Packets.erase(m_Packets.begin());
        m_Next = m_Packets.begin()->first;
    }
}

std::optional<JitterBuffer::Turn> JitterBuffer::Take(float secondsSinceLast)
{
    if (m_Packets.empty())
    {
        m_IsPlaying     = false;
        m_SecondsWaited = 0;
        return {};
    }
    if (!m_IsPlaying)
    {
        m_SecondsWaited += secondsSinceLast;
        if (m_Packets.size() < FirstPackets && m_SecondsWaited < LongestWait)
            return {};
        m_IsPlaying = true;
        m_Next      = m_Packets.begin()->first;
    }
    const auto first = m_Packets.begin();
    if (first->first - m_Next > static_cast<std::int64_t>(MostPackets))
        m_Next = first->first;  // too many are missing, so they are skipped
    if (first->first != m_Next++)
        return Turn{};
    Turn turn{ std::move(first->second) };
    m_Packets.erase(first);
    return turn;
}
