#include "online/match/MatchLink.h"

#include "core/events/Toasts.h"
#include "engine/Log.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "online/match/RoleOwners.h"
#include "online/session/MLManager.h"
#include "user/manager/GameManager.h"

#include <bit>

// How a device gets the running match: one whose game was killed and has come back, or one that begins to watch.

using namespace MLEventCodes;
using Protocol::Table;

namespace
{
constexpr float LongestDelay = 5;  // of a question; nobody loses an answer and a game, and is back, within that time
}

// An empty one asks for the match, the other kind brings it.
void MatchLink::OnSnapshotEvent(const RoomEvent& event, const Table& data)
{
    MLManager&          session = MLManager::Instance();
    const SeatedPlayer* sender  = session.FindSender(event);
    if (data.GetEntries().empty())
    {
        // He asks again and again. One question may still be on its way when he has his answer.
        if (std::ranges::count(m_Askers, event.sender) > 0 || m_Answered.contains(event.sender))
            return;
        m_Askers.push_back(event.sender);
        if (sender && !m_IsOver)
            MakeRoomFor(*sender);
        return;
    }
    const MatchInfo* match = m_Play.Get()->GetMatchInfo();
    if ((!m_WaitsForSnapshot && !m_IsResyncing) || m_Snapshot || !match || !sender)
        return;
    m_Snapshot = ReadSnapshot(data, *match, !session.GetSeats().GetIsOnOwnSide(sender->user));
    if (!m_Snapshot)
        return Log::Warning("The running match that " + sender->name + " has sent can't be gone on with.");
    session.GetEvents().GoOnBehind(m_Snapshot->lastEvent);
    m_Ball = m_Snapshot->ballsBegun;
    m_Commands.clear();  // they are in that match already
    // What belongs to the coming ball was said after everybody had come to it.
    const auto last = std::find_if(m_Tape.rbegin(), m_Tape.rend(), [this](const RoomEvent& sent) {
        const Table* state = std::get_if<Table>(&sent.payload);
        return sent.code == kClientStateSync && state && GetBallOf(*state) > 0 && GetBallOf(*state) <= m_Ball + 1;
    });
    m_Tape.erase(m_Tape.begin(), last.base());
    if (m_WaitsForSnapshot)
        return std::exchange(m_WaitsForSnapshot, {})->operator()();
    m_IsResyncing = false;
    m_WaitsToMeet.reset();
    GoOnWith(*m_Play.Get()->GetMatchInfo());
    m_Play.Get()->ResetGamePlayCycle(false, false, false);
}

// The games of all players were closed, and are back: each asks the others for the match, and nobody has it.
bool MatchLink::GetIsMatchLost() const
{
    MLManager& session = MLManager::Instance();
    const auto asks    = [&](const auto& remote) {
        const RoomPlayer* player = session.GetClient().GetRoom().FindUser(remote.first);
        return player && std::ranges::count(m_Askers, player->number) > 0;
    };
    return m_WaitsForSnapshot && !m_IsWatching && std::ranges::all_of(session.GetRemotePlayers(), asks);
}

// The first player's score card counts: the others take it over, and he waits for them.
void MatchLink::Resync()
{
    MLManager&        session = MLManager::Instance();
    const MatchSeats& seats   = session.GetSeats();
    if (seats.GetPlayers().front().user == seats.GetOwnUser() || std::exchange(m_IsResyncing, true))
        return;
    Log::Warning("The score cards differ. This device takes over the first player's.");
    m_AskIn = 0;
}

void MatchLink::GoOnWith(MatchInfo& match)
{
    if (!m_Snapshot)
        return;
    match = std::move(m_Snapshot->book);
    if (GameManager* game = GameManager::Instance())
        game->isUserBatting = match.GetIsUserBatting();
    TakeNextValues(m_Snapshot->luck);
    m_Snapshot.reset();
}

// What a returned game had decided or chosen for the ball in progress is lost.
void MatchLink::MakeRoomFor(const SeatedPlayer& returned)
{
    GamePlayController& play = *m_Play.Get();
    const bool          isBegun =
        !play.GetIsReplay() && (m_IsBallLive || (m_IsArmed && !play.GetRecorder().GetRecord().entries.empty()));
    const MatchInfo* match  = play.GetMatchInfo();
    const bool       isHis  = match && GetRoleOwners(*match, MLManager::Instance().GetSeats()).GetDecider() == &returned;
    const bool       isSafe = m_Outcome || (isBegun && !isHis);
    if (m_WaitsToMeet)
        MLManager::Instance().SetLocalUserState(MLState::kGamePlay, MakeMeeting());  // he has not heard it
    else if ((m_IsArmed || m_IsBallLive || m_WaitsForOutcome) && !isSafe)
        BowlAgain();
}

// On every device that has the match. They agree on new luck without a word.
void MatchLink::BowlAgain()
{
    Random luck(std::bit_cast<std::uint32_t>(m_NextValues.ball));
    TakeNextValues(createRandomisers(luck));
    const bool isBowled = m_IsBallLive || m_WaitsForOutcome;
    m_IsArmed = m_IsBallLive = m_IsUnscored = false;
    m_WaitsForOutcome.reset();
    if (GameManager* game = GameManager::Instance())
        game->SetPlaybackSpeed(1);
    if (!isBowled)
        return m_Play.Get()->ResetGamePlayCycle(false, false, false);
    Toasts::Raise("UNABLE TO SYNC LAST BALL DUE TO NETWORK ISSUES");
    m_Play.Get()->GetFlow().DeclareDeadBall();
}

// Between two balls, when the last one is in the book. The toss makes that anew, so not before it.
void MatchLink::AnswerAskers()
{
    const GamePlayController& play      = *m_Play.Get();
    const MatchInfo*          match     = play.GetMatchInfo();
    const bool                isOpening = !play.GetFlow().GetIsInPlay() && !play.GetFlow().GetSettlement();
    // Nobody would send him again what still waits here.
    const bool                isBehind = std::ranges::any_of(m_Commands, [](const SentCommand& sent) {
        return std::holds_alternative<SelectBatsmanCommand>(sent.command) ||
               std::holds_alternative<SelectBowlerCommand>(sent.command);
    });
    if (m_Askers.empty() || m_IsUnscored || m_WaitsForSnapshot || !match || play.GetIsReplay() || isOpening || isBehind)
        return;

    // One device answers.
    MLManager&      session = MLManager::Instance();
    const RoomView& room    = session.GetClient().GetRoom();
    const auto      answers = std::ranges::find_if(session.GetSeats().GetPlayers(), [&](const SeatedPlayer& player) {
        const RoomPlayer* here = room.FindUser(player.user);
        return here && !here->isAbsent && std::ranges::count(m_Askers, here->number) == 0;
    });
    const bool isOwn = answers != session.GetSeats().GetPlayers().end() && answers->user == session.GetSeats().GetOwnUser();
    // A spectator follows from the moment when a ball is about to be bowled: all choices for it are in the book by then.
    const bool isArmed = m_IsArmed && play.GetRecorder().GetRecord().entries.empty();
    for (const int number : std::exchange(m_Askers, {}))
    {
        const RoomPlayer* asker = room.Find(number);
        if (asker && asker->isSpectator && !isArmed)
        {
            m_Askers.push_back(number);
            continue;
        }
        m_Answered[number] = LongestDelay;
        if (!asker || !isOwn)
            continue;
        Table data = ToTable(MatchSnapshot{ .book       = *match,
                                            .luck       = m_NextValues,
                                            .ballsBegun = std::max(m_WaitsToMeet || m_IsArmed ? m_Ball - 1 : m_Ball, 0),
                                            .lastEvent  = session.GetEvents().GetLastId(asker->user) });
        if (const std::optional<MLUserData> saved = LoadSession(); saved && asker->isSpectator)
            AddSession(data, *saved);
        session.GetClient().RaiseEvent(KSpecMatchData, std::move(data), std::vector{ number });
    }
}
