/*
 * Keeps one ball following another in the nets and shows in words what became of each. OnStart
 * prepares both players and starts the first cycle. From then on the bowler's release drives
 * everything: OnBallReleased counts the ball and starts Watch, which waits for the outcome, lets
 * Field play out a hit, and asks for the next cycle. The balls and runs of the over are shared by
 * these methods until ChangeBowler sets them back.
 */
#include "tools/practice/BattingPractice.h"

#include "core/defines/Constants.h"
#include "core/defines/MatchLaws.h"
#include "data/tables/BowlingTables.h"
#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "engine/ui/Text.h"
#include "match/ball/Ball.h"
#include "match/ball/DeliveryKind.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/gameplay/GamePlayController.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(BattingPractice)
{
    FIELD(m_Play);
    FIELD(m_Bowler);
    FIELD(m_Batsmen);
    FIELD(m_Ball);
    FIELD(m_Title);
    FIELD(m_Note);
}

namespace
{
using Defines::BowlerArm;
using Defines::BowlerType;
using Defines::BowlingAnimType;

struct PracticeBowler
{
    BowlerType      type   = BowlerType::kFast;
    BowlerArm       arm    = BowlerArm::kRight;
    BowlingAnimType action = BowlingAnimType::None;
};
// They bowl in this order, and then again from the top. The list must not be empty, as
// ChangeBowler divides by its size.
constexpr std::array Bowlers{
    PracticeBowler{ BowlerType::kFastMedium, BowlerArm::kRight, BowlingAnimType::FM_Corvath },
    PracticeBowler{ BowlerType::kOffSpin, BowlerArm::kRight, BowlingAnimType::OffSpin_Mardell },
    PracticeBowler{ BowlerType::kFast, BowlerArm::kLeft, BowlingAnimType::Fast_Tarvok },
    PracticeBowler{ BowlerType::kLegSpin, BowlerArm::kRight, BowlingAnimType::LegSpin_Torvin },
};

// Describe uses the shot's timing as the index, so the order and number of these words must fit
// the values of that enumeration.
constexpr std::string_view Timings[] = { "Early", "A little early", "Perfect", "A little late", "Late" };

constexpr float Pause = 1.5f;  // before the next ball
}

void BattingPractice::OnStart()
{
    // Reads the tables that the menus usually read before a match.
    GameDataReader& tables = GameDataReader::Instance();
    if (!tables.LoadData() || !tables.LoadDataBasedOnMatchType())
        return Log::Error("Nobody can bat here: see above which tables are missing.");
    GameManager* game = GameManager::Instance();
    // The other methods use these handles without a check. If one is missing, nothing is
    // subscribed and no ball starts them. The two texts may be missing, since Say checks them.
    if (!game || !m_Play || !m_Bowler || !m_Batsmen || !m_Ball)
        return;
    game->SetIsUserBatting(true);
    // This comes before the first cycle is started, so that its release is noticed.
    m_Bowler.Get()->onBallReleased.Add(this, &BattingPractice::OnBallReleased);
    m_Batsmen.Get()->SetBatsmanStatsForNets(Defines::BatsmanType::kBalanced, Defines::BatsmanHand::kRightHand);
    ChangeBowler();
    Say("Get ready", "The first ball is on its way");
    m_Play.Get()->ResetGamePlayCycle(false, false, false);
}

void BattingPractice::ChangeBowler()
{
    // m_Who starts at -1, so the first call gives 0. With four bowlers, 3 is followed by (3 + 1) %
    // 4 = 0.
    m_Who                    = (m_Who + 1) % static_cast<int>(Bowlers.size());
    const PracticeBowler& he = Bowlers[static_cast<std::size_t>(m_Who)];
    m_Bowler.Get()->SetBowlerStatsForNets(he.type, he.arm, BowlingSide::kOverTheWicket, he.action);
    m_Balls = 0;
    m_Runs  = 0;
}

void BattingPractice::OnBallReleased()
{
    // The change waits for the next release instead of following the over's last ball at once,
    // because Field still adds the runs of that ball to m_Runs.
    if (m_Balls == BallsPerOver)
        ChangeBowler();
    ++m_Balls;
    const Delivery& ball = m_Ball.Get()->GetDelivery();
    const auto      type = GetDeliveryForStriker(ball.type, GetIsLeftArm(m_Bowler.Get()->GetBowlerArmAndSide()),
                                                 m_Batsmen.Get()->GetBatsmanOnStrikeHandType());
    m_Delivery           = fmt::format("{}, {:.0f} km/h", GetDeliveryKind(type).name, ball.displayedKmh);
    Say(m_Delivery, fmt::format("Ball {} of {}", m_Balls, BallsPerOver));
    Scheduler::Get().Start(Watch(), { .segment = Segment::FixedStep, .layer = Defines::GAMEPLAY, .owner = &GetGameObject() });
}

// Each release starts one such routine. It waits for bat, stumps or pad, or until the ball has
// passed all of them and z is above 14.
Routine BattingPractice::Watch()
{
    constexpr float AtKeeper = 14;
    const Ball*     ball     = m_Ball.Get();
    co_await Until([ball] {
        return ball->GetHasHitBat() || ball->GetHitStumps() || ball->GetHitPad() || ball->GetPosition().z > AtKeeper;
    });
    // This first verdict appears at once. After a hit, Field usually replaces it with the runs.
    Say(Describe(), m_Delivery);

    // A ball ends here for the same reasons as in a match.
    if (ball->GetHitStumps())
        co_return;
    // The next ball is asked for only after the throw and the running are over, because Field is
    // awaited.
    if (ball->GetHasHitBat())
        co_await Field();
    if (ball->GetPath().GetBoundaryRuns() == 0)
        m_Play.Get()->ResetGamePlayCycleWithDelay(Pause, false, true);
}

// The order of the checks decides when several are true: a ball that goes from the pad to the
// stumps is bowled, and one that touched both bat and pad is described by the pad.
std::string BattingPractice::Describe() const
{
    const Ball& ball = *m_Ball.Get();
    if (ball.GetHitStumps())
        return "Bowled!";
    if (ball.GetHitPad())
        return m_Play.Get()->GetBallOutcome().appeal.isGivenOut ? "Leg before!" : "On the pads";
    // If there is no data for the current shot, no stroke was played and the ball was left.
    if (!ball.GetHasHitBat())
        return GameDataReader::Instance().GetBatsmanShotData(ball.GetCurrentShotIndex()) ? "Missed" : "Left";
    return ball.isInsideOrOutSideEdge() ? "Edged" : std::string(Timings[static_cast<std::size_t>(ball.GetShotTiming())]);
}

// Searches the ball's path for the first point where a fielder could take it: below 2.2, and
// either farther than 66 from the middle, or farther than 28 and slower than 21. At a height of 1
// and a distance of 40, a speed of 15 is enough but 25 is too fast; at 70 the speed doesn't
// matter. If no point fits, the last one is used. Null means an empty path.
const SimulatedBallData* BattingPractice::FindFielded() const
{
    constexpr double InnerRing = 28, OuterRing = 66, Reachable = 2.2, Stoppable = 21;
    const auto       isFielded = [](const SimulatedBallData& point) {
        const double from = glm::length(glm::dvec2(point.pos.x, point.pos.z));
        return point.pos.y < Reachable && (from > OuterRing || (from > InnerRing && glm::length(point.vel) < Stoppable));
    };
    const std::vector<SimulatedBallData>& way   = m_Ball.Get()->GetBallData();
    const auto                            found = std::ranges::find_if(way, isFielded);
    return found != way.end() ? &*found : way.empty() ? nullptr : &way.back();
}

// The ball is thrown to the stumps while the batsmen are running.
Routine BattingPractice::Field()
{
    const Ball*        ball     = m_Ball.Get();
    BatsmanController* batsmen  = m_Batsmen.Get();
    const int          boundary = ball->GetPath().GetBoundaryRuns();
    batsmen->OnBallHit(boundary > 0, ball->GetIsThinEdge());
    m_Runs += boundary;
    if (boundary > 0)
    {
        Say(boundary == 6 ? "Six!" : "Four!", fmt::format("{}. {} off this over", Describe(), m_Runs));
        co_return;
    }

    const SimulatedBallData* fielded = FindFielded();
    if (!fielded)
        co_return;
    // A copy, because the position is needed again after the wait, when the ball's path may no
    // longer be the same.
    const SimulatedBallData where = *fielded;
    batsmen->InitiateAIRBW(where, false, 0);
    // The time to reach the ball and the time of the throw add up: 3 s and 1.2 s let the batsmen
    // run for 4.2 s before the wicket is hit.
    co_await Seconds(where.time + ball->GetBestThrowInfoFromFielder(Vector3(where.pos)).flightTime);

    batsmen->SetBallHitWicketWhileRBW(where.pos.z > 0);
    // Until both have stopped, the number of runs isn't final, so it is read after this.
    co_await Until([batsmen] { return !batsmen->IsBatsmanRunning(); });
    batsmen->HideUIRBWControls();
    const int runs = batsmen->GetRunsTakenWhileRunning();
    m_Runs += runs;
    Say(batsmen->GetIsRunOut() ? "Run out!" : fmt::format("{} run{}", runs, runs == 1 ? "" : "s"),
        fmt::format("{}. {} off this over", Describe(), m_Runs));
}

void BattingPractice::Say(const std::string& title, const std::string& note) const
{
    if (Text* text = m_Title.Get())
        text->SetText(title);
    if (Text* text = m_Note.Get())
        text->SetText(note);
}
