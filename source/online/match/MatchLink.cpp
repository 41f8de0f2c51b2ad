#include "online/match/MatchLink.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/events/EventManager.h"
#include "core/logging/LoggerUtil.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/GameSpeed.h"
#include "match/bowling/BowlerController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "online/match/RoleOwners.h"
#include "online/session/MLManager.h"
#include "presentation/commentary/CommentaryManager.h"
#include "ui/notices/CommonUIHandler.h"
#include "user/manager/GameManager.h"

#include <bit>
#include <fmt/format.h>

using namespace MLEventCodes;
using Protocol::Table;

// Devices that must first get the match, or get it again, are in MatchLink.CatchingUp.cpp.

REFLECT(MatchLink)
{}

namespace
{
constexpr float SecondsBetweenClocks = 0.25f;

// For a ball that another device decides
constexpr float ComfortableLead = 0.45f;  // seconds of the record in advance; with less, the ball is shown more slowly
constexpr float TooFarBehind    = 1;
constexpr float SlowestShow     = 0.01f;  // the line may be lost for a minute, and the ball must not go on without its record
constexpr float CatchUpSpeed    = 1.2f;

constexpr std::size_t MostEntries = 500;  // of a ball's record, as a protection against devices that send endless data

// A number for the score, to check after every ball that all devices have the same.
int GetScoreMark(const MatchInfo& match)
{
    const InningsData& innings = match.GetInnings();
    return (match.currentInningsIndex * 1000 + innings.TotalRuns) * 1000 + innings.TeamBallsFaced * 11 + innings.TeamWickets;
}
}

void MatchLink::Join(GamePlayController& play)
{
    m_Play = &play;
    m_Choices.emplace(play);
    MLManager& session = MLManager::Instance();
    session.GetEvents().onEvent.Add(this, &MatchLink::OnEvent);
    session.onForfeit.Add(this, &MatchLink::OnForfeit);
    session.StartPlay();

    play.GetCommands().onAccepted = [this](const Command& command, Driver from) { m_Choices->Send(command, from); };
    play.GetRecorder().onRecorded.Add(this, &MatchLink::OnRecorded);

    MatchEvents& events = MatchEvents::Get();
    events.onBallArmed.Add(this, &MatchLink::OnArmed);
    events.onRunUp.Add(this, &MatchLink::OnRunUp);
    events.onBallScored.Add(*this, [this](const BallScored&) {
        if (m_Step == BallStep::Scoring)
            Enter(BallStep::Between);
    });
    events.onMatchEnded.Add(*this, [this](const Settlement&) { OnMatchEnded(); });

    // When a ball is dead, this step comes first; at the other stages it comes last, after everything that the match does by
    // itself.
    constexpr int Last = 1000;
    play.GetStages().Add(Stage::Entry, *this, [this](Resume resume) { MeetAtEntry(resume); }, Last);
    play.GetStages().Add(Stage::Dead, *this, [this](Resume resume) { ShareOutcome(resume); }, -Last);
    play.GetStages().Add(Stage::Arm, *this, [this](Resume resume) { MeetBeforeBall(resume); }, Last);

    if (session.GetIsSpectating())
    {
        m_Tape.emplace();
        session.onMLEvent.Add(*this, [this](const MLEventData& news) {
            if (news.Parameters.contains(MLManagerEvents::kPlayerJoinedTheRoom))
                AskAgain();
        });
        return;
    }
    session.onMLEnterState.Add(this, &MatchLink::OnMLEnterState);
    for (const auto& [user, remote] : session.GetRemotePlayers())  // other devices may already have loaded the match
        OnMLEnterState(*session.GetSeats().Find(user), remote.stateData);
}

void MatchLink::OnDestroy()
{
    if (!MLManager::IsIntanceCreated())
        return;
    MLManager& session = MLManager::Instance();
    session.GetEvents().onEvent.RemoveAll(this);
    session.onMLEnterState.RemoveAll(this);
    session.onForfeit.RemoveAll(this);
    session.onMLEvent.RemoveAll(this);
    // If the whole game is closed, the seat is kept for its return.
    if (session.GetIsQuitting())
        return;
    // Leaving the match before its end gives it up.
    if (m_Step != BallStep::Over && !m_Tape && session.GetLocalUserState() != MLState::kGameEnd)
        session.GetEvents().RaiseEvent(kForfeitGame, {});
    session.ConcludeGame();
    PlayAtUsualSpeed();
    CommonUIHandler::Instance().SetMLInfoActive(false);
}

void MatchLink::PlayAtUsualSpeed()
{
    GameSpeed::Get().SetPlaybackSpeed(1);
}

void MatchLink::Enter(BallStep step, std::optional<Resume> resume)
{
    if (!GetMayFollow(m_Step, step))
        Log::Error("An online match goes from " + ToText(m_Step) + " to " + ToText(step) +
                   ". Its devices may lose each other.");
    m_Step   = step;
    m_Resume = std::move(resume);
}

void MatchLink::GoOn(BallStep step)
{
    const std::optional<Resume> resume = m_Resume;
    Enter(step);
    if (resume)
        (*resume)();
}

bool MatchLink::GetResolves() const
{
    return m_Play.Get()->GetDrivers().resolvesBall;
}

bool MatchLink::GetIsDecider(const SeatedPlayer& player) const
{
    const MatchInfo* match = m_Play.Get()->GetMatchInfo();
    return match && GetRoleOwners(*match, MLManager::Instance().GetSeats()).GetDecider() == &player;
}

void MatchLink::OnFrame()
{
    MLManager&  session = MLManager::Instance();
    const float seconds = session.GetRealSeconds();
    if (!m_Play)
        return;
    m_Handover.Step(seconds);
    AnswerAskers();
    if (m_Step == BallStep::Over)
        return;
    if (m_Step == BallStep::Asking)
        m_Handover.Ask();
    // Whoever left the room now would seem to give up, if another player hasn't heard all questions yet. So each stays for the verdict.
    if (m_Step == BallStep::Asking && m_Resume && !m_Tape && m_Handover.GetIsLost())
    {
        session.AskForMatch();  // he may still have been loading when this device asked last
        session.Claim(Protocol::Verdict::NoResult);
        session.SetLocalUserState(MLState::kGameEnd);
        return BreakOff(MatchResult::None);
    }
    // A side may have given up during loading.
    if (m_Step != BallStep::Loading && session.GetLocalUserState() == MLState::kGameEnd)
        return OnForfeit(session.GetHasWonByForfeit());
    if (m_Tape)
        PlayTape(seconds);
    Meet();
    m_Choices->Apply(m_Step);
    if (m_Step == BallStep::Armed)
        for (const RoomEvent& event : std::exchange(m_EarlyRecord, {}))
            Take(event);
    if (m_Step == BallStep::Live && !m_Play.Get()->GetIsReplay())
        GetResolves() ? SendClock(seconds) : FollowClock();
}

// The ball in play

void MatchLink::OnArmed()
{
    if (m_Play.Get()->GetIsReplay())
        return;
    Enter(BallStep::Armed);
    if (BowlerController* bowler = m_Play.Get()->GetBowlerController(); bowler && GetResolves())
        bowler->OnPlayersReady();
}

void MatchLink::OnRunUp()
{
    if (m_Play.Get()->GetIsReplay())
        return;
    Enter(BallStep::Live);
    m_ClockIn = 0;
}

void MatchLink::OnRecorded(const ReplayEntry& entry)
{
    if (m_Play.Get()->GetIsReplay() || !GetResolves())
        return;
    if (std::optional<RecordWire::Message> message = RecordWire::Pack(entry))
    {
        MLManager::Instance().GetEvents().RaiseEvent(message->code, std::move(message->data));
        m_ClockIn = SecondsBetweenClocks;  // this event contains the time too
    }
}

void MatchLink::SendClock(float seconds)
{
    if ((m_ClockIn -= seconds) > 0)
        return;
    m_ClockIn = SecondsBetweenClocks;
    MLManager::Instance().GetEvents().RaisePassingEvent(
        kBallClock, { { Params[0], static_cast<float>(m_Play.Get()->GetRecorder().GetSeconds()) } });
}

void MatchLink::FollowClock()
{
    const BallRecorder& recorder = m_Play.Get()->GetRecorder();
    const float         lead     = m_Ball.knownSeconds - static_cast<float>(recorder.GetSeconds());
    if (!m_Ball.outcome && lead < ComfortableLead / 4 && recorder.GetSecondsSinceRelease() > 0)
        m_StoppedSeconds += MLManager::Instance().GetRealSeconds();
    GameSpeed::Get().SetPlaybackSpeed(m_Ball.outcome        ? 1
                                      : lead > TooFarBehind ? CatchUpSpeed
                                                            : std::clamp(lead / ComfortableLead, SlowestShow, 1.0f));
}

bool MatchLink::GetIsStalled() const
{
    return m_Step == BallStep::Live && !GetResolves() && !m_Ball.outcome &&
           m_Ball.knownSeconds <= m_Play.Get()->GetRecorder().GetSeconds();
}

void MatchLink::OnEvent(const RoomEvent& event)
{
    const Table* data = std::get_if<Table>(&event.payload);
    if (!m_Play || !data)
        return;
    if (event.code == KSpecMatchData)
        OnHandover(event, *data);
    else if (m_Tape)
        m_Tape->Add(event);
    else
        Take(event);
}

void MatchLink::Take(const RoomEvent& event)
{
    const SeatedPlayer* sender = MLManager::Instance().FindSender(event);
    if (sender && !m_Choices->Take(*sender, event))
        TakeRecord(*sender, event);
}

void MatchLink::TakeRecord(const SeatedPlayer& sender, const RoomEvent& event)
{
    constexpr double TooLate = 0.2;

    GamePlayController& play = *m_Play.Get();
    const Table&        data = std::get<Table>(event.payload);
    if (play.GetIsReplay() || !GetIsDecider(sender))
        return;
    // After a lost line, the ball may arrive together with the last player's message that he is ready, and among four before it.
    if (m_Step == BallStep::Meeting || m_Step == BallStep::Between)
    {
        if (m_EarlyRecord.size() < MostEntries)
            m_EarlyRecord.push_back(event);
        return;
    }
    if (event.code == kBallClock)
    {
        if (const float* seconds = data.Find<float>(Params[0]); seconds && std::isfinite(*seconds))
            m_Ball.knownSeconds = std::max(m_Ball.knownSeconds, *seconds);
        return;
    }
    if (play.GetRecorder().GetRecord().entries.size() >= MostEntries)
        return;
    if (std::optional<ReplayEntry> entry = RecordWire::Unpack(data))
    {
        // A changed game can't send faster balls than the others.
        if (BowledBall* ball = std::any_cast<BowledBall>(&entry->value))
            ball->timeScale = PreciseFlight;
        m_Ball.knownSeconds = std::max(m_Ball.knownSeconds, static_cast<float>(entry->seconds));
        const double late   = play.GetRecorder().GetSeconds() - entry->seconds;
        if (event.code == kBatsmanRBW && play.GetRecorder().GetSecondsSinceRelease() > 0 && late > TooLate)
            LoggerUtil::Log(fmt::format("A call for a run came {:.2f} s late", late));
        play.GetRecorder().Receive(std::move(*entry));
    }
}

// All devices together

// From here on, all devices draw the same random values.
void MatchLink::TakeNextValues(const RoleValues& values)
{
    m_NextValues = values;
    m_Play.Get()->SetRandomisers(values);
    Random::Play().SetSeed(std::bit_cast<std::uint32_t>(values.ball) ^
                           (std::uint64_t(std::bit_cast<std::uint32_t>(values.bowler)) << 32));
}

void MatchLink::ShareOutcome(Resume resume)
{
    PlayAtUsualSpeed();
    // After a forfeit the ball in play still ends, while the player leaves, but doesn't count any more.
    if (m_Step == BallStep::Over)
        return;
    if (!GetResolves())
    {
        Enter(BallStep::Deciding, resume);
        return TakeOutcome();
    }
    const RoleValues next = createRandomisers(Random::Play());
    MLManager::Instance().SetLocalUserState(MLState::kResetGamePlayCycle,
                                            RecordWire::PackOutcome({ m_Play.Get()->GetBallOutcome(), next }));
    TakeNextValues(next);
    Enter(BallStep::Scoring);
    resume();
}

// The outcome may arrive before the ball is dead on this device.
void MatchLink::TakeOutcome()
{
    if (m_Step != BallStep::Deciding || !m_Ball.outcome)
        return;
    const auto [outcome, next]     = *std::exchange(m_Ball.outcome, {});
    m_Play.Get()->GetBallOutcome() = outcome;
    TakeNextValues(next);
    GoOn(BallStep::Scoring);
}

void MatchLink::OnMLEnterState(const SeatedPlayer& player, const Table& data)
{
    const auto state = static_cast<MLState>(data.Get<std::int32_t>(RAISE_EVENT_GAME_STATE));
    if (!m_Play)
        return;
    if (state == MLState::kGamePlay)
    {
        // No player can be further, because he would have waited. Only a restarted game doesn't know its ball yet.
        Meeting& meeting = m_Meetings[player.user] = Meeting::Read(data);
        if (GetIsTakenBack(player, meeting))
            TakeBackFor(player);
        if (m_Step != BallStep::Asking)
            meeting.ball = std::min(meeting.ball, m_Ball.number + 1);
        BeginWithOthers();
        Meet();
    }
    else if (state == MLState::kResetGamePlayCycle && GetIsDecider(player))
        if (const std::optional<RecordWire::Outcome> outcome = RecordWire::UnpackOutcome(data))
        {
            m_Ball.outcome = outcome;
            TakeOutcome();
        }
}

// While this device's line was lost, another player has restarted his game, and the others bowl the ball again: see MakeRoomFor.
// Otherwise the outcome would have come first.
bool MatchLink::GetIsTakenBack(const SeatedPlayer& player, const Meeting& meeting) const
{
    const bool isInBall = m_Step == BallStep::Armed || m_Step == BallStep::Live || m_Step == BallStep::Deciding;
    return isInBall && !m_Tape && !m_Ball.outcome && meeting.ball > m_Ball.number && (GetResolves() || GetIsDecider(player));
}

bool MatchLink::GetAreOthersAhead() const
{
    return std::ranges::any_of(m_Meetings, [this](const auto& meeting) { return meeting.second.ball > m_Ball.number; });
}

const SeatedPlayer* MatchLink::FindMissing() const
{
    const MatchSeats&   seats     = MLManager::Instance().GetSeats();
    const SeatedPlayer* differing = nullptr;
    for (const SeatedPlayer& player : seats.GetPlayers())
    {
        const auto    found   = m_Meetings.find(player.user);
        const Meeting meeting = found == m_Meetings.end() ? Meeting() : found->second;
        if (player.user == seats.GetOwnUser())
            continue;
        if (meeting.ball < m_Ball.number)
            return &player;
        if (meeting.ball == m_Ball.number && meeting.score != m_Ball.score)
            differing = &player;
    }
    return differing;
}

void MatchLink::Meet()
{
    // A pause must end before the next ball begins.
    if (m_Step != BallStep::Meeting || (!m_Tape && m_Play.Get()->GetIsGamePaused()))
        return;
    const SeatedPlayer* missing = m_Tape ? nullptr : FindMissing();
    if (!missing)
        return GoOn(BallStep::Between);
    // If the scores differ, the first player's counts: the other devices ask for his match.
    const MatchSeats& seats = MLManager::Instance().GetSeats();
    if (m_Meetings[missing->user].ball == m_Ball.number && seats.GetPlayers().front().user != seats.GetOwnUser())
    {
        Log::Warning("The score cards differ. This device takes over the first player's.");
        Enter(BallStep::Asking);
    }
}

Random MatchLink::MakeCommonLuck()
{
    std::uint64_t seed = 0;
    for (const char letter : MLManager::Instance().GetClient().GetRoom().name)
        seed = seed * 31 + static_cast<unsigned char>(letter);
    return Random(seed);
}

void MatchLink::MeetAtEntry(Resume resume)
{
    Random luck = MakeCommonLuck();
    TakeNextValues(createRandomisers(luck));
    if (MLManager::Instance().GetIsReturning() || m_Tape)
        return Enter(BallStep::Asking, resume);
    Enter(BallStep::Meeting, resume);
    TellMeeting();
    Meet();
}

// This game was killed while the match loaded. As long as all others wait for it at the entry, none of them has a match to send.
void MatchLink::BeginWithOthers()
{
    MLManager& session   = MLManager::Instance();
    const bool isAsking  = m_Step == BallStep::Asking && m_Resume && !m_Tape;
    const auto isAtEntry = [](const auto& meeting) { return meeting.second.ball == 0; };
    const bool areAllThere =
        m_Meetings.size() == session.GetRemotePlayers().size() && std::ranges::all_of(m_Meetings, isAtEntry);
    if (!isAsking || !areAllThere)
        return;
    GameManager&   game     = *GameManager::Instance();
    GameEntryPrefs entry    = game.GetMatchEntry();
    entry.isTossScreenShown = false;
    game.SetMatchEntry(std::move(entry));
    session.GoOnAfterRestart();
    Enter(BallStep::Meeting, m_Resume);
    TellMeeting();
}

void MatchLink::MeetBeforeBall(Resume resume)
{
    // The match that the others send begins with a ball of its own. After a forfeit there is none.
    if (m_Step == BallStep::Asking || m_Step == BallStep::Over)
        return;
    const MatchInfo* match = m_Play.Get()->GetMatchInfo();
    if (match)
        AssignOwners(*m_Play.Get()->GetMatchInfo(), MLManager::Instance().GetSeats());
    m_Choices->SendField();
    m_Choices->Forget();  // choices for the last ball would block this one
    m_EarlyRecord.clear();
    m_Ball = { .number = m_Ball.number + 1, .score = match ? GetScoreMark(*match) : 0 };
    Enter(BallStep::Meeting, resume);
    TellMeeting();
    Meet();
}

void MatchLink::TellMeeting() const
{
    MLManager::Instance().SetLocalUserState(MLState::kGamePlay, Meeting{ m_Ball.number, m_Ball.score }.ToTable());
}

// The end of the match

// From now on each player may leave at any time.
void MatchLink::OnMatchEnded()
{
    Log::Info(fmt::format("Balls in the air stood still here, for want of their record, for {:.1f} s.", m_StoppedSeconds));
    Enter(BallStep::Over);
    CommonUIHandler::Instance().SetMLInfoActive(false);
    MLManager::Instance().SetLocalUserState(MLState::kGameEnd);
}

void MatchLink::OnForfeit(bool isWon)
{
    BreakOff(isWon ? MatchResult::Won : MatchResult::Lose);
}

void MatchLink::BreakOff(MatchResult result)
{
    if (m_Step == BallStep::Loading || m_Step == BallStep::Over)
        return;
    Enter(BallStep::Over);
    if (GameManager* game = GameManager::Instance())
    {
        game->UserMatchResult = result;
        game->isGameForfeited = result != MatchResult::None;
    }
    CommonUIHandler::Instance().SetMLInfoActive(false);
    CommentaryManager::Instance().StopSound();
    if (m_Play)
        m_Play.Get()->SetGamePaused(true, true);
    EventManager::TriggerEvent(GameEvents::SHOW_MULTIPLAYER_GRATIFICATION);
}
