/*
 * Keeps the events of play in order of arrival and hands them out one by one as this device
 * reaches them. Only the front event is looked at, so one that isn't due holds back all behind it.
 * SkipTo drops what a newly received match already contains, and GetIsLeftBehind measures how long
 * this device trails the players.
 */
#include "online/match/SpectatorTape.h"

#include "online/match/Meeting.h"
#include "online/wire/MLEventCodes.h"

#include <algorithm>

using namespace MLEventCodes;
using Protocol::Table;

namespace
{
constexpr std::size_t MostEvents = 3000;  // from several balls

// Events that must wait for the ball to which they belong. All others are handled when they arrive.
bool GetIsOfPlay(std::uint8_t code)
{
    switch (code)
    {
    case kClientStateSync:
    case kBatsmanSelection:
    case kBowlerSelection:
    case kFieldingData:
    case kBowlingEvents:
    case kBowlingSideChange:
    case kBatsmanMovement:
    case kBatsmanRBW:
    case kBodyHitParams:
    case kPadHitParams:
    case kStumpHitParams:
    case kBallCollectionParams:
    case kKeeperBallCollectionParams:
    case kKeeperEdgeParams:
    case kClientInGameStateSync:
    case kBallClock: return true;
    default: return false;
    }
}

// None if it isn't a change of state
std::optional<MLState> GetState(const RoomEvent& event)
{
    const Table* data = std::get_if<Table>(&event.payload);
    if (event.code != kClientStateSync || !data)
        return std::nullopt;
    return static_cast<MLState>(data->Get<std::int32_t>(RAISE_EVENT_GAME_STATE));
}

bool GetIsDue(const RoomEvent& event, BallStep step, int ball)
{
    using enum BallStep;
    if (const std::optional<MLState> state = GetState(event))
    {
        // A meeting for ball 5 waits while this device is at ball 4, and with it everything sent
        // after it.
        if (state == MLState::kGamePlay)
            return Meeting::Read(std::get<Table>(event.payload)).ball <= ball;
        return state != MLState::kResetGamePlayCycle || step == Live || step == Deciding;
    }
    // Selections and fields prepare a ball, so they don't wait for it to be armed; deliveries,
    // movements and hits do.
    const bool isBeforeBall = event.code == kBatsmanSelection || event.code == kBowlerSelection || event.code == kFieldingData;
    return isBeforeBall || step == Armed || step == Live || step == Deciding;
}
}

void SpectatorTape::Add(const RoomEvent& event)
{
    // Other payloads are refused here because later steps read the table of a state change without
    // checking. A full tape drops new events, not old ones.
    if (GetIsOfPlay(event.code) && std::holds_alternative<Table>(event.payload) && m_Events.size() < MostEvents)
        m_Events.push_back(event);
}

std::optional<RoomEvent> SpectatorTape::TakeDue(BallStep step, int ball)
{
    if (m_Events.empty() || step == BallStep::Asking || !GetIsDue(m_Events.front(), step, ball))
        return std::nullopt;
    RoomEvent event = std::move(m_Events.front());
    m_Events.pop_front();
    return event;
}

void SpectatorTape::SkipTo(int ball)
{
    // Choices for the coming ball were sent after all players had reached it.
    const auto last = std::find_if(m_Events.rbegin(), m_Events.rend(), [ball](const RoomEvent& event) {
        const int met = GetState(event) ? Meeting::Read(std::get<Table>(event.payload)).ball : 0;
        return met > 0 && met <= ball;
    });
    // The base of a reverse iterator lies just behind the element found, so the meeting goes too.
    // With meetings for balls 4, 5 and 6 and a skip to 5, the choices after meeting 5 remain. If
    // none matches, nothing is erased.
    m_Events.erase(m_Events.begin(), last.base());
}

bool SpectatorTape::GetIsLeftBehind(float seconds, float most)
{
    const bool isBowled = std::ranges::count(m_Events, kClientInGameStateSync, &RoomEvent::code) > 0;
    // An empty tape never gets as far as front(), because isBowled is then false.
    const bool isBehind = isBowled && m_Events.front().code == kClientStateSync;
    // One call in which the device isn't behind starts the count again from zero.
    m_BehindSeconds     = isBehind ? m_BehindSeconds + seconds : 0;
    const bool isLeft   = m_BehindSeconds >= most;
    if (isLeft)
        m_BehindSeconds = 0;
    return isLeft;
}
