/*
 * Plays one side of a match as a person would, by answering match events with commands. JoinMatch
 * adds the handlers: an armed ball is continued or bowled, a released ball gets a shot, and a
 * planned chase may lead to runs. What takes time is done by routines in the fixed-step segment,
 * which watch the state of play and push a command at the right moment. Choices and timing errors
 * draw on a stream made from the ball's own randomiser, so they follow from the ball and not from
 * the frame rate.
 */
#include "tools/matches/ScriptedPerson.h"

#include "data/tables/BattingTables.h"
#include "data/tables/GameDataReader.h"
#include "engine/Random.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "match/ball/Ball.h"
#include "match/batting/BatsmanController.h"
#include "match/batting/Crease.h"
#include "match/batting/Running.h"
#include "match/bowling/BowlerController.h"
#include "match/fielding/FielderController.h"
#include "match/fielding/FieldingManager.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/ReplayData.h"

#include <algorithm>

namespace
{
// In real time. With this standard deviation, the average error is 60 ms.
constexpr float TimingDeviationSeconds = 0.075f;

constexpr int PersonsDraw = 99;  // a stream of the ball's random value that actors don't use

// The best angles for a ball on this line: up to so many metres to the leg side of middle stump, between these degrees.
struct ScoringArc
{
    // `upTo` is in metres with the leg side positive. `from` and `to` are degrees as in
    // GetGapDegrees, where 90 is square on the leg side and 270 square on the off side, for either
    // hand.
    float upTo = 0, from = 0, to = 0;
};
// Sorted by `upTo`, because ChooseSensibleShot takes the first arc that reaches the line. A ball
// at -0.2 passes over the first two and is played between 145 and 230 degrees.
constexpr ScoringArc ScoringArcs[]{
    { -0.65f, 245, 310 }, { -0.35f, 205, 275 }, { -0.05f, 145, 230 }, { 0.3f, 60, 160 }, { 1, 20, 90 }
};
constexpr float WideOutsideOff = -1.2f;
constexpr float OverMidWicket  = 118;

// Distance from the middle of the pitch towards the batsman in metres, as in Lengths.json.
constexpr Vector2 GoodLengthOfPace{ 3.3f, 4.7f }, GoodLengthOfSpin{ 5.2f, 6.2f };
constexpr Vector2 OffStumpLine{ -0.3f, -0.05f };

float DrawNormal(Random& random)
{
    return std::sqrt(-2 * std::log(std::max(random.Part(), 1e-6f))) * std::cos(2 * Pi * random.Part());
}

// The angle between this direction and the nearest fielder who could stop such a shot, in degrees.
float GetGapDegrees(const GamePlayController& play, float degrees, bool isLofted)
{
    constexpr float Deep = 50;  // metres from the middle

    const Ball& ball = *play.GetBallController();
    // Stays at 180, the widest possible gap, if no fielder counts.
    float       gap  = 180;
    for (const FielderController* fielder : play.GetFieldingManager()->GetFielders())
    {
        const Vector3 place = fielder->GetBody().GetPosition();
        // Seen from the batsman's guard, and mirrored for the batsman's hand, so that it can be
        // compared with the degrees of a shot.
        const float   his   = std::atan2(place.x * GetLegSign(ball.GetStrikerHand()), place.z - GuardZ) / RadiansPerDegree;
        // A lofted ball passes over fielders near the middle, so only those beyond `Deep` count
        // for it. The remainder takes the short way round the circle: 350 and 10 degrees are 20
        // apart, not 340.
        if (!isLofted || glm::length(place) > Deep)
            gap = std::min(gap, std::abs(std::remainder(his - degrees, 360.0f)));
    }
    return gap;
}

// None if the ball is wide.
std::optional<ShotCommand> ChooseSensibleShot(const GamePlayController& play, Random& random)
{
    const Ball& ball = *play.GetBallController();
    const float line = ball.GetBallPredictedPosition().x * GetLegSign(ball.GetStrikerHand());
    const auto* arc  = std::ranges::find_if(ScoringArcs, [&](const ScoringArc& each) { return line <= each.upTo; });
    // A ball more than a metre to the leg side lies beyond the last arc and is left alone too.
    if (line < WideOutsideOff || arc == std::end(ScoringArcs))
        return {};

    const int   overs     = play.GetMatchInfo()->laws.overs;
    // Of the balls played at, 40% are lofted in a 5-over match, 20% in one of 10 or 20 overs, and
    // 5% in one of 50.
    const float loftShare = overs <= 5 ? 0.4f : overs <= 20 ? 0.2f : 0.05f;
    const bool  isLofted  = random.Part() < loftShare;
    // Draws a new direction at each call. The maximum below then keeps the one with the widest gap
    // of three.
    const auto  draw      = [&] { return random.Float(arc->from, arc->to); };
    // Only compares three directions, because a person has no time for more.
    const float degrees =
        std::ranges::max({ draw(), draw(), draw() }, {}, [&](float each) { return GetGapDegrees(play, each, isLofted); });
    return ShotCommand{ .type = isLofted ? Defines::ShotType::Loft : Defines::ShotType::Stroke, .degrees = degrees };
}

// Until the middle of the timing meter, in seconds of game time.
float GetSecondsToTrueMoment(const GamePlayController& play, Defines::ShotType type)
{
    // A swing takes time, so the right moment to press is before the ball arrives: if it needs 0.6
    // s to the point of contact and the swing lasts 0.4 s, the result is 0.2. It turns negative
    // once the moment has passed. The table must have a row for the shot type, because the result
    // of the search is used unchecked.
    const auto& shots = GameDataReader::Instance().m_BatsmanShotDatas;
    const auto& shot  = *std::ranges::find(shots, type, &BatsmanShotData::shotType);
    return play.GetBallController()->CalculateTotalTimeToReachBatsman(shot.deltaPos) -
           GetSwingOf(shot, play.GetBatsmanController()->isPrecisionMeterEnabled).seconds;
}

Routine PlayScriptedShot(GamePlayController& play, ScriptedPerson::Batting batting, Random random)
{
    co_await NextPass();
    const std::optional<ShotCommand> shot = batting == ScriptedPerson::Batting::Slogger
                                                ? ShotCommand{ .type = Defines::ShotType::Loft, .degrees = OverMidWicket }
                                                : ChooseSensibleShot(play, random);
    if (!shot)
        co_return;
    // The error is in real time but is compared with game time, so it is scaled: one deviation at
    // half speed is 0.075 * 0.5 = 0.0375 s. A positive value presses early, a negative one late.
    const float early = DrawNormal(random) * TimingDeviationSeconds * play.GetBowlerController()->GetTimeScaleAtBallRelease();
    // The limit lets the person press at most about 0.15 s late, even after a much worse draw. The
    // loop also ends when the ball is no longer on its way, and the shot is then still pushed.
    while (play.GetBallController()->GetIsOnWayToBatsman() &&
           GetSecondsToTrueMoment(play, shot->type) > std::max(early, -0.15f))
        co_await NextPass();
    play.GetCommands().Push(*shot);
}

// Runs are decided as by the computer.
Routine CallScriptedRuns(GamePlayController& play, ChasePlanned chase)
{
    // The ball is back when the fielder has reached it and the throw has flown.
    const float back = chase.seconds + play.GetBallController()->GetBestThrowInfoFromFielder(chase.place).flightTime;
    // The number of runs is decided once and not changed later. `calls` only goes down when a
    // command is pushed, so moments at which the button can't be pressed don't cost a run, and a
    // dead ball cancels what is left.
    for (int calls = DecideRun({ .seconds = back }).runs; calls > 0 && !play.GetIsBallDead();)
    {
        if (play.GetBatsmanController()->GetCanPress(BattingButton::kButtonStartRunning))
        {
            play.GetCommands().Push(RunCommand{});
            --calls;
        }
        co_await Seconds(0.1f);
    }
}

DeliveryCommand ChooseScriptedDelivery(const GamePlayController& play, ScriptedPerson::Bowling bowling, Random& random)
{
    const BowlerStats&  bowler  = *play.GetBowlerController()->GetCurrentBowlerStat();
    const BowlerAbility ability = GetBowlerAbility(bowler);
    const AimingArea&   area    = ability.area;
    // A range from x to y, not a point. OffStumpLine is used in the same way.
    const Vector2       length  = bowler.GetIsSpinner() ? GoodLengthOfSpin : GoodLengthOfPace;
    const float         legSign = GetLegSign(play.GetBatsmanController()->GetBatsmanOnStrikeHandType());
    // x is across the pitch and y along it. The off-stump range has the leg side positive, so it
    // is multiplied by the sign: with -1, the range from -0.3 to -0.05 becomes 0.05 to 0.3.
    const Vector2       place =
        bowling == ScriptedPerson::Bowling::Anywhere
                  ? Vector2{ random.Float(area.min.x, area.max.x), random.Float(area.min.y, area.max.y) }
                  : Vector2{ random.Float(OffStumpLine.x, OffStumpLine.y) * legSign, random.Float(length.x, length.y) };
    // The good length is the same for all bowlers of a kind and may lie outside this one's area,
    // hence the clamp. Braces evaluate their values from left to right, so the draws have a fixed
    // order; changing it changes what a seed produces.
    return { .pitchPoint = glm::clamp(place, area.min, area.max),
             .type = ability.deliveries[static_cast<std::size_t>(random.Int(0, static_cast<int>(ability.deliveries.size())))],
             .movement = random.Float(1, ability.mostMovement),
             .speedBar = random.Float(0.5f, SpeedLine::HighestFair) };
}

Routine BowlScriptedBall(GamePlayController& play, ScriptedPerson::Bowling bowling, Random random)
{
    const BowlerController& bowler   = *play.GetBowlerController();
    DeliveryCommand         delivery = ChooseScriptedDelivery(play, bowling, random);
    // The delivery is chosen once, but pushed again every 0.1 s with the step that the bowler is
    // at, so each stage gets the same choice until the run-up begins or the ball is dead.
    while (bowler.GetDeliveryState() < BowlerDeliveryState::kStartBowling && !play.GetIsBallDead())
    {
        delivery.step = bowler.GetDeliveryState();
        play.GetCommands().Push(delivery);
        co_await Seconds(0.1f);
    }
}
}

void JoinMatch(const ScriptedPerson& person, GamePlayController& play)
{
    const auto start = [&play](Routine routine) {
        Scheduler::Get().Start(std::move(routine), { .segment = Segment::FixedStep, .owner = &play.GetGameObject() });
    };
    // Evaluated when an event comes, not when the person joins, because each ball has its own
    // random value. The two tests below are also made each time, as the sides change between
    // innings.
    const auto getLuck      = [&play] { return MakeRoleStream(play.GetBallController()->GetRandomiser(), PersonsDraw); };
    const auto getIsBatting = [&play] { return play.GetDrivers().striker == Driver::Local; };
    const auto getIsBowling = [&play] { return play.GetDrivers().Get(Role::Bowler) == Driver::Local; };

    MatchEvents& events = MatchEvents::Get();
    // The handlers hold a copy of `person`, since they outlast this call and SeasonPlayer passes a
    // temporary.
    events.onBallArmed.Add(play, [=, &play] {
        if (getIsBatting())
            play.GetCommands().Push(ContinueCommand{});
        else if (getIsBowling())
            start(BowlScriptedBall(play, person.bowling, getLuck()));
    });
    events.onBallReleased.Add(play, [=, &play] {
        if (getIsBatting())
            start(PlayScriptedShot(play, person.batting, getLuck()));
    });
    events.onChasePlanned.Add(play, [=, &play](const ChasePlanned& chase) {
        if (getIsBatting() && chase.fielderId != 0)
            start(CallScriptedRuns(play, chase));
    });
}

void HandOverTo(const ScriptedPerson& person, GamePlayController& play)
{
    // The handlers must be in place before the cycle starts again, or the person could miss the
    // start of the next ball.
    JoinMatch(person, play);
    play.isPlayedByComputer = false;
    play.ResetGamePlayCycle(false, false, false);
}
