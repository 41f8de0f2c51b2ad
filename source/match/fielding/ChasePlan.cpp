#include "match/fielding/ChasePlan.h"

#include "core/defines/Constants.h"
#include "core/util/MathUtilities.h"
#include "match/ball/Stumps.h"
#include "match/fielding/CatchGrid.h"

#include <algorithm>
#include <cmath>

namespace
{
using PlayerRole = FieldPlayer::Role;

constexpr float ChasingSpeed = 8, SlipsSpeed = 6;  // metres per second; slips lose time on a ball that flies past
constexpr float KeepersSpeed   = 6;                // in pads
constexpr float FlyingBall     = 10;               // metres per second: a faster ball counts as flying
constexpr float BowlerReaction = 0.5f;             // seconds; the keeper's too
constexpr float BeforeARun     = 2.5f;             // seconds, in which the batsmen can't complete one
constexpr float HardHit = 25, Surprise = 0.5f;     // metres per second, and how much later the ring then starts online

constexpr float BowlersHalfWidth = 2.5f, BowlersHalfLength = 9;  // the part of the pitch that the bowler fields

constexpr float HardestEdgeOffSpin = 15;  // metres per second, for a keeper who stands up to the stumps
constexpr int   ColumnsLeftToSlips = 6;   // of the keeper's grid, at either end

// Seconds by which a close fielder may be late for a ball
constexpr float LatestUnderHelmet = 0.04f, LatestCloseCatch = 0.1f;

constexpr float SameMeeting = 10;  // metres: nearer to the first fielder's meeting point, a second one only backs up
constexpr float BacksUpFrom = 12, StopsBeforeRope = 4, StopsAtMeeting = 1;
constexpr float LeavesRopeToOther = 10;  // metres between two fielders who follow a ball to the rope

bool GetIsDeep(Vector3 place)
{
    return MathUtilities::GetDistanceExcludingYAxis(place, Zero) > Defines::k30YardCircleDistance;
}

bool GetWillHitStumps(const BallPath& path)
{
    constexpr float HalfWidth = 0.15f, Height = 0.75f;  // of the wicket, including the ball's radius

    const std::vector<SimulatedBallData>& points = path.GetPoints();
    const auto level = std::ranges::find_if(points, [](const SimulatedBallData& ball) { return ball.pos.z >= StumpsZ; });
    return level != points.end() && level != points.begin() && std::abs(level->pos.x) <= HalfWidth && level->pos.y <= Height;
}

// A fielder, and where he would meet the ball. Without a gathering he only follows the ball to the rope.
struct Candidate
{
    std::size_t              player = 0;
    std::optional<Gathering> gathering;
    Vector3                  meeting  = Zero;
    float                    distance = 0;
};

class ChasePlanner
{
public:
    ChasePlanner(std::span<const FieldPlayer> players, const BallPath& path, const TakeBook& takes,
                 const ChaseSituation& situation)
        : m_Players(players)
        , m_Path(path)
        , m_Points(path.GetPoints())
        , m_Takes(takes)
        , m_Situation(situation)
        , m_Start(m_Points.front().pos)
        , m_Force(static_cast<float>(glm::length(m_Points.front().vel)))
    {}

    ChasePlan Plan()
    {
        m_Plan.willHitStumps = GetWillHitStumps(m_Path);
        for (std::size_t i = 0; i < m_Players.size() && !m_Plan.taker; ++i)
            if (m_Players[i].role == PlayerRole::Keeper)
                Send(i, FindEdgeTake(m_Players[i]));
            else if (m_Players[i].role == PlayerRole::Bowler)
                Send(i, FindBowlersTake(m_Players[i]));
        if (!m_Plan.taker)
        {
            SendFielders();
            SendKeeperToSlowBall();
        }
        if (m_Plan.taker && m_Plan.miss && m_Plan.gathering.takeTime < m_Plan.miss->attempt.takeTime)
            m_Plan.miss.reset();
        m_Plan.isCloseIn = GetIsCloseIn();
        return m_Plan;
    }

private:
    void Send(std::size_t player, const std::optional<Gathering>& gathering)
    {
        if (!gathering)
            return;
        m_Plan.taker     = player;
        m_Plan.gathering = *gathering;
    }

    // A player's batsmen may run, and then both wickets need a guard.
    bool GetIsCloseIn() const
    {
        return m_Situation.isComputerBatting && m_Plan.taker && m_Players[*m_Plan.taker].role == PlayerRole::Fielder &&
               MathUtilities::GetDistanceExcludingYAxis(Vector3(m_Points[m_Plan.gathering.index].pos), { 0, 0, StumpsZ }) <
                   Defines::kCloseInFielderDistance;
    }

    bool GetIsInAir(std::size_t index) const { return !m_Path.GetFirstBounce() || index < m_Path.GetFirstBounceIndex(); }

    // The point at which the ball comes level with a place. None if it starts beyond the place, or never gets there.
    std::optional<std::size_t> FindPassing(Vector3 place) const
    {
        const Vector3 way   = GetWay();
        const auto    found = std::ranges::find_if(
            m_Points, [&](const auto& ball) { return glm::dot(place - Vector3(ball.pos), way) <= TakenInFront; });
        return found == m_Points.begin() || found == m_Points.end() ? std::nullopt
                                                                    : std::optional<std::size_t>(found - m_Points.begin());
    }

    // The ball's direction over the ground; zero if it drops straight down.
    Vector3 GetWay() const
    {
        const Vector3 way = Vector3(m_Points.front().vel) * Vector3(1, 0, 1);
        return glm::length(way) > 0.01f ? glm::normalize(way) : Zero;
    }

    std::optional<Gathering> WithPoint(std::optional<Gathering> gathering, std::size_t index) const
    {
        if (gathering)
        {
            gathering->index   = index;
            gathering->isCatch = GetIsInAir(index);
        }
        return gathering;
    }

    // The keeper would dive into him.
    bool GetIsNearerToSlip(Vector3 ball, Vector3 keeper) const
    {
        const float own = MathUtilities::GetDistanceExcludingYAxis(ball, keeper);
        return std::ranges::any_of(m_Players, [&](const FieldPlayer& player) {
            return GetIsSlip(player.type) && MathUtilities::GetDistanceExcludingYAxis(ball, player.place) < own;
        });
    }

    std::optional<Gathering> FindEdgeTake(const FieldPlayer& keeper) const
    {
        const std::optional<std::size_t> index = FindPassing(keeper.place);
        if (!m_Situation.isOffBat || !index || m_Points[*index].pos.z <= StumpsZ || m_Plan.willHitStumps ||
            (m_Situation.isSpinner && m_Force >= HardestEdgeOffSpin))
            return std::nullopt;

        const int column =
            KeeperCatchGrid.GetColumn(KeeperCatchGrid.GetCell(GetPlaceInCatchGrid(keeper.place, m_Points[*index])));
        const bool isWide  = column < ColumnsLeftToSlips || column >= KeeperCatchGrid.columns - ColumnsLeftToSlips;
        const bool hasSlip = std::ranges::count(m_Players, FielderType::Slip1, &FieldPlayer::type) > 0;
        if (isWide && hasSlip && (GetIsInAir(*index) || GetIsNearerToSlip(m_Points[*index].pos, keeper.place)))
            return std::nullopt;
        return WithPoint(FindKeepersTake(keeper.place, m_Points[*index], m_Takes.keeper), *index);
    }

    std::optional<Gathering> FindBowlersTake(const FieldPlayer& bowler) const
    {
        if (m_Force >= Defines::BolwerFieldingMaxForce)
            return std::nullopt;
        const auto found = FindGathering({ bowler.place, ChasingSpeed, BowlerReaction }, m_Path, m_Takes.fielders);
        if (!found || (m_Situation.isOnline && found->isCatch))
            return std::nullopt;
        const DoubleVector3 meeting = m_Points[found->index].pos;
        return std::abs(meeting.x) <= BowlersHalfWidth && std::abs(meeting.z) <= BowlersHalfLength ? found : std::nullopt;
    }

    bool GetIsTooHard(FielderType type) const
    {
        return (GetIsHelmetFielder(type) && m_Force > Defines::SillypointAndShortLegMaxFieldingForce) ||
               (GetIsSlip(type) && m_Force > Defines::SlipFielderMaxFieldingForce);
    }

    // A ball that flies through a close fielder's catch grid is taken there or missed. False if it doesn't come through it.
    bool TryCatchGrid(std::size_t player, std::optional<Gathering>& taken)
    {
        const FieldPlayer&               fielder = m_Players[player];
        const std::optional<std::size_t> index   = FindPassing(fielder.place);
        if (!index || (!GetIsInAir(*index) && glm::length(m_Points[*index].vel) <= FlyingBall))
            return false;
        const SimulatedBallData& ball = m_Points[*index];
        const auto cell    = m_Takes.fielders.GetCell(FielderCatchGrid.GetCell(GetPlaceInCatchGrid(fielder.place, ball)));
        const auto attempt = WithPoint(FindReflexTake(fielder.place, ball, m_Takes.fielders), *index);
        if (!cell.isReached || !attempt)
            return false;

        const float late      = attempt->take.seconds - ball.time;
        const bool  hasHelmet = GetIsHelmetFielder(fielder.type);
        const bool  isSpent   = fielder.type == FielderType::ShortLeg && attempt->isCatch && m_Situation.isShortLegSpent;
        const bool  isBeaten  = hasHelmet ? cell.isMissedUnderHelmet || isSpent || late > LatestUnderHelmet
                                          : attempt->isCatch && late > LatestCloseCatch;
        if (!isBeaten && !cell.isMissed && !GetIsTooHard(fielder.type))
            taken = attempt;
        else if (!m_Plan.miss || ball.time < m_Plan.miss->attempt.takeTime)
            m_Plan.miss = ChasePlan::Miss{ player, *attempt, hasHelmet };
        return true;
    }

    Chaser GetChaser(const FieldPlayer& fielder) const
    {
        const bool  isSlow = (fielder.type == FielderType::Slip1 || fielder.type == FielderType::Slip2) && m_Force > FlyingBall;
        const float surprise = m_Situation.isOnline && m_Force >= HardHit ? Surprise : 0;
        const float delay =
            GetIsDeep(fielder.place) ? m_Situation.fielderDelayOuterCircle : m_Situation.fielderDelayInnerCircle + surprise;
        return { fielder.place, isSlow ? SlipsSpeed : ChasingSpeed, delay + fielder.busy };
    }

    std::optional<Candidate> FindCandidate(std::size_t player)
    {
        const FieldPlayer&       fielder = m_Players[player];
        std::optional<Gathering> gathering;
        if (GetIsCloseFielder(fielder.type) && TryCatchGrid(player, gathering))
        {
            if (!gathering)
                return std::nullopt;
        }
        else if (GetIsTooHard(fielder.type))
            return std::nullopt;
        else
            gathering = FindGathering(GetChaser(fielder), m_Path, m_Takes.fielders);

        const SimulatedBallData* ball = gathering ? &m_Points[gathering->index] : m_Path.GetBoundaryCrossing();
        if (!ball)
            return std::nullopt;
        const Vector3 meeting = Vector3(ball->pos) * Vector3(1, 0, 1);
        return Candidate{ player, gathering, meeting, glm::distance(fielder.place, meeting) };
    }

    // The fielders who can stop the ball, then those who can only follow it; within each group the nearest to their meeting
    // points come first. A ball that goes away from a fielder isn't his, unless nobody else can reach it.
    std::vector<Candidate> FindCandidates()
    {
        std::vector<Candidate> candidates;
        for (const bool isBehind : { false, true })
        {
            for (std::size_t i = 0; i < m_Players.size(); ++i)
                if (m_Players[i].role == PlayerRole::Fielder &&
                    (glm::dot(m_Players[i].place - m_Start, GetWay()) < 0) == isBehind)
                    if (const std::optional<Candidate> candidate = FindCandidate(i))
                        candidates.push_back(*candidate);
            if (!candidates.empty())
                break;
        }
        std::ranges::stable_sort(candidates, {}, [](const Candidate& one) { return std::pair(!one.gathering, one.distance); });
        return candidates;
    }

    ChasePlan::Support GetSupport(const Candidate& second, const Candidate& first) const
    {
        const bool  isBackingUp = second.gathering && glm::distance(second.meeting, first.meeting) <= SameMeeting;
        const bool  isForDeep   = first.gathering && GetIsDeep(first.meeting) && !GetIsDeep(m_Players[second.player].place);
        const bool  isAlone     = second.player == first.player || first.gathering;
        const float toRope      = isAlone ? StopsBeforeRope : LeavesRopeToOther;
        return { .player      = second.player,
                 .place       = second.meeting,
                 .stopsWithin = !second.gathering ? toRope
                                : isBackingUp     ? BacksUpFrom
                                                  : StopsAtMeeting,
                 .isLeaving   = isForDeep && (isBackingUp || !second.gathering) };
    }

    // Sends two fielders at most, and only one of them from close to the bat.
    void SendFielders()
    {
        const std::vector<Candidate> candidates = FindCandidates();
        if (candidates.empty())
            return;
        const Candidate& first = candidates.front();
        Send(first.player, first.gathering);
        if (!first.gathering)
            m_Plan.supports.push_back(GetSupport(first, first));

        const auto isClose = [&](const Candidate& one) { return GetIsCloseFielder(m_Players[one.player].type); };
        const auto second  = std::find_if(candidates.begin() + 1, candidates.end(),
                                          [&](const Candidate& one) { return !isClose(one) || !isClose(first); });
        if (second != candidates.end())
            m_Plan.supports.push_back(GetSupport(*second, first));
    }

    // One that dies near the keeper, or trickles past him, is his if nobody is there before him or can catch it.
    void SendKeeperToSlowBall()
    {
        const auto keeper = std::ranges::find(m_Players, PlayerRole::Keeper, &FieldPlayer::role);
        if (keeper == m_Players.end() || !m_Situation.isOffBat || m_Plan.willHitStumps || m_Force > FlyingBall)
            return;
        const auto found = FindGathering({ keeper->place, KeepersSpeed, BowlerReaction }, m_Path, m_Takes.keeper);
        if (!found || found->isCatch || found->takeTime > BeforeARun || m_Points[found->index].pos.z <= StumpsZ ||
            (m_Plan.taker && (m_Plan.gathering.isCatch || m_Plan.gathering.takeTime <= found->takeTime)))
            return;
        m_Plan.supports.clear();
        Send(static_cast<std::size_t>(keeper - m_Players.begin()), found);
    }

    std::span<const FieldPlayer>          m_Players;
    const BallPath&                       m_Path;
    const std::vector<SimulatedBallData>& m_Points;
    const TakeBook&                       m_Takes;
    const ChaseSituation&                 m_Situation;
    const Vector3                         m_Start;
    const float                           m_Force;
    ChasePlan                             m_Plan;
};
}

bool GetIsCloseFielder(FielderType type)
{
    return type >= FielderType::LegSlip1 && type < FielderType::TotalPos;
}

bool GetIsSlip(FielderType type)
{
    return type >= FielderType::Slip1 && type <= FielderType::Slip3;
}

bool GetIsHelmetFielder(FielderType type)
{
    return type == FielderType::ShortLeg || type == FielderType::SillyPoint;
}

std::optional<Gathering> FindKeepersTake(Vector3 place, const SimulatedBallData& ball, const FielderTakes& takes)
{
    if (!takes.GetCell(KeeperCatchGrid.GetCell(GetPlaceInCatchGrid(place, ball))).isReached)
        return std::nullopt;
    return FindReflexTake(place, ball, takes);
}

ChasePlan PlanChase(std::span<const FieldPlayer> players, const BallPath& path, const TakeBook& takes,
                    const ChaseSituation& situation)
{
    return path.GetIsEmpty() ? ChasePlan{} : ChasePlanner(players, path, takes, situation).Plan();
}

std::optional<Vector3> FindGapBeside(const FieldPlayer& fielder, const BallPath& path, const ChasePlan& plan)
{
    constexpr float Nearest = 3, Farthest = 8, Overhead = 2.5f;  // metres

    if (fielder.busy > 0 || GetIsCloseFielder(fielder.type) || GetIsDeep(fielder.place) || path.GetIsEmpty())
        return std::nullopt;
    const auto getDistance = [&](const SimulatedBallData& ball) {
        return MathUtilities::GetDistanceExcludingYAxis(fielder.place, Vector3(ball.pos));
    };
    const SimulatedBallData& ball     = *std::ranges::min_element(path.GetPoints(), {}, getDistance);
    const float              distance = getDistance(ball);
    const bool               isTaken  = plan.taker && ball.time >= plan.gathering.takeTime;
    if (isTaken || distance < Nearest || distance > Farthest || ball.pos.y > Overhead)
        return std::nullopt;
    return Vector3(ball.pos) * Vector3(1, 0, 1);
}
