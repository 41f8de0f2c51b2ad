/*
 * Equips a match object with the components that limit and show waiting in online play, and puts a
 * countdown before the first ball. The components find each other on that shared object. The
 * countdown is a step of the Arm stage, which goes on when its Resume is called, either by the
 * countdown or at once.
 */
#include "online/match/turns/JoinTurns.h"

#include "engine/scenes/GameObject.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/Stages.h"
#include "online/buffs/MatchBuffs.h"
#include "online/buffs/UIMultiplayerIngameBuffPanel.h"
#include "online/match/turns/FairPlay.h"
#include "online/match/turns/FieldClock.h"
#include "online/match/turns/HoldUps.h"
#include "online/match/turns/OnlinePause.h"
#include "online/match/turns/OnlineToss.h"
#include "online/match/turns/PingStatusView.h"
#include "online/match/turns/ScenesInStep.h"
#include "online/match/turns/TurnTimers.h"
#include "online/match/turns/WaitingView.h"
#include "presentation/screens/GamePlayUIController.h"
#include "presentation/screens/UiCountDown.h"
#include "ui/framework/ResuableUIContainer.h"

namespace
{
// Only before the first ball, not for a player who returns to a running match.
void CountDownToFirstBall(const Resume& resume)
{
    const MatchInfo*            match     = GamePlayController::Instance()->GetMatchInfo();
    const GamePlayUIController* screens   = GamePlayUIController::Instance();
    UiCountDown*                countDown = screens ? screens->GetGameObject().GetBelow<UiCountDown>(true) : nullptr;
    // Runs are checked too, because a wide adds a run without being a ball faced: after one, balls
    // are still 0 but runs are 1.
    const bool                  isFirst = match && match->currentInningsIndex == 0 && match->GetInnings().TeamBallsFaced == 0 &&
                         match->GetInnings().TotalRuns == 0;
    // Every path has to hand on or call resume, also when there is no match, screen or countdown;
    // otherwise the stage would wait forever.
    if (isFirst && countDown && !countDown->GetHasCounted())
        countDown->startCountDown(resume);
    else
        resume();
}
}

void JoinTurns(GamePlayController& play)
{
    GameObject& match = play.GetGameObject();
    match.Add<OnlineToss>();
    match.Add<TurnTimers>().Join(play);
    match.Add<WaitingView>();
    match.Add<OnlinePause>();
    match.Add<FieldClock>();
    // HoldUps looks up the toss, the pause and the field clock on this object, so it can't be
    // added without those three.
    match.Add<HoldUps>();
    match.Add<ScenesInStep>();
    match.Add<FairPlay>();
    play.GetStages().Add(Stage::Arm, play, &CountDownToFirstBall, 1);  // after the result of the toss was shown on the outfield

    MatchBuffs::Instance().ConsumeMultiplayerBuff();
    ResuableUIContainer::Show<UIMultiplayerIngameBuffPanel>();
    ResuableUIContainer::Show<PingStatusView>()->MoveLeft();
}
