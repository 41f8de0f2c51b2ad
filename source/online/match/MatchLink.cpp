#include "online/match/MatchLink.h"

#include "core/events/EventManager.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/bowling/BowlerController.h"
#include "match/fielding/PresetFieldingArrangement.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "online/match/RoleOwners.h"
#include "online/match/turns/OnlineToss.h"
#include "online/session/MLManager.h"
#include "ui/notices/CommonUIHandler.h"
#include "user/manager/GameManager.h"

#include <bit>
#include <fmt/format.h>

using namespace MLEventCodes;
using Protocol::Table;

REFLECT(MatchLink)
{}

namespace
{
constexpr float SecondsBetweenClocks = 0.25f;

// How a ball is shown that another device decides
constexpr float ComfortableLead    = 0.45f;  // seconds of record in hand at which it runs at full speed
constexpr float TooFarBehind       = 1;
constexpr float SecondsBetweenAsks = 5;
constexpr float SlowestShow  = 0.01f;  // the line may be away for a minute: what is missing must not run on without its record
constexpr float CatchUpSpeed = 1.2f;

constexpr float WaitIsToldFrom = 2;

// More than any ball brings. Whoever sends more wants to fill this device's memory.
constexpr int         MostCommands = 32;  // of one player
constexpr std::size_t MostEntries  = 500;

constexpr const char* BallNumber = Params[0];
constexpr const char* ScoreSoFar = Params[1];

// The books of both must say the same after every ball.
int GetScoreMark(const MatchInfo& match)
{
    const InningsData& innings = match.GetInnings();
    return (match.currentInningsIndex * 1000 + innings.TotalRuns) * 1000 + innings.TeamBallsFaced * 11 + innings.TeamWickets;
}

RoleOwners GetOwners(const GamePlayController& play)
{
    const MatchInfo* match = play.GetMatchInfo();
    return match ? GetRoleOwners(*match, MLManager::Instance().GetSeats()) : RoleOwners();
}

// Each step carries only what was decided in it.
Table ToTable(const DeliveryCommand& step)
{
    Table data{ { Params[0], static_cast<std::int32_t>(step.step) } };
    switch (step.step)
    {
    case BowlerDeliveryState::kAdjustPitchPointer:
        data.Set(Params[1], Protocol::Triple{ step.pitchPoint.x, step.pitchPoint.y, 0 });
        break;
    case BowlerDeliveryState::kSelectDeliveryType: data.Set(Params[2], static_cast<std::int32_t>(step.type)); break;
    case BowlerDeliveryState::kAdjustSwingOrSpin: data.Set(Params[3], step.movement); break;
    default: data.Set(Params[4], step.speedBar);
    }
    return data;
}

bool GetIsDecider(const GamePlayController& play, const SeatedPlayer& player)
{
    return GetOwners(play).GetDecider() == &player;
}
}

void MatchLink::Join(GamePlayController& play)
{
    m_Play             = &play;
    MLManager& session = MLManager::Instance();
    m_IsWatching       = session.GetIsSpectating();
    session.GetEvents().onEvent.Add(this, &MatchLink::OnEvent);
    if (!m_IsWatching)
        session.onMLEnterState.Add(this, &MatchLink::OnMLEnterState);
    session.onForfeit.Add(this, &MatchLink::OnForfeit);
    session.StartPlay();

    play.GetCommands().onAccepted = [this](const Command& command, Driver from) { OnCommand(command, from); };
    play.GetRecorder().onRecorded.Add(this, &MatchLink::OnRecorded);

    MatchEvents& events = MatchEvents::Get();
    events.onBallArmed.Add(*this, [this] {
        m_IsArmed       = !m_Play.Get()->GetIsReplay();
        m_WaitedSeconds = m_IdleSeconds = 0;
        if (m_IsArmed && GetResolves() && m_Play.Get()->GetBowlerController())
            m_Play.Get()->GetBowlerController()->OnPlayersReady(0);
    });
    events.onRunUp.Add(*this, [this] {
        m_IsArmed    = false;
        m_IsBallLive = !m_Play.Get()->GetIsReplay();
        m_IsUnscored = m_IsUnscored || m_IsBallLive;
        m_ClockIn    = 0;
        if (m_IsBallLive)
            m_WaitedSeconds = m_IdleSeconds = 0;
    });

    events.onBallScored.Add(*this, [this](const BallScored&) { m_IsUnscored = false; });
    events.onMatchEnded.Add(*this, [this](const Settlement&) { OnMatchEnded(); });

    // Last at each stage: what others do there comes first.
    constexpr int Last = 1000;
    play.GetStages().Add(Stage::Entry, *this, [this](Resume resume) { MeetAtEntry(resume); }, Last);
    play.GetStages().Add(Stage::Dead, *this, [this](Resume resume) { ShareOutcome(resume); }, -Last);
    play.GetStages().Add(Stage::Arm, *this, [this](Resume resume) { MeetBeforeBall(resume); }, Last);

    if (!m_IsWatching)
        for (const auto& [user, remote] : session.GetRemotePlayers())  // their devices may have loaded the ground already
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
    // The seat waits a minute for a game that was closed.
    if (session.GetIsQuitting())
        return;
    // Whoever leaves before the end gives the match up.
    if (!m_IsOver && !m_IsWatching && session.GetLocalUserState() != MLState::kGameEnd)
        session.GetEvents().RaiseEvent(kForfeitGame, {});
    session.ConcludeGame();
    if (GameManager* game = GameManager::Instance())
        game->SetPlaybackSpeed(1);
    CommonUIHandler::Instance().SetMLInfoActive(false);
}

bool MatchLink::GetResolves() const
{
    return m_Play.Get()->GetDrivers().resolvesBall;
}

void MatchLink::OnFrame()
{
    const float seconds = MLManager::Instance().GetRealSeconds();
    for (auto& [number, secondsLeft] : m_Answered)
        secondsLeft -= seconds;
    std::erase_if(m_Answered, [](const auto& answered) { return answered.second < 0; });
    if (m_Play)
        AnswerAskers();
    if ((m_WaitsForSnapshot || m_IsResyncing) && (m_AskIn -= seconds) < 0)
    {
        m_AskIn = SecondsBetweenAsks;
        MLManager::Instance().AskForMatch();
    }
    if (!m_Play || m_IsOver)
        return;
    if (GetIsMatchLost())
    {
        MLManager::Instance().Abandon();
        return BreakOff(MatchResult::None);
    }
    // He may have given up while the ground was loading.
    if (m_HasEntered && MLManager::Instance().GetLocalUserState() == MLState::kGameEnd)
        return OnForfeit(MLManager::Instance().GetHasWonByForfeit());
    if (m_IsWatching)
    {
        PlayTape();
        CatchUp(seconds);
    }
    Meet();
    ApplyField();
    ApplyCommands();
    if (m_IsBallLive && GetResolves())
    {
        m_ClockIn -= seconds;
        if (m_ClockIn <= 0)
            SendClock();
    }
    else
        FollowClock();
    if (!m_IsWatching)
        WatchWaits(seconds);
}

// What this player chooses

void MatchLink::OnCommand(const Command& command, Driver from)
{
    MLManager&    session = MLManager::Instance();
    EventChannel& events  = session.GetEvents();
    const bool    isSelection =
        std::holds_alternative<SelectBatsmanCommand>(command) || std::holds_alternative<SelectBowlerCommand>(command);
    if (isSelection)
        AssignOwners(*m_Play.Get()->GetMatchInfo(), session.GetSeats());
    // The device that decides a ball also plays for the computer. Only his players are chosen everywhere, and alike.
    if (from != Driver::Local && (isSelection || from != Driver::Computer || !GetResolves()))
        return;
    if (const auto* step = std::get_if<DeliveryCommand>(&command); step && step->step != BowlerDeliveryState::kNone)
        events.RaiseEvent(kBowlingEvents, ToTable(*step));
    else if (const auto* side = std::get_if<BowlingSideCommand>(&command))
        events.RaiseEvent(kBowlingSideChange, { { Params[0], static_cast<std::int32_t>(side->side) } });
    else if (const auto* batsman = std::get_if<SelectBatsmanCommand>(&command))
        events.RaiseEvent(kBatsmanSelection, { { Params[0], batsman->place } });
    else if (const auto* bowler = std::get_if<SelectBowlerCommand>(&command))
        events.RaiseEvent(kBowlerSelection, { { Params[0], bowler->place } });
    else if (std::holds_alternative<FieldCommand>(command))
        SendField();
}

void MatchLink::SendField()
{
    const PresetFieldingArrangement* field = m_Play.Get()->GetPresetFieldingArrangement();
    if (!field || m_Play.Get()->GetDrivers().field == Driver::Remote || m_KnownField == field->GetField())
        return;
    m_KnownField = field->GetField();
    Protocol::IntList places;
    for (const FielderType place : m_KnownField->places)
        places.push_back(static_cast<std::int32_t>(place));
    MLManager::Instance().GetEvents().RaiseEvent(kFieldingData,
                                                 { { Params[0], static_cast<std::int32_t>(m_KnownField->mode) },
                                                   { Params[1], m_KnownField->type },
                                                   { Params[2], static_cast<std::int32_t>(m_KnownField->category) },
                                                   { Params[3], std::move(places) } });
}

void MatchLink::OnRecorded(const ReplayEntry& entry)
{
    if (m_Play.Get()->GetIsReplay() || !GetResolves())
        return;
    if (std::optional<RecordWire::Message> message = RecordWire::Pack(entry))
    {
        MLManager::Instance().GetEvents().RaiseEvent(message->code, std::move(message->data));
        m_ClockIn = SecondsBetweenClocks;  // it tells the time too
    }
}

void MatchLink::SendClock()
{
    m_ClockIn = SecondsBetweenClocks;
    MLManager::Instance().GetEvents().RaisePassingEvent(
        kBallClock, { { Params[0], static_cast<float>(m_Play.Get()->GetRecorder().GetSeconds()) } });
}

// What the others do

void MatchLink::OnEvent(const RoomEvent& event)
{
    const Table* data = std::get_if<Table>(&event.payload);
    if (m_Play && data && event.code == KSpecMatchData)
        OnSnapshotEvent(event, *data);
    else if (m_IsWatching)
        Tape(event);
    else
        Take(event);
}

void MatchLink::Take(const RoomEvent& event)
{
    const Table*        data   = std::get_if<Table>(&event.payload);
    const SeatedPlayer* sender = MLManager::Instance().FindSender(event);
    if (!m_Play || !data || !sender)
        return;
    const auto queue = [&](Command command) {
        if (std::ranges::count(m_Commands, sender->user, &SentCommand::user) < MostCommands)
            m_Commands.push_back({ sender->user, std::move(command) });
    };
    switch (event.code)
    {
    case kBowlingEvents:
    {
        const Protocol::Triple place = data->Get<Protocol::Triple>(Params[1]);
        return queue(DeliveryCommand{ static_cast<BowlerDeliveryState>(data->Get<std::int32_t>(Params[0])),
                                      { place[0], place[1] },
                                      static_cast<Defines::BowlingDeliveryType>(data->Get<std::int32_t>(Params[2])),
                                      data->Get<float>(Params[3]),
                                      data->Get<float>(Params[4]) });
    }
    case kBowlingSideChange: return queue(BowlingSideCommand{ static_cast<BowlingSide>(data->Get<std::int32_t>(Params[0])) });
    case kBatsmanSelection: return queue(SelectBatsmanCommand{ data->Get<std::int32_t>(Params[0]) });
    case kBowlerSelection: return queue(SelectBowlerCommand{ data->Get<std::int32_t>(Params[0]) });
    case kFieldingData:
    {
        const auto   places = data->Get<Protocol::IntList>(Params[3]);
        FieldSetting field{ .mode     = static_cast<PresetFieldingMode>(data->Get<std::int32_t>(Params[0])),
                            .type     = data->Get<std::int32_t>(Params[1]),
                            .category = static_cast<FieldingMode>(data->Get<std::int32_t>(Params[2])) };
        for (std::size_t i = 0; i < std::min(places.size(), field.places.size()); ++i)
            field.places[i] = static_cast<FielderType>(places[i]);
        if (GetIsValid(field))
            m_FieldsToSet[sender->user] = field;
        return;
    }
    default: return TakeDecision(*sender, event, *data);
    }
}

// Only one device decides a ball.
void MatchLink::TakeDecision(const SeatedPlayer& sender, const RoomEvent& event, const Table& data)
{
    GamePlayController& play = *m_Play.Get();
    if (play.GetIsReplay() || !GetIsDecider(play, sender))
        return;
    if (event.code == kBallClock)
    {
        if (const float* seconds = data.Find<float>(Params[0]); seconds && std::isfinite(*seconds))
            m_KnownSeconds = std::max(m_KnownSeconds, *seconds);
        return;
    }
    if (play.GetRecorder().GetRecord().entries.size() >= MostEntries)
        return;
    if (std::optional<ReplayEntry> entry = RecordWire::Unpack(data))
    {
        m_KnownSeconds = std::max(m_KnownSeconds, static_cast<float>(entry->seconds));
        play.GetRecorder().Receive(std::move(*entry));
    }
}

bool MatchLink::GetIsDue(const Command& command) const
{
    const MatchInfo* match = m_Play.Get()->GetMatchInfo();
    if (!match || m_Play.Get()->GetIsReplay())
        return false;
    // The toss makes the match anew.
    const MatchFlow& flow       = m_Play.Get()->GetFlow();
    const bool       isChoosing = flow.GetIsInPlay() && flow.GetStoppage() < Stoppage::Rain;
    if (std::holds_alternative<SelectBatsmanCommand>(command))
        return !match->isBatsmanSelected && isChoosing;
    if (std::holds_alternative<SelectBowlerCommand>(command))
        return !match->isBowlerSelected && isChoosing;
    return m_IsArmed;
}

bool MatchLink::GetIsOwner(const std::string& user, Role role) const
{
    const RoleOwners    owners = GetOwners(*m_Play.Get());
    const SeatedPlayer* owner  = owners.Get(role);
    owner                      = owner ? owner : owners.GetDecider();
    return owner && owner->user == user;
}

// Other players may be a few seconds ahead: their choices wait until play here has come to them. Each player's come in their order,
// and hold up nobody else's.
void MatchLink::ApplyCommands()
{
    const auto isNext = [this](const SentCommand& sent) {
        return GetIsDue(sent.command) && &*std::ranges::find(m_Commands, sent.user, &SentCommand::user) == &sent;
    };
    for (auto next = std::ranges::find_if(m_Commands, isNext); next != m_Commands.end();
         next      = std::ranges::find_if(m_Commands, isNext))
    {
        const SentCommand sent = std::move(*next);
        m_Commands.erase(next);
        const Role role = std::visit([](const auto& command) { return command.Sender; }, sent.command);
        if (!GetIsOwner(sent.user, role))
            continue;
        m_Play.Get()->GetCommands().Push(sent.command, Driver::Remote);
        if (!std::holds_alternative<DeliveryCommand>(sent.command))
            return;  // a selection is carried out before the next command is looked at
    }
}

// The next over's bowler may have set his field before the last over has ended here.
void MatchLink::ApplyField()
{
    const GamePlayController&  play  = *m_Play.Get();
    PresetFieldingArrangement* field = play.GetPresetFieldingArrangement();
    if (m_FieldsToSet.empty() || !field || m_IsBallLive || play.GetIsReplay() || play.GetDrivers().field != Driver::Remote)
        return;
    const auto sent =
        std::ranges::find_if(m_FieldsToSet, [this](const auto& one) { return GetIsOwner(one.first, Role::Field); });
    if (sent == m_FieldsToSet.end())
        return;
    m_KnownField = sent->second;
    m_FieldsToSet.erase(sent);
    field->SetField(*m_KnownField);
}

void MatchLink::FollowClock()
{
    GameManager* game = GameManager::Instance();
    if (!game || !m_IsBallLive || m_Play.Get()->GetIsReplay())
        return;
    const float lead = m_KnownSeconds - static_cast<float>(m_Play.Get()->GetRecorder().GetSeconds());
    if (!m_Outcome && lead < ComfortableLead / 4 && m_Play.Get()->GetRecorder().GetSecondsSinceRelease() > 0)
        m_StoppedSeconds += MLManager::Instance().GetRealSeconds();
    game->SetPlaybackSpeed(m_Outcome             ? 1
                           : lead > TooFarBehind ? CatchUpSpeed
                                                 : std::clamp(lead / ComfortableLead, SlowestShow, 1.0f));
}

// Where all are one

// Everything that chance decides from here on is the same on all devices.
void MatchLink::TakeNextValues(const RoleValues& values)
{
    m_NextValues = values;
    m_Play.Get()->SetRandomisers(values);
    Random::Play().SetSeed(std::bit_cast<std::uint32_t>(values.ball) ^
                           (std::uint64_t(std::bit_cast<std::uint32_t>(values.bowler)) << 32));
}

void MatchLink::ShareOutcome(Resume resume)
{
    GamePlayController& play = *m_Play.Get();
    m_IsBallLive             = false;
    if (GameManager* game = GameManager::Instance())
        game->SetPlaybackSpeed(1);
    if (GetResolves())
    {
        const RoleValues next = createRandomisers(Random::Play());
        MLManager::Instance().SetLocalUserState(MLState::kResetGamePlayCycle,
                                                RecordWire::PackOutcome({ play.GetBallOutcome(), next }));
        TakeNextValues(next);
        return resume();
    }
    m_WaitsForOutcome = resume;
    if (!m_Outcome)
        return;
    const auto [outcome, next] = *std::exchange(m_Outcome, {});
    play.GetBallOutcome()      = outcome;
    TakeNextValues(next);
    std::exchange(m_WaitsForOutcome, {})->operator()();
}

void MatchLink::OnMLEnterState(const SeatedPlayer& player, const Table& data)
{
    const int state = data.Get<std::int32_t>(RAISE_EVENT_GAME_STATE);
    if (!m_Play)
        return;
    if (state == static_cast<int>(MLState::kGamePlay))
    {
        // He can't be further: he would have waited. Only a game that comes back doesn't know its ball yet.
        const int most          = m_WaitsForSnapshot ? std::numeric_limits<int>::max() : m_Ball + 1;
        m_Meetings[player.user] = { std::min(data.Get<std::int32_t>(BallNumber), most), data.Get<std::int32_t>(ScoreSoFar) };
    }
    else if (state == static_cast<int>(MLState::kResetGamePlayCycle) && GetIsDecider(*m_Play.Get(), player))
        if (const std::optional<RecordWire::Outcome> outcome = RecordWire::UnpackOutcome(data))
        {
            m_Outcome = outcome;
            if (m_WaitsForOutcome)
                ShareOutcome(*m_WaitsForOutcome);
        }
    Meet();
}

// Before which ball another player stands
int MatchLink::GetBall(const std::string& user) const
{
    const auto meeting = m_Meetings.find(user);
    return meeting == m_Meetings.end() ? -1 : meeting->second.ball;
}

// Whose score card isn't this device's
const SeatedPlayer* MatchLink::FindDiffering() const
{
    const auto found = std::ranges::find_if(
        m_Meetings, [this](const auto& meeting) { return meeting.second.ball == m_Ball && meeting.second.score != m_Score; });
    return found == m_Meetings.end() ? nullptr : MLManager::Instance().GetSeats().Find(found->first);
}

void MatchLink::Meet()
{
    if (m_IsWatching && m_WaitsToMeet)
        return std::exchange(m_WaitsToMeet, {})->operator()();
    // The next ball would end a pause.
    const auto& remotes = MLManager::Instance().GetRemotePlayers();
    if (!m_WaitsToMeet || m_Play.Get()->GetIsGamePaused() ||
        std::ranges::any_of(remotes, [this](const auto& remote) { return GetBall(remote.first) < m_Ball; }))
        return;
    if (FindDiffering())
        return Resync();
    std::exchange(m_WaitsToMeet, {})->operator()();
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
    m_HasEntered = true;
    if (MLManager::Instance().GetIsReturning() || m_IsWatching)
    {
        m_WaitsForSnapshot = resume;
        return;
    }
    m_WaitsToMeet = resume;
    MLManager::Instance().SetLocalUserState(MLState::kGamePlay, MakeMeeting());
    Meet();
}

int MatchLink::GetBallOf(const Table& meeting)
{
    return meeting.Get<std::int32_t>(BallNumber);
}

Table MatchLink::MakeMeeting() const
{
    return { { BallNumber, m_Ball }, { ScoreSoFar, m_Score } };
}

void MatchLink::MeetBeforeBall(Resume resume)
{
    if (m_Play.Get()->GetMatchInfo())
        AssignOwners(*m_Play.Get()->GetMatchInfo(), MLManager::Instance().GetSeats());
    SendField();
    ++m_Ball;
    m_KnownSeconds = 0;
    m_IsUnscored   = false;
    m_Outcome.reset();
    m_Commands.clear();  // what is left of the last ball would hold up this one's
    m_WaitedSeconds = m_IdleSeconds = 0;
    const MatchInfo* match          = m_Play.Get()->GetMatchInfo();
    m_Score                         = match ? GetScoreMark(*match) : 0;
    m_WaitsToMeet                   = resume;
    MLManager::Instance().SetLocalUserState(MLState::kGamePlay, MakeMeeting());
    Meet();
}

const SeatedPlayer* MatchLink::FindAwaited() const
{
    const MatchSeats&         seats = MLManager::Instance().GetSeats();
    const GamePlayController& play  = *m_Play.Get();
    if (m_WaitsToMeet)
    {
        for (const SeatedPlayer& player : seats.GetPlayers())
            if (player.user != seats.GetOwnUser() && GetBall(player.user) < m_Ball)
                return &player;
        if (const SeatedPlayer* player = FindDiffering())
            return player;
        return seats.Find(seats.GetOwnUser());  // a pause here holds the others up
    }
    if (const SeatedPlayer* player = GetComponent<OnlineToss>()->FindAwaited())
        return player;
    const MatchInfo* match  = play.GetMatchInfo();
    const RoleOwners owners = GetOwners(play);
    if (m_WaitsForOutcome || (m_IsBallLive && !m_Outcome))
        return owners.GetDecider();
    if (m_IsArmed)
        return owners.bowler ? owners.bowler : owners.GetDecider();
    if (!match || m_IsBallLive || (match->isBatsmanSelected && match->isBowlerSelected))
        return nullptr;
    return match->isBatsmanSelected ? owners.bowler : owners.striker;
}

const char* MatchLink::DescribeWait(const SeatedPlayer* awaited) const
{
    const MatchSeats& seats = MLManager::Instance().GetSeats();
    const MatchInfo*  match = m_Play.Get()->GetMatchInfo();
    const bool isChoosing   = match && !m_WaitsToMeet && !m_IsBallLive && !m_IsArmed && m_Play.Get()->GetFlow().GetIsInPlay();
    if (isChoosing && !match->isBatsmanSelected && seats.GetPlayers().size() > 2)
        return match->isOpenerSelected ? "WAITING FOR OTHER PLAYER TO SELECT A BATSMAN."
                                       : "WAITING FOR OTHER PLAYER TO SELECT STRIKER BATSMAN.";
    if (isChoosing && (!match->isBatsmanSelected || !match->isBowlerSelected))
        return seats.GetPlayers().size() > 2 ? "WAITING FOR OTHER PLAYER..." : "PLEASE WAIT FOR OPPONENT'S INPUT...";
    return awaited && seats.GetIsOnOwnSide(awaited->user) ? "WAITING FOR YOUR PARTNER..." : "WAITING FOR YOUR OPPONENT...";
}

// No wait for another player is without an end, also while he pauses in the middle of a ball. His device counts the same
// seconds against him, so that all come to one verdict.
void MatchLink::WatchWaits(float seconds)
{
    MLManager& session = MLManager::Instance();
    if (!session.GetAreAllHere())
        return;

    GamePlayController& play      = *m_Play.Get();
    const SeatedPlayer* own       = session.GetSeats().Find(session.GetSeats().GetOwnUser());
    const SeatedPlayer* awaited   = FindAwaited();
    const bool          isWaiting = awaited && awaited != own;
    const bool          isShowing = m_IsBallLive && !GetResolves() && !m_Outcome;
    m_WaitedSeconds               = isWaiting ? m_WaitedSeconds + seconds : 0;
    const bool isStalled          = isShowing && m_KnownSeconds <= play.GetRecorder().GetSeconds();
    m_StalledSeconds              = isStalled ? m_StalledSeconds + seconds : 0;

    // The toss and the bowler's card say themselves who is awaited.
    const bool isSelfEvident = m_IsArmed || GetComponent<OnlineToss>()->FindAwaited();
    const bool isToldOf = isShowing ? m_StalledSeconds > WaitIsToldFrom : m_WaitedSeconds > WaitIsToldFrom && !isSelfEvident;
    if (isToldOf != std::exchange(m_IsShowingWait, isToldOf))
        CommonUIHandler::Instance().SetMLInfoActive(isToldOf, DescribeWait(awaited), false);
    if (m_WaitedSeconds > session.GetPatience().GetPlay())
        return session.Forfeit(!session.GetSeats().GetIsOnOwnSide(awaited->user));

    const bool areOthersAhead =
        std::ranges::any_of(m_Meetings, [this](const auto& meeting) { return meeting.second.ball > m_Ball; });
    m_IdleSeconds = awaited == own || (!isWaiting && areOthersAhead) ? m_IdleSeconds + seconds : 0;
    if (m_IdleSeconds > session.GetPatience().GetOwnPlay())
        return session.Forfeit(false);
}

// Each may now leave when he has seen enough.
void MatchLink::OnMatchEnded()
{
    Log::Info(fmt::format("Balls in the air stood still here, for want of their record, for {:.1f} s.", m_StoppedSeconds));
    m_IsOver = true;
    if (m_IsShowingWait)
        CommonUIHandler::Instance().SetMLInfoActive(false);
    MLManager::Instance().SetLocalUserState(MLState::kGameEnd);
}

void MatchLink::OnForfeit(bool isWon)
{
    BreakOff(isWon ? MatchResult::Won : MatchResult::Lose);
}

void MatchLink::BreakOff(MatchResult result)
{
    if (!m_HasEntered || std::exchange(m_IsOver, true))
        return;
    if (GameManager* game = GameManager::Instance())
    {
        game->UserMatchResult = result;
        game->isGameForfeited = result != MatchResult::None;
    }
    CommonUIHandler::Instance().SetMLInfoActive(false);
    if (m_Play)
        m_Play.Get()->SetGamePaused(true, true);
    EventManager::TriggerEvent(GameEvents::SHOW_MULTIPLAYER_GRATIFICATION);
}
