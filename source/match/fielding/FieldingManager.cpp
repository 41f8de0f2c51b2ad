/*
 * Runs the fielding side through one ball. SetBallData gets a ChasePlan for the ball's path,
 * stores who meets the ball and where, gives every player his task, and informs the batsmen and
 * the listeners of MatchEvents. The players report back through OnBallCollection, OnThrow,
 * OnBallKept and ClaimCatch, which move the marker and settle the outcome. The current chase lives
 * in m_Taker, m_Marked and m_SimulatedBallData, and Reset clears it before the next ball.
 */
#include "match/fielding/FieldingManager.h"

#include "core/defines/Constants.h"
#include "data/tables/GameDataReader.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/GameSpeed.h"
#include "engine/time/Scheduler.h"
#include "match/ball/Ball.h"
#include "match/ball/BallContact.h"
#include "match/batting/BatsmanController.h"
#include "match/batting/Dismissals.h"
#include "match/fielding/FielderController.h"
#include "match/fielding/FieldingBowler.h"
#include "match/fielding/FieldingSounds.h"
#include "match/fielding/KeeperController.h"
#include "match/fielding/ReturnChoice.h"
#include "match/gameplay/Drivers.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchVisibility.h"
#include "match/gameplay/ReplayData.h"
#include "match/umpiring/UmpireController.h"

REFLECT(FieldingManager)
{
    HookOrder(1);  // after PresetFieldingArrangement, which reads the tables
    Base<Component>();
    FIELD(fielderDelayInnerCircle);
    FIELD(fielderDelayOuterCircle);
    FIELD(m_ArrowPointer);
}

namespace
{
GamePlayController& GetPlay()
{
    return *GamePlayController::Instance();
}

// Zero stands for no risk: no match, no batsmen or a dead ball. The two public questions built on
// it then both answer false.
float GetSecondsAtRisk()
{
    const GamePlayController* play    = GamePlayController::Instance();
    const BatsmanController*  batsmen = play ? play->GetBatsmanController() : nullptr;
    return batsmen && !play->GetIsBallDead() ? batsmen->GetSecondsAtRisk() : 0;
}

bool GetIsOneOfNine(const FielderControllerBase* player)
{
    return player && player->GetFieldPlayer().role == FieldPlayer::Role::Fielder;
}
}

void FieldingManager::OnCreate()
{
    for (FielderController* fielder : GetGameObject().GetAllBelow<FielderController>())
        m_Fielders.emplace_back(fielder);
}

void FieldingManager::OnStart()
{
    m_Keeper = GameObject::FindFirst<KeeperController>();
    m_Bowler = GameObject::FindFirst<FieldingBowler>();
    // From here on the marker is under the keeper, until a later event moves or clears it.
    MatchEvents::Get().onBallPassed.Add(*this, [this](const BallPassed&) { m_Marked = m_Keeper.Get(); });
}

void FieldingManager::OnLateFrame()
{
    constexpr float AboveGrass = 0.05f;

    GameObject* marker = m_ArrowPointer.Get();
    if (!marker)
        return;
    marker->SetActive(m_Marked && !GetPlay().GetIsReplay() && !GetPlay().GetVisibility().GetIsHidden(Sight::PitchCursor));
    if (m_Marked)
        marker->GetTransform().SetPosition(m_Marked.Get()->GetFieldPlayer().place + Up * AboveGrass);
}

// Handles that no longer resolve are left out, so an index into the result counts only the
// fielders that still exist. Reset and Send both work with such indices.
std::vector<FielderController*> FieldingManager::GetFielders() const
{
    std::vector<FielderController*> fielders;
    for (const Handle<FielderController>& handle : m_Fielders)
        if (FielderController* fielder = handle.Get())
            fielders.push_back(fielder);
    return fielders;
}

std::vector<FielderControllerBase*> FieldingManager::GetAll() const
{
    // The order is part of the contract: first the fielders as GetFielders lists them, then the
    // keeper, then the bowler. ChasePlan names players by their index in this list, and Send uses
    // the same index for the fielders alone.
    const std::vector<FielderController*> fielders = GetFielders();
    std::vector<FielderControllerBase*>   all(fielders.begin(), fielders.end());
    for (const bool isAtKeepersEnd : { true, false })
        if (StumpsGuard* guard = GetGuard(isAtKeepersEnd))
            all.push_back(guard);
    return all;
}

StumpsGuard* FieldingManager::GetGuard(bool isAtKeepersEnd) const
{
    // The cast gives both branches one type. The result is null if that guard was not found.
    return isAtKeepersEnd ? static_cast<StumpsGuard*>(m_Keeper.Get()) : m_Bowler.Get();
}

std::vector<Vector3> FieldingManager::GetPlacesInTheMiddle() const
{
    std::vector<Vector3> places;
    const auto           add = [&](const GameObject* person) {
        if (person)
            places.push_back(person->GetTransform().GetPosition());
    };
    if (const BatsmanController* batsmen = GetPlay().GetBatsmanController())
    {
        add(batsmen->GetOnStrikeBatsmanGameobject());
        add(batsmen->GetOnNonStrikeBatsmanGameobject());
    }
    if (const UmpireController* umpires = GetPlay().GetUmpireController())
    {
        add(umpires->GetUmpireObject(UmpireType::kBowlingEnd));
        add(umpires->GetUmpireObject(UmpireType::kSquareLeg));
    }
    for (const bool isAtKeepersEnd : { true, false })
        if (const StumpsGuard* guard = GetGuard(isAtKeepersEnd))
            add(&guard->GetBody().GetOwner());
    return places;
}

const TakeBook& FieldingManager::GetTakes()
{
    // The tables are read on the first call only; the flag is already set when the reading starts,
    // and later calls return the stored book.
    if (!std::exchange(m_HasTakes, true))
        m_Takes = { FielderTakes::OfFielders(GameDataReader::Instance()), FielderTakes::OfKeeper(GameDataReader::Instance()) };
    return m_Takes;
}

// Steps through the enum values from kIdle_v1 to kIdle_v10 and then starts again, so everything
// between these two must be an idle. Reset leaves idleIndex alone, and the rotation carries on
// from ball to ball.
FielderAnimation FieldingManager::TakeNextIdle()
{
    constexpr int First = static_cast<int>(FielderAnimation::kIdle_v1), Last = static_cast<int>(FielderAnimation::kIdle_v10);

    return static_cast<FielderAnimation>(First + std::exchange(idleIndex, (idleIndex + 1) % (Last - First + 1)));
}

bool FieldingManager::GetAreBatsmenRunning()
{
    return GetSecondsAtRisk() > 0;
}

bool FieldingManager::GetIsDirectHitWorthIt()
{
    // With 0.8 seconds at risk the batsmen count as running, but a direct hit isn't worth it; with
    // 1.2 seconds it is.
    constexpr float QuickestHit = 1;  // from the pick-up: a batsman who is home by then is safe
    return GetSecondsAtRisk() > QuickestHit;
}

bool FieldingManager::GetIsFreeHit()
{
    // Without match info the answer is false, and the same holds for GetIsOnline.
    return GetPlay().GetMatchInfo() && GetPlay().GetMatchInfo()->isFreehit;
}

bool FieldingManager::GetIsOnline()
{
    return GetPlay().GetMatchInfo() && GetPlay().GetMatchInfo()->laws.isOnline;
}

void FieldingManager::Reset()
{
    m_Taker                   = nullptr;
    m_Marked                  = nullptr;
    isCloseInFielderActivated = false;
    m_SimulatedBallData       = {};
    // The routine may still be waiting for the ball to pass the keeper. Left running, it would
    // tell the batsmen about the previous ball.
    Scheduler::Get().Stop(m_TellingBatsmen);

    const RoleValues&                     values   = GetPlay().GetRecorder().GetValues();
    const std::vector<FielderController*> fielders = GetFielders();
    for (std::size_t i = 0; i < fielders.size(); ++i)
        fielders[i]->Reset(values.fielders.at(i));
    if (KeeperController* keeper = m_Keeper.Get())
        keeper->Reset(values.keeper);
    // The bowler has no index of his own here: he takes the last entry of the fielders' values.
    if (FieldingBowler* bowler = m_Bowler.Get())
        bowler->Reset(values.fielders.back());
}

void FieldingManager::OnBowlingStarted()
{
    for (FielderControllerBase* player : GetAll())
        player->OnBowlingStarted();
}

ChaseSituation FieldingManager::GetSituation() const
{
    constexpr int MostAtShortLeg = 2;  // of silly point and short leg, in an innings of a player's side

    // ClaimCatch counts these catches. After the second one isShortLegSpent becomes true for the
    // rest of the innings, unless the computer drives the field.
    const MatchInfo* match = GetPlay().GetMatchInfo();
    // There must be a ball at this point; SetBallData has returned already if there is none.
    const Ball&      ball  = *GetPlay().GetBallController();
    return { .fielderDelayInnerCircle = fielderDelayInnerCircle,
             .fielderDelayOuterCircle = fielderDelayOuterCircle,
             .isOffBat                = ball.GetHasHitBat(),
             .isSpinner               = match && match->GetCurrentBowler() && match->GetCurrentBowler()->GetIsSpinner(),
             .isComputerBatting       = match && !GetIsOnline() && GetPlay().GetDrivers().striker == Driver::Computer,
             .isShortLegSpent         = match && GetPlay().GetDrivers().field != Driver::Computer &&
                                match->GetInnings().sillyPointOrShortLegCatches >= MostAtShortLeg,
             .isOnline = GetIsOnline() };
}

void FieldingManager::SetBallData()
{
    const Ball* ball = GetPlay().GetBallController();
    // Without a path nothing is planned, and the taker and the marker stay as they were.
    if (!ball || ball->GetPath().GetIsEmpty())
        return;
    // Taken once and handed on to the later steps, because the indices in the plan are valid only
    // for this very list.
    const std::vector<FielderControllerBase*> players = GetAll();

    // The plan goes through the recorder as one of the ball's decisions, so a replay applies the
    // recorded plan and doesn't work out a new one.
    const ChasePlan plan = GetPlay().GetRecorder().Decide([&] {
        std::vector<FieldPlayer> places;
        for (const FielderControllerBase* player : players)
            places.push_back(player->GetFieldPlayer());
        return PlanChase(places, ball->GetPath(), GetTakes(), GetSituation());
    });
    // This must come first: the steps below read m_Taker, the meeting point and the close-in flag,
    // which are all set here.
    NoteMeeting(plan, players);
    Send(plan, players);
    ManStumps(plan);
    // A new contact of the ball replaces the message about the last one.
    Scheduler::Get().Stop(m_TellingBatsmen);
    m_TellingBatsmen = Scheduler::Get().Start(
        TellBatsmen(), { .segment = Segment::FixedStep, .layer = Defines::GAMEPLAY, .owner = &GetGameObject() });
    Announce(plan);
}

void FieldingManager::NoteMeeting(const ChasePlan& plan, const std::vector<FielderControllerBase*>& players)
{
    const std::vector<SimulatedBallData>& points = GetPlay().GetBallController()->GetPath().GetPoints();
    m_Taker                                      = plan.taker ? players.at(*plan.taker) : nullptr;
    m_Marked                                     = m_Taker;
    // Without a taker, or with an index beyond the path, the last point of the path serves as the
    // meeting point. The path is known not to be empty.
    m_SimulatedBallData = plan.taker && plan.gathering.index < points.size() ? points[plan.gathering.index] : points.back();
    // The ball can reach the point before the fielder has it. If it gets there at 1.2 seconds and
    // is taken at 1.5, the stored time is 1.5.
    m_SimulatedBallData.time  = std::max(m_SimulatedBallData.time, plan.gathering.takeTime);
    isCloseInFielderActivated = plan.isCloseIn;
}

void FieldingManager::Send(const ChasePlan& plan, const std::vector<FielderControllerBase*>& players)
{
    const BallPath&                       path     = GetPlay().GetBallController()->GetPath();
    const std::vector<FielderController*> fielders = GetFielders();
    // The taker is the one player who doesn't get the watching state, as he is about to be given
    // the gathering.
    for (FielderControllerBase* player : players)
        player->SetIsWatchingBall(player != m_Taker.Get());
    for (std::size_t i = 0; i < fielders.size(); ++i)
    {
        // Here i runs over the fielders only. It still matches the plan's numbering because they
        // come first in GetAll.
        const auto support   = std::ranges::find(plan.supports, i, &ChasePlan::Support::player);
        const bool isPlanned = support != plan.supports.end();
        const bool isLeaving = isPlanned && support->isLeaving;
        const bool isMissing = plan.miss && plan.miss->player == i;
        // Free are those with no part in taking or missing the ball, who haven't dropped it, and
        // who have no support task or one that is leaving. If nobody takes the ball, plan.taker is
        // empty, which differs from every i, so this test excludes no one.
        const bool isFree    = plan.taker != i && !isMissing && !fielders[i]->GetHasDropped() && (!isPlanned || isLeaving);
        const auto gap       = isFree ? FindGapBeside(fielders[i]->GetFieldPlayer(), path, plan) : std::nullopt;
        // The order decides between tasks. A leaving supporter chases in vain if there is a gap
        // for him and supports otherwise. A fielder who has dropped the ball and has no planned
        // task gets no new order.
        if (gap)
            fielders[i]->ChaseInVain(*gap, isLeaving);
        else if (isPlanned)
            fielders[i]->Support(*support);
        else if (isMissing)
            fielders[i]->Miss(*plan.miss);
        else if (isFree)
            fielders[i]->PlaySettleAnimation();
    }
    // Done outside the loop, because the taker may also be the keeper or the bowler, whom the loop
    // doesn't visit.
    if (m_Taker)
        m_Taker.Get()->ActivateFielder(plan.gathering);
}

// Keeper and bowler go to their stumps for a throw, and the umpire moves to judge it.
void FieldingManager::ManStumps(const ChasePlan& plan)
{
    const Ball& ball     = *GetPlay().GetBallController();
    // A throw is expected only from one of the nine, and not if he is close in or the ball will
    // hit the stumps by itself.
    const bool  isThrown = GetIsOneOfNine(m_Taker.Get()) && !isCloseInFielderActivated && !plan.willHitStumps;
    for (const bool isAtKeepersEnd : { true, false })
    {
        StumpsGuard* guard = GetGuard(isAtKeepersEnd);
        if (!guard || guard == m_Taker.Get())
            continue;
        // After the ball has hit a body the guards stand down, even if a fielder will pick it up.
        if (isThrown && !ball.GetHitBody())
            guard->MoveToStumps(GetBallFielderIntersectionPoint());
        else
            guard->StandDown();
    }
    // Asked after the loop, when the bowler has had his orders. He makes way if one of the nine
    // fields the ball or nobody does, but not if he or the keeper takes it.
    if (FieldingBowler* bowler = m_Bowler.Get();
        bowler && !bowler->GetIsReadyForThrow() && (!m_Taker || GetIsOneOfNine(m_Taker.Get())))
        bowler->MakeWay();
    if (UmpireController* umpires = GetPlay().GetUmpireController(); umpires && isThrown && !GetPlay().GetBallOutcome().isBye)
        umpires->GoAsideForRunOut(GetBallFielderIntersectionPoint());
}

// When and where the ball will be fielded. For the keeper and the bowler the batsmen don't run. If nobody can stop the ball,
// the batsmen don't know that yet.
Routine FieldingManager::TellBatsmen()
{
    constexpr float UnfieldedSeconds = 2, SecondsToPads = 0.1f;
    constexpr float PastKeeper = 4;  // metres

    // After an inside edge the ball may still hit the pads, so the striker waits a moment.
    const Ball& ball = *GetPlay().GetBallController();
    if (ball.GetBatCollisionType() == BatCollisionType::INSIDE_EDGE)
        co_await Seconds(SecondsToPads);

    // With no taker and no boundary there will be no collection to end the ball, so the signal is
    // requested here, with a delay of two seconds.
    if (!m_Taker && !ball.GetPath().GetBoundaryCrossing())
        GetPlay().ShowUmpireSignalOnBallCollection(UnfieldedSeconds, false);
    BatsmanController* batsmen = GetPlay().GetBatsmanController();
    if (!batsmen)
        co_return;
    batsmen->OnBallHit(!m_Taker, ball.GetIsThinEdge());
    // The keeper or the bowler has the ball, so the run controls go and the running is never
    // started.
    if (m_Taker && !GetIsOneOfNine(m_Taker.Get()))
        co_return batsmen->HideUIRBWControls();

    // After a thin edge the batsmen wait until the ball has beaten the keeper.
    const KeeperController* keeper       = m_Keeper.Get();
    // With the keeper at z = 12 the limit is 16. A thin edge to be fielded at z = 40 holds the
    // batsmen back until the ball has passed 16; one fielded at z = 10 doesn't. Without a keeper
    // there is no wait, and the 0 is not used.
    const float             beaten       = keeper ? keeper->GetRootPosition().z + PastKeeper : 0;
    const bool              isFromKeeper = keeper && ball.GetIsThinEdge() && GetBallFielderIntersectionPoint().z > beaten;
    // Checked again on every pass. If the ball never gets that far, Reset or a new contact stops
    // the routine.
    while (isFromKeeper && ball.GetPosition().z < beaten)
        co_await NextPass();
    batsmen->InitiateAIRBW(m_SimulatedBallData, isFromKeeper, ball.getBallTraveledTime());
}

void FieldingManager::Announce(const ChasePlan& plan)
{
    constexpr float SecondsToGasp = 0.4f;  // the crowd reacts only after it has seen where the ball goes

    const Ball&                  ball    = *GetPlay().GetBallController();
    const BatsmanController*     batsmen = GetPlay().GetBatsmanController();
    const FielderControllerBase* taker   = m_Taker.Get();
    const bool                   isCatch = taker && plan.gathering.isCatch && ball.GetHasHitBat();
    // Early and other poor timings count as mistimed; PERFECT and LATE don't. The gasp also needs
    // a lofted shot that can be caught.
    const bool isMistimed = ball.GetShotTiming() != ShotTiming::PERFECT && ball.GetShotTiming() != ShotTiming::LATE;
    if (isCatch && isMistimed && batsmen && batsmen->GetCurrentShotType() == Defines::ShotType::Loft)
        PlayFieldSound(SoundEventID::SFX_CatchOut, SecondsToGasp);
    // An id of 0 means that nobody takes the ball. The test of taker in front of each comparison
    // keeps a null taker from matching a guard that doesn't exist.
    MatchEvents::Get().onChasePlanned.Call({ .fielderId = taker ? taker->GetFielderStats().ID : 0,
                                             .place     = GetBallFielderIntersectionPoint(),
                                             .isCatch   = isCatch,
                                             .isKeeper  = taker && taker == GetGuard(true),
                                             .isBowler  = taker && taker == GetGuard(false),
                                             .isCloseIn = isCloseInFielderActivated,
                                             .seconds   = m_SimulatedBallData.time });
}

// The keeper and the bowler still run to their stumps.
void FieldingManager::OnBallCollection(const FielderControllerBase& sender, bool isCatch)
{
    // This includes the sender if he is one of the nine, so StopBallChase must be harmless for the
    // fielder who has just taken the ball.
    for (FielderController* fielder : GetFielders())
        fielder->StopBallChase();
    for (FielderControllerBase* player : GetAll())
        player->SetIsWatchingBall(false);
    // The marker stays on the fielder only while a throw matters: no catch, one of the nine has
    // the ball, and the batsmen are at risk.
    if (isCatch || !GetIsOneOfNine(&sender) || !GetAreBatsmenRunning())
        m_Marked = nullptr;
    // Ends the slow motion of the chase.
    if (!GetPlay().GetIsGamePaused())
        GameSpeed::Get().SetTimeScale(1);
    MatchEvents::Get().onBallTaken.Call({ .fielderId = sender.GetFielderStats().ID,
                                          .place     = sender.GetBallInHandPosition(),
                                          .isCatch   = isCatch,
                                          .isKeeper  = &sender == GetGuard(true) });
}

void FieldingManager::OnThrow(Vector3 from, ThrowType type)
{
    // The marker moves to the receiver only if he is ready, and otherwise disappears. The
    // thrower's position is passed to the guard in both cases.
    StumpsGuard* guard = GetGuard(GetIsAtKeepersEnd(type));
    m_Marked           = guard && guard->GetIsReadyForThrow() ? guard : nullptr;
    if (guard)
        guard->fielderPositionWhoHasThrownTheBallTowardsWicket = from;
}

void FieldingManager::OnBallKept()
{
    m_Marked = nullptr;
}

bool FieldingManager::ClaimCatch(const FielderControllerBase& catcher, BattingStatus how)
{
    constexpr float FieldersSignalDelay = 3.5f, BowlersSignalDelay = 2;

    BallOutcome& outcome = GetPlay().GetBallOutcome();
    // Nothing has been changed before this test, so a refused catcher can simply play on. A free
    // hit is judged like a no-ball.
    if (!outcome.isHit || !GetIsOutPossible(how, outcome.isWideBall, outcome.isNoBall || GetIsFreeHit()))
        return false;
    outcome.outEvent = how;
    outcome.caughtBy = catcher.GetFielderStats().ID;
    // Feeds isShortLegSpent in GetSituation.
    if (MatchInfo* match = GetPlay().GetMatchInfo(); match && GetIsHelmetFielder(catcher.GetFieldPlayer().type))
        ++match->GetInnings().sillyPointOrShortLegCatches;
    if (BatsmanController* batsmen = GetPlay().GetBatsmanController())
    {
        batsmen->SetRBWBatsmenCrossedMidPitch();
        batsmen->HideUIRBWControls();
        batsmen->PlayBatsmanAnim(BatsmanAnimation::kBatsmanWalkAfterOut, 0, true);
    }
    // Reaches the catcher too, so his own code needn't start a celebration after a successful
    // claim.
    PlayWicketCelebrationAnim(&catcher.GetGameObject());
    const bool isBowlers = how == BattingStatus::kCaughtAndBowled;
    GetPlay().ShowUmpireSignalOnBallCollection(isBowlers ? BowlersSignalDelay : FieldersSignalDelay, false);
    return true;
}

void FieldingManager::PlayAppealAnimation(BattingStatus appeal)
{
    m_Marked = nullptr;
    PlayFieldSound(SoundEventID::SFX_LbwOut);
    for (FielderControllerBase* player : GetAll())
        player->PlayAppealAnimation(appeal);
}

void FieldingManager::PlayWicketCelebrationAnim(const GameObject* wicketTaker)
{
    m_Marked = nullptr;
    // Watching ends before the celebration starts, for keeper and bowler as well.
    for (FielderControllerBase* player : GetAll())
    {
        player->SetIsWatchingBall(false);
        player->PlayWicketCelebrationAnim(wicketTaker);
    }
}

void FieldingManager::PlayResetIdleAnimation()
{
    // Only the nine settle; the keeper and the bowler keep their current movement.
    for (FielderController* fielder : GetFielders())
        fielder->PlaySettleAnimation();
}
