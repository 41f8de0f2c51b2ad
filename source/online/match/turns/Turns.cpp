#include "online/match/turns/Turns.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/events/Toasts.h"
#include "engine/Random.h"
#include "match/ball/DeliveryKind.h"
#include "match/bowling/BowlerController.h"
#include "match/bowling/SpeedLine.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "online/match/RoleOwners.h"
#include "online/session/MLManager.h"
#include "presentation/screens/GamePlayUIController.h"
#include "presentation/screens/UIBatsmanSelection.h"
#include "presentation/screens/UIBowlerSelection.h"
#include "setup/prematch/SquadLoadingPanel.h"
#include "setup/prematch/UITossSelection.h"
#include "telemetry/AnalyticsEvent.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

#include <array>

namespace
{
struct TurnRow
{
    Turn             turn;
    Countdown::Limit limit;
};
constexpr std::array TurnRows{
    //       turn                delay, seconds
    TurnRow{ Turn::None, { 0, 0 } },       TurnRow{ Turn::TossCall, { 5, 15 } },    TurnRow{ Turn::TossChoice, { 5, 10 } },
    TurnRow{ Turn::Elevens, { 1, 5 } },    TurnRow{ Turn::Batsman, { 5, 15 } },     TurnRow{ Turn::Bowler, { 5, 15 } },
    TurnRow{ Turn::PitchPoint, { 5, 5 } }, TurnRow{ Turn::DeliveryType, { 1, 5 } }, TurnRow{ Turn::Movement, { 1, 5 } },
    TurnRow{ Turn::Speed, { 1, 5 } },
};

// Used if the player hasn't touched the marker: outside off stump, for right-handers
constexpr Vector2 UsualPitchPoint{ -0.16f, 6 };

Turn GetBowlersTurn(const BowlerController& bowler)
{
    const DeliveryInput& input = bowler.GetInput();
    if (!input.GetIsBegun())
        return Turn::None;
    switch (input.GetState())
    {
    case BowlerDeliveryState::kNone: return Turn::PitchPoint;  // the camera is still moving there
    case BowlerDeliveryState::kAdjustPitchPointer: return input.GetHasAimed() ? Turn::None : Turn::PitchPoint;
    case BowlerDeliveryState::kSelectDeliveryType: return Turn::DeliveryType;
    case BowlerDeliveryState::kAdjustSwingOrSpin: return Turn::Movement;
    case BowlerDeliveryState::kAdjustSpeedoMeter: return Turn::Speed;
    default: return Turn::None;
    }
}

void AimForPlayer(GamePlayController& play)
{
    const DeliveryInput& input = play.GetBowlerController()->GetInput();
    DeliveryCommand      step  = input.GetStep();
    step.step                  = BowlerDeliveryState::kAdjustPitchPointer;
    if (input.GetMarker().GetIsAsOffered())
        step.pitchPoint = play.GetBowlerController()->GetFairPlace(UsualPitchPoint);
    const AimingArea& area = input.GetAbility().area;
    step.pitchPoint        = glm::clamp(step.pitchPoint, area.min, area.max);
    play.GetCommands().Push(step);
}

// As fast as the line says, but never a no-ball: three in a row would lose him the match.
void BowlForPlayer(GamePlayController& play)
{
    DeliveryCommand step = play.GetBowlerController()->GetInput().GetStep();
    step.speedBar        = std::min(step.speedBar, SpeedLine::HighestFair);
    play.GetCommands().Push(step);
}

int GetStockBall(const BowlerController& bowler)
{
    const BowlerStats* figures = bowler.GetCurrentBowlerStat();
    return static_cast<int>(GetDeliveries(figures ? figures->type : Defines::BowlerType::kFast, 0).front());
}

void AnswerToss(UITossSelection& toss, Turn turn)
{
    const bool isFirst = Random::Other().Int(0, 2) == 0;
    const bool isCall  = turn == Turn::TossCall;
    Toasts::Raise(isCall    ? isFirst ? "HEADS SELECTED" : "TAILS SELECTED"
                  : isFirst ? "BATTING SELECTED"
                            : "BOWLING SELECTED",
                  true);
    if (isCall)
        toss.OnCall(isFirst ? 0 : 1);
    else
        toss.OnChoose(isFirst ? 1 : 0);
}
}

Turn FindOwnTurn(const GamePlayController& play)
{
    const GamePlayUIController* screens = GamePlayUIController::Instance();
    if (!screens || play.GetIsReplay())
        return Turn::None;
    if (const auto* toss = dynamic_cast<const UITossSelection*>(screens->CurrentState()))
        return !toss->GetIsAsked() ? Turn::None : toss->GetAwaitsCall() ? Turn::TossCall : Turn::TossChoice;
    if (const auto* elevens = dynamic_cast<const SquadLoadingPanel*>(screens->CurrentState()))
        return elevens->GetIsShownWhole() ? Turn::Elevens : Turn::None;
    if (screens->CheckIsCurrentState<UIBatsmanSelection>())
        return Turn::Batsman;
    if (screens->CheckIsCurrentState<UIBowlerSelection>())
        return Turn::Bowler;
    const BowlerController* bowler = play.GetBowlerController();
    return bowler && play.GetDrivers().bowler == Driver::Local ? GetBowlersTurn(*bowler) : Turn::None;
}

bool GetHasChosenBall(const GamePlayController& play)
{
    const BowlerController* bowler = play.GetBowlerController();
    return bowler && bowler->GetInput().GetState() >= BowlerDeliveryState::kStartBowling;
}

const char* DescribeSelection(const MatchInfo& match)
{
    const MatchSeats& seats      = MLManager::Instance().GetSeats();
    const bool        hasPartner = seats.GetPartner(seats.GetOwnUser()) != nullptr;
    if (match.isBatsmanSelected && match.isBowlerSelected)
        return nullptr;
    if (!hasPartner)
        return "PLEASE WAIT FOR OPPONENT'S INPUT...";
    if (match.isBatsmanSelected || !GetRoleOwners(match, seats).striker)  // nobody chooses the computer's batsman
        return "WAITING FOR OTHER PLAYER...";
    return match.isOpenerSelected ? "WAITING FOR OTHER PLAYER TO SELECT A BATSMAN."
                                  : "WAITING FOR OTHER PLAYER TO SELECT STRIKER BATSMAN.";
}

void ReportTurn(Turn turn, const GamePlayController& play, const Countdown& time)
{
    using enum AnalyticsEvent::OnlineStep;
    AnalyticsEvent&             events  = AnalyticsEvent::Instance();
    const GamePlayUIController* screens = GamePlayUIController::Instance();
    const MatchInfo*            match   = play.GetMatchInfo();
    const std::string           how =
        time.GetIsRunning() ? fmt::format("manual|{:.1f}", time.GetPart() * GetLimit(turn).seconds) : "auto";
    if (const auto* toss = screens ? dynamic_cast<const UITossSelection*>(screens->CurrentState()) : nullptr;
        toss && turn == Turn::TossCall)
        events.ReportOnlineStep(TossCall, fmt::format("{}|{}|{}", toss->GetIsHeadsCalled() ? "heads" : "tails",
                                                      toss->GetIsWon() ? "True" : "False", how));
    else if (turn == Turn::TossChoice)
        events.ReportOnlineStep(TossChoice, (GameManager::Instance()->GetMatchEntry().isUserBatting ? "bat|" : "ball|") + how);
    else if (turn == Turn::Elevens)
        events.ReportOnlineStep(LineUps, "");
    else if (turn == Turn::Batsman && match && match->GetInnings().TeamBallsFaced == 0 && match->GetInnings().TeamWickets == 0)
    {
        events.ReportOnlineStep(Openers, "");
        events.ReportOnlineStep(OpenersSent, how);
    }
}

Countdown::Limit GetLimit(Turn turn)
{
    // Two teams of two have no more time for the call than for the choice: three others wait.
    if (turn == Turn::TossCall && MLManager::Instance().GetSeats().GetPlayers().size() > 2)
        turn = Turn::TossChoice;
    return std::ranges::find(TurnRows, turn, &TurnRow::turn)->limit;
}

void ChooseForPlayer(Turn turn, GamePlayController& play)
{
    const GamePlayUIController* screens = GamePlayUIController::Instance();
    BowlerController*           bowler  = play.GetBowlerController();
    switch (turn)
    {
    case Turn::TossCall:
    case Turn::TossChoice: return AnswerToss(*dynamic_cast<UITossSelection*>(screens->CurrentState()), turn);
    case Turn::Elevens: return dynamic_cast<SquadLoadingPanel*>(screens->CurrentState())->Next();
    case Turn::Batsman:
    case Turn::Bowler: return dynamic_cast<AbstractPlayerSelection*>(screens->CurrentState())->ChooseForPlayer();
    case Turn::PitchPoint: return AimForPlayer(play);
    case Turn::DeliveryType: return bowler->OnButtonClick(GetStockBall(*bowler));
    case Turn::Movement: return bowler->OnButtonClick(-1);
    case Turn::Speed: return BowlForPlayer(play);
    default: return;
    }
}
