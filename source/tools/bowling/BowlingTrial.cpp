#include "tools/bowling/BowlingTrial.h"

#include "core/defines/Constants.h"
#include "core/defines/MatchLaws.h"
#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Scheduler.h"
#include "engine/ui/Text.h"
#include "match/ball/Ball.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/umpiring/UmpireController.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(BowlingTrial)
{
    FIELD(m_Bowler);
    FIELD(m_Batsmen);
    FIELD(m_TitleText);
    FIELD(m_NoteText);
    METHOD(OnNextBowler);
    METHOD(OnNextSignal);
    METHOD(OnComputerChanged);
    METHOD(EndBall);
}

namespace
{
using Defines::BowlerArm;
using Defines::BowlerType;
using Defines::BowlingAnimType;

struct TrialBowler
{
    const char*     kind   = "";
    BowlerType      type   = BowlerType::kFast;
    BowlerArm       arm    = BowlerArm::kRight;
    BowlingAnimType action = BowlingAnimType::None;
};
constexpr std::array Bowlers{
    TrialBowler{ "Right arm, fast", BowlerType::kFast, BowlerArm::kRight, BowlingAnimType::Fast_Tarvok },
    TrialBowler{ "Left arm, fast medium", BowlerType::kFastMedium, BowlerArm::kLeft, BowlingAnimType::FM_Corvath },
    TrialBowler{ "Off spin", BowlerType::kOffSpin, BowlerArm::kRight, BowlingAnimType::OffSpin_Mardell },
    TrialBowler{ "Leg spin", BowlerType::kLegSpin, BowlerArm::kRight, BowlingAnimType::LegSpin_Torvin },
};

constexpr float SecondsToWatch = 3.2f;  // the ball, from the hand on

Routine ShowTrialSignal(UmpireCall call)
{
    GamePlayController& play = *GamePlayController::Instance();
    co_await play.GetUmpireController()->Signal(std::move(call), 0);
    play.ResetGamePlayCycleWithDelay(0, false, false);
}
}

void BowlingTrial::OnStart()
{
    // What the menus have read before a match.
    GameDataReader& tables = GameDataReader::Instance();
    if (!tables.LoadData() || !tables.LoadDataBasedOnMatchType())
        Log::Error("Nobody can bowl here: see above which tables are missing.");
    if (BowlerController* bowler = m_Bowler.Get())
        bowler->onBallReleased.Add(this, &BowlingTrial::OnBallReleased);
    if (BatsmanController* batsmen = m_Batsmen.Get())
        batsmen->SetBatsmanStatsForNets(Defines::BatsmanType::kBalanced, Defines::BatsmanHand::kRightHand);
    OnNextBowler();
}

void BowlingTrial::OnNextBowler()
{
    BowlerController*   bowler = m_Bowler.Get();
    GamePlayController* play   = GamePlayController::Instance();
    if (!bowler || !play)
        return;
    m_Who                 = (m_Who + 1) % static_cast<int>(Bowlers.size());
    m_Balls               = 0;
    const TrialBowler& he = Bowlers[static_cast<std::size_t>(m_Who)];
    bowler->SetBowlerStatsForNets(he.type, he.arm, BowlingSide::kOverTheWicket, he.action);
    CancelAllCalls();
    play->ResetGamePlayCycle(false, false, false);
    ShowBall(0);
}

void BowlingTrial::OnNextSignal()
{
    using enum UmpireSignal;
    static const UmpireCall Calls[] = {
        { { kBoundary4 } },
        { { kBoundary6 } },
        { { kWideBall } },
        { { kNoBall } },
        { { kNoBall, kFreehit } },
        { { kFreehit } },
        { { kBye } },
        { { kLegbye } },
        { { kDeadBall } },
        { { kWarningBounceBall } },
        { { kOut }, BattingStatus::kLBW },
        { { kNotOut }, BattingStatus::kStumped, UmpireType::kSquareLeg },
        { { kThirdUmpire } },
        { { kRevokeLastSignalToOut } },
        { { kRevokeLastSignalToNotOut } },
        { { kCommencementOfLastOver } },
        { { KStrategicTimeOut } },
    };
    const GamePlayController* play    = GamePlayController::Instance();
    const UmpireController*   umpires = play ? play->GetUmpireController() : nullptr;
    if (umpires && !umpires->GetIsSignalling())
        Scheduler::Get().Start(ShowTrialSignal(Calls[m_Signals++ % std::size(Calls)]),
                               { .segment = Segment::FixedStep, .layer = Defines::GAMEPLAY, .owner = &GetGameObject() });
}

void BowlingTrial::OnComputerChanged(bool isOn)
{
    if (GameManager* game = GameManager::Instance())
        game->isUserBatting = isOn;
    if (GamePlayController* play = GamePlayController::Instance())
        play->ResetGamePlayCycle(false, false, false);
}

void BowlingTrial::OnBallReleased()
{
    GamePlayController& play = *GamePlayController::Instance();
    m_Balls += play.GetBallOutcome().isNoBall ? 0 : 1;
    ShowBall(static_cast<int>(play.GetBallController()->GetDelivery().displayedKmh));
    CallLater("EndBall", SecondsToWatch);
}

void BowlingTrial::EndBall()
{
    if (m_Balls >= BallsPerOver)
        return OnNextBowler();
    // After a wicket the next ball has begun by itself.
    const BowlerController* bowler = m_Bowler.Get();
    GamePlayController*     play   = GamePlayController::Instance();
    if (bowler && bowler->GetIsBowlingStarted() && play)
        play->ResetGamePlayCycle(false, false, false);
}

void BowlingTrial::ShowBall(int kmh)
{
    if (Text* title = m_TitleText.Get())
        title->SetText(Bowlers[static_cast<std::size_t>(m_Who)].kind);
    if (Text* note = m_NoteText.Get())
        note->SetText(fmt::format("{} of {} balls", m_Balls, BallsPerOver) + (kmh > 0 ? fmt::format(", {} km/h", kmh) : ""));
}
