#include "online/match/MatchLink.h"

#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchProgress.h"
#include "online/session/MLManager.h"

// How a spectator follows the match.

using namespace MLEventCodes;
using Protocol::Table;

namespace
{
constexpr float MostSecondsBehind  = 3;  // the players may have skipped a scene or a score card
constexpr float MostSecondsOfBreak = 12;

constexpr std::size_t MostEventsOnTape = 3000;  // of several balls

// Whoever else an event is for takes it as it comes.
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
}

void MatchLink::Tape(const RoomEvent& event)
{
    if (GetIsOfPlay(event.code) && m_Tape.size() < MostEventsOnTape)
        m_Tape.push_back(event);
}

void MatchLink::PlayTape()
{
    while (!m_Tape.empty() && !m_WaitsForSnapshot && GetIsDue(m_Tape.front()))
    {
        const RoomEvent event = std::move(m_Tape.front());
        m_Tape.pop_front();
        const Table*        data   = std::get_if<Table>(&event.payload);
        const SeatedPlayer* sender = MLManager::Instance().FindSender(event);
        if (event.code == kClientStateSync && data && sender)
            OnMLEnterState(*sender, *data);
        else
            Take(event);
    }
}

bool MatchLink::GetIsDue(const RoomEvent& event) const
{
    const Table* data = std::get_if<Table>(&event.payload);
    if (!data || m_Play.Get()->GetIsReplay())
        return !data;
    const int state = data->Get<std::int32_t>(RAISE_EVENT_GAME_STATE);
    if (event.code == kClientStateSync && state == static_cast<int>(MLState::kGamePlay))
        return GetBallOf(*data) <= m_Ball;
    if (event.code == kClientStateSync && state == static_cast<int>(MLState::kResetGamePlayCycle))
        return m_IsBallLive || m_WaitsForOutcome;
    const bool isBefore = event.code == kBatsmanSelection || event.code == kBowlerSelection || event.code == kFieldingData;
    return isBefore || event.code == kClientStateSync || m_IsArmed || m_IsBallLive || m_WaitsForOutcome;
}

// Whatever is still shown here when the players are in their next ball is left out.
void MatchLink::CatchUp(float seconds)
{
    const bool isBowled = std::ranges::count(m_Tape, kClientInGameStateSync, &RoomEvent::code) > 0;
    const bool isBehind = isBowled && m_Tape.front().code == kClientStateSync && !m_Outcome && !m_WaitsForSnapshot &&
                          !m_Play.Get()->GetIsReplay();
    m_BehindSeconds = isBehind ? m_BehindSeconds + seconds : 0;
    // Between two innings there is much to see. If it takes too long, play goes on from the players' next ball.
    const bool isLong = m_Play.Get()->GetFlow().GetStoppage() >= Stoppage::Rain;
    if (m_BehindSeconds < (isLong ? MostSecondsOfBreak : MostSecondsBehind))
        return;
    m_BehindSeconds = 0;
    if (isLong)
    {
        m_IsResyncing = true;
        m_AskIn       = 0;
        return;
    }
    m_IsArmed = m_IsBallLive = m_IsUnscored = false;
    m_WaitsForOutcome.reset();
    m_Play.Get()->ResetGamePlayCycle(false, false, false);
}
