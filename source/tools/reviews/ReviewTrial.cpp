/*
 * Steers live balls towards a chosen case, so that its review can be tried. Ask stores the case in
 * m_Wanted. OnBallReleased and OnStep then adjust the delivery, the striker's step and his stroke,
 * and when the ball is dead, StageBall shapes the outcome and tells whether the ball fits. The
 * case stays wanted over further balls until one does. Around the decision the two teams may be
 * swapped, so that the player is the one who is asked.
 */
#include "tools/reviews/ReviewTrial.h"

#include "engine/physics/Collider.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/ball/Ball.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatReach.h"
#include "match/batting/BatSize.h"
#include "match/batting/BatsmanController.h"
#include "match/batting/Crease.h"
#include "match/batting/Dismissals.h"
#include "match/fielding/KeeperController.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/ReplayData.h"
#include "match/gameplay/Stages.h"
#include "ui/SceneParts.h"

REFLECT(ReviewTrial)
{
    FIELD(m_Cases);
    METHOD(Ask);
}

namespace
{
constexpr float BeatenMetres = 0.15f;  // from the middle of the bat

void AddTrialStep(Stage stage, Object& owner, int order, std::function<void()> step)
{
    // resume is called as soon as step returns, so a step must have finished its work by then.
    const auto run = [step](Resume resume) {
        step();
        resume();
    };
    GamePlayController::Instance()->GetStages().Add(stage, owner, run, order);
}
}

void ReviewTrial::OnStart()
{
    AddTrialStep(Stage::Dead, *this, -1, [this] { OnBallDead(); });
    // The player decides about all reviews.
    AddTrialStep(Stage::Decision, *this, -1, [this] { GiveReviewToPlayer(true); });
    // Counterpart of the step with order -1: it swaps the teams back if they were swapped.
    AddTrialStep(Stage::Decision, *this, 1, [this] { GiveReviewToPlayer(false); });
    MatchEvents::Get().onBallReleased.Add(this, &ReviewTrial::OnBallReleased);
    // While a case is still wanted from an earlier ball, the choice stays hidden.
    MatchEvents::Get().onBallArmed.Add(
        *this, [this] { SetShown(m_Cases, m_Wanted == Wanted::None && !GamePlayController::Instance()->GetIsReplay()); });
}

// Takes the number of a value of Wanted. Another number would match no case in StageBall, so no
// ball would ever fulfil it.
void ReviewTrial::Ask(int wanted)
{
    m_Wanted = static_cast<Wanted>(wanted);
    SetShown(m_Cases, false);
}

void ReviewTrial::OnBallReleased()
{
    const GamePlayController& play = *GamePlayController::Instance();
    // A replay keeps the value of the live ball. By then m_Wanted may be None again, but the
    // delivery must still be aimed in the same way.
    if (!play.GetIsReplay())
        m_IsFullToss = m_Wanted == Wanted::FullToss;
    if (m_IsFullToss)
    {
        Delivery delivery = play.GetBallController()->GetDelivery();
        // Moves the aim to x = 0 at the stumps, so the ball gets there without pitching earlier.
        delivery.Aim(delivery.release, { 0, delivery.pitchPoint.y, StumpsZ });
        play.GetBallController()->SetDelivery(delivery);
    }
    if (m_Wanted == Wanted::LegBefore || m_Wanted == Wanted::NotOut || m_Wanted == Wanted::BatPad ||
        m_Wanted == Wanted::FullToss)
        StepIntoLine();
}

void ReviewTrial::StepIntoLine()
{
    constexpr float PadBesideFeet = 0.1f;

    const GamePlayController& play = *GamePlayController::Instance();
    const Ball&               ball = *play.GetBallController();
    // The pad is taken to be 0.1 from the feet, on the side away from the leg sign. With feet at
    // 0, leg sign 1 and the ball expected at 0.3, the pad is at -0.1 and the step is 0.4.
    const float               pad  = ball.GetStrikerPosition().x - PadBesideFeet * GetLegSign(ball.GetStrikerHand());
    play.GetRecorder().Commit(StepCommand{ ball.GetBallPredictedPosition().x - pad });
}

void ReviewTrial::OnStep()
{
    const GamePlayController& play    = *GamePlayController::Instance();
    BatsmanController&        batsmen = *play.GetBatsmanController();
    // Replays skip these changes; the strokes were committed to the recorder during the live ball.
    if (play.GetIsReplay() || !play.GetBallController()->GetIsBallReleased())
        return;
    // Calls for a run at every step that allows one, which gives the fielders chances.
    if ((m_Wanted == Wanted::RunOut || m_Wanted == Wanted::Wicket) && batsmen.GetCanPress(BattingButton::kButtonStartRunning))
        batsmen.OnRunButtonClick(BattingButton::kButtonStartRunning);
    // A local copy, so a change to it counts only through Commit. The tests of foot and beside
    // below pass over a stroke that already has its change.
    std::optional<StrokePlay> stroke = batsmen.GetStroke();
    if (m_Wanted == Wanted::Stumping && stroke && stroke->foot != Defines::ProShotType::Advanced)
    {
        stroke->foot = Defines::ProShotType::Advanced;
        play.GetRecorder().Commit(*stroke);
    }
    if ((m_Wanted == Wanted::Edge || m_Wanted == Wanted::BatPad) && stroke && stroke->beside == 0)
    {
        // The same distance to opposite sides: an Edge moves the stroke one way, a BatPad the
        // other.
        stroke->beside            = m_Wanted == Wanted::Edge ? EdgeMetres : -EdgeMetres;
        stroke->batSize           = EdgedBatSize;
        stroke->shot.isForcedEdge = true;
        play.GetRecorder().Commit(*stroke);
    }
    if (m_Wanted == Wanted::Missed && stroke && stroke->beside == 0)
    {
        stroke->beside = BeatenMetres;
        play.GetRecorder().Commit(*stroke);
    }
    // With its colliders off, the bat can't stop the ball on its way to the pad or the keeper.
    // BatPad is not in this list because StageBall wants a hit on the bat for it. Both names must
    // exist below the striker.
    if (m_Wanted == Wanted::LegBefore || m_Wanted == Wanted::NotOut || m_Wanted == Wanted::FullToss ||
        m_Wanted == Wanted::Stumping)
        for (const char* name : { "bat_colliders_left", "bat_colliders_right" })
            batsmen.GetOnStrikeBatsmanGameobject()->FindBelow(name)->Get<Collider>()->SetEnabled(false);
}

// The side that lost the call may ask for a review. If that isn't the player's, he changes sides until it is decided.
void ReviewTrial::GiveReviewToPlayer(bool isPlayers)
{
    GamePlayController& play   = *GamePlayController::Instance();
    MatchInfo&          match  = *play.GetMatchInfo();
    const Appeal&       appeal = play.GetBallOutcome().appeal;
    play.isPlayedByComputer    = !isPlayers;
    // Decided in the first call only, because the swap itself changes what GetIsUserBatting()
    // says. Given out while the user bats needs no swap, as he has lost the call; given out while
    // he fields does, and so does not out while he bats.
    if (isPlayers)
        m_HasChangedSides = appeal.isReviewable && appeal.isGivenOut != match.GetIsUserBatting();
    // A second swap restores the teams, so each call with true needs one with false after it.
    if (m_HasChangedSides)
        std::swap(match.userTeam, match.opponentTeam);
}

void ReviewTrial::OnBallDead()
{
    GamePlayController& play                                = *GamePlayController::Instance();
    // Filled up after every ball, so that reviews used in one trial don't run out for the next.
    play.GetMatchInfo()->GetInnings().iBattingTeamDRSReview = 2;
    play.GetMatchInfo()->GetInnings().iBowllngTeamDRSReview = 2;
    play.GetMatchInfo()->laws.overs                         = 50;
    // A ball that fits ends the case. The outcome of any other ball is wiped, also when no case is
    // wanted, so it counts for nothing.
    if (StageBall())
        m_Wanted = Wanted::None;
    else
        play.GetBallOutcome() = {};
}

// Changes the shared outcome, although it is const, and does so before it knows whether the ball
// fits. That relies on OnBallDead to wipe the outcome when this returns false.
bool ReviewTrial::StageBall() const
{
    const Ball&  ball    = *GamePlayController::Instance()->GetBallController();
    BallOutcome& outcome = GamePlayController::Instance()->GetBallOutcome();
    switch (m_Wanted)
    {
    case Wanted::None: return false;
    case Wanted::Boundary: return outcome.isBoundary && outcome.isHit;
    case Wanted::Wicket:
        // The wicket stands as it is, without referral or review.
        outcome.appeal.isReferred = outcome.appeal.isReviewable = false;
        return FindDismissal(outcome.outEvent) || outcome.appeal.isGivenOut;
    case Wanted::LegBefore:
    case Wanted::NotOut:
    case Wanted::BatPad:
    case Wanted::FullToss:
        // Replaces the whole outcome, whatever really happened, with an appeal for leg before.
        // Only NotOut starts with the batsman not given out.
        outcome = { .appeal = { .kind = BattingStatus::kLBW, .isGivenOut = m_Wanted != Wanted::NotOut, .isReviewable = true } };
        // BatPad needs a touch of both bat and pad; the other three need the pad without the bat.
        return ball.GetHitPad() && ball.GetHasHitBat() == (m_Wanted == Wanted::BatPad);
    // Keeps the ball's own outcome and only refers it, so the ball must have led to a stumping
    // appeal by itself.
    case Wanted::Stumping: outcome.appeal.isReferred = true; return outcome.appeal.kind == BattingStatus::kStumped;
    case Wanted::Edge:
        outcome = { .isHit = true, .appeal = { .kind = BattingStatus::kOutEdge, .isGivenOut = true, .isReviewable = true } };
        // Set after the assignment above, which would otherwise erase it.
        outcome.caughtBy = GamePlayController::Instance()->GetKeeperController()->GetFielderStats().ID;
        return ball.GetHasHitBat() && ball.isInsideOrOutSideEdge();
    case Wanted::Missed:
        // Given out for an edge although OnStep moved the stroke away from the ball, so this is a
        // call that a review can overturn.
        outcome = { .appeal = { .kind = BattingStatus::kOutEdge, .isGivenOut = true, .isReviewable = true } };
        return ball.GetIsGoneThroughStumps() && ball.GetIsStrokeOffered();
    // Like the stumping, this needs a real run-out appeal and only refers it.
    case Wanted::RunOut: outcome.appeal.isReferred = true; return outcome.appeal.GetIsRunOut();
    }
    return false;
}
