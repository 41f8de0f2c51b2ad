/*
 * Ties the tutorial's steps to the balls of the match. Before each ball, OnActorsPlaced clears
 * m_Ball and gives batsman and bowler a lesson that limits what they may do. OnStep then watches
 * the computer's bowler, the shot and the running, while OnFrame watches the player's choices and
 * the player's own bowling. When the moment for a step comes, Ask starts it; Answer reports the
 * current step as finished and starts the next. Both GamePlayController and GameplayTutorial must
 * exist while this runs.
 */
#include "modes/tutorial/TutorialDirector.h"

#include "core/settings/Settings.h"
#include "core/sound/SoundManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/ball/Ball.h"
#include "match/batting/BatsmanController.h"
#include "match/batting/UIBattingControl.h"
#include "match/bowling/BowlerController.h"
#include "match/bowling/PitchGrid.h"
#include "match/bowling/UIBowlingControl.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchVisibility.h"
#include "match/gameplay/Stages.h"
#include "modes/tutorial/GameplayTutorial.h"
#include "presentation/cameras/ReplayCameraController.h"
#include "ui/popup/PopupBuilder.h"

#include <cmath>

using enum GameplayTutorialState;

REFLECT(TutorialDirector)
{}

namespace
{
constexpr int BallsOfInnings = 100;  // more than any lesson has
}

GamePlayController& TutorialDirector::GetPlay()
{
    return *GamePlayController::Instance();
}

GameplayTutorial& TutorialDirector::GetTutorial()
{
    return *GameplayTutorial::Instance();
}

// Needs a match: OnStep and OnFrame check for one before they get here.
const MatchInfo& TutorialDirector::GetMatch()
{
    return *GetPlay().GetMatchInfo();
}

bool TutorialDirector::GetIsBatting()
{
    return GetMatch().GetIsUserBatting();
}

const TutorialGameplayBattingData& TutorialDirector::GetBattingData() const
{
    // The balls faced so far are the index of the ball to come: 0 before the first.
    return GetPlannedBall(GetTutorial().GetLessons().ballsFaced, GetMatch().GetInnings().TeamBallsFaced);
}

const TutorialGameplayBowlingData& TutorialDirector::GetBowlingData() const
{
    // The same count serves for bowling, as it belongs to the innings and not to the player's
    // team.
    return GetPlannedBall(GetTutorial().GetLessons().ballsBowled, GetMatch().GetInnings().TeamBallsFaced);
}

Defines::BowlingDeliveryType TutorialDirector::GetWantedDelivery() const
{
    const auto& deliveries = GetPlay().GetBowlerController()->GetInput().GetAbility().deliveries;
    const auto  planned    = GetBowlingData().bowlingDeliveryType;
    // If the bowler can't bowl the planned delivery, the last one he has is wanted instead.
    // Otherwise GetAllowsDelivery would wait for a choice that isn't offered. With no list at all,
    // the plan stands.
    return std::ranges::count(deliveries, planned) || deliveries.empty() ? planned : deliveries.back();
}

void TutorialDirector::OnStart()
{
    GetPlay().GetStages().Add(Stage::Show, *this, [this](Resume resume) { OnBallShown(resume); });
    MatchEvents::Get().onActorsPlaced.Add(this, &TutorialDirector::OnActorsPlaced);
    MatchEvents::Get().onRunCall.Add(this, &TutorialDirector::OnRunCall);
    if (UIBowlingControl* controls = GameObject::FindFirst<UIBowlingControl>())
        controls->onSideChosen.Add(this, &TutorialDirector::OnSideChosen);
}

// Before each ball
void TutorialDirector::OnActorsPlaced()
{
    // Forgets what was asked and seen during the last ball, so each hint can come again.
    m_Ball = {};
    SoundManager::Instance().PlayMainMenuSound();  // crowd noise would be odd while play stands still for a hint
    // Only the coach and the hints are on the screen.
    GetPlay().GetVisibility().Hide(*this, Sight::ScoreBar | Sight::PauseButton | Sight::Panels | Sight::FieldMap);

    // Set for both sides, but only the player's batting gets the hints and the planned shot below.
    BattingLesson batting{ .allows = [this](const ShotCommand& shot) { return GetAllowsShot(shot); } };
    if (GetIsBatting())
    {
        const TutorialGameplayBattingData& ball = GetBattingData();
        batting.isAsking                        = [] {
            const GameplayTutorialState step = GetTutorial().GetState();
            return step != NONE && step != INFORMATION && step != COMPLETED && !Orvel::UI::PopupBuilder::IsPopupShown();
        };
        // A step across while play is paused for the shot would never end, and the shot would have to wait for it.
        batting.asksToMove = [] {
            const GameplayTutorialState step = GetTutorial().GetState();
            return step == SELECTMOVEMENT || step == SELECTRUN || step == SELECTDIVE;
        };
        batting.type    = ball.shotType;
        batting.degrees = ball.projectionAngleY;
        // A negative force in the plan counts as 0.
        batting.speed   = std::max(ball.force, 0.0f);
        batting.runs    = ball.runsToTake;
    }
    // While the player bowls, the computer's batsman misses, and the delivery goes on to hit the
    // stumps.
    batting.misses = !GetIsBatting();
    GetPlay().GetBatsmanController()->SetLesson(std::move(batting));

    // Stays empty while the player bats, as these limits are for the player's own bowling.
    std::optional<BowlingLesson> bowling;
    if (!GetIsBatting())
        bowling = BowlingLesson{ .allows = [this](const DeliveryCommand& step) { return GetAllowsDelivery(step); },
                                 .hitsStumps = true };
    GetPlay().GetBowlerController()->SetLesson(std::move(bowling));
}

void TutorialDirector::Ask(GameplayTutorialState step, bool pauses)
{
    GetTutorial().ChangeGameplayTutorialState(step, pauses);
}

void TutorialDirector::Answer(GameplayTutorialState next, bool pauses)
{
    // Reported first: the change of step restarts the time that the report contains.
    GetTutorial().onTutorialStateFinish();
    GetTutorial().ChangeGameplayTutorialState(next, pauses);
}

// The first lesson has no ball of its own.
void TutorialDirector::OpenLesson()
{
    m_Ball.isOpened = true;
    // One number for a ball of either innings: with two balls faced in the second innings it is 1
    // * 100 + 2 = 102.
    const int ball  = GetMatch().currentInningsIndex * BallsOfInnings + GetMatch().GetInnings().TeamBallsFaced;
    // If the count of balls hasn't risen since the last opening, the same ball is being repeated,
    // and the lesson stays as it is.
    if (std::exchange(m_OpenedBall, ball) == ball)
        return;
    // At the first ball after the opening lesson the index is already past 0, so moving on here
    // would depend on that: only a tutorial still on its first lesson isn't completed.
    if (!GetTutorial().GetIsFirstTutorial())
        GetTutorial().CompleteTutorial();
    GetTutorial().OpenTutorial();
}

// After the last ball the coach says goodbye, and the match ends.
void TutorialDirector::OnBallShown(Resume resume)
{
    constexpr float SecondsOfJoy = 2;  // over the player's wicket

    const auto bowled = static_cast<std::size_t>(GetMatch().GetInnings().TeamBallsFaced);
    // Batting innings simply go on. With one planned ball to bowl, a count of 1 ends the lessons.
    if (GetIsBatting() || bowled < GetTutorial().GetLessons().ballsBowled.size())
        return resume();
    // `resume` isn't called here, so play is held in this stage while the coach speaks.
    CallLater(&TutorialDirector::EndLessons, SecondsOfJoy);
}

void TutorialDirector::EndLessons()
{
    // Moves on to the closing lesson; if the index is already at the last one, it stays there.
    GetTutorial().CompleteTutorial();
    GetTutorial().OpenTutorial();
}

void TutorialDirector::OnStep()
{
    if (!GetPlay().GetMatchInfo() || !GetIsBatting() || GetPlay().GetIsBallDead())
        return;
    // Comes first, because it opens the lesson before a shot or a run can be asked for.
    WatchComputersBowler(*GetPlay().GetBowlerController());
    WatchShot(*GetPlay().GetBatsmanController());
    WatchRunning(*GetPlay().GetBatsmanController());
}

void TutorialDirector::OnFrame()
{
    if (!GetPlay().GetMatchInfo() || GetPlay().GetIsBallDead())
        return;
    // Batting is watched during the coach's text too, since its checks only react to their own
    // steps. Bowling waits until the text is dismissed.
    if (GetIsBatting())
        WatchBattingChoices(*GetPlay().GetBatsmanController());
    else if (GetTutorial().GetState() != INFORMATION)
        WatchUsersBowler(*GetPlay().GetBowlerController());
}

// Batting

void TutorialDirector::WatchComputersBowler(const BowlerController& bowler)
{
    using enum BowlerDeliveryState;
    // Relies on the order of the states: a bowler who is already past this one also opens the
    // lesson. The return leaves the coach's step in place until a later call.
    if (!m_Ball.isOpened && bowler.GetDeliveryState() >= kSelectDeliveryType)
        return OpenLesson();
    if (m_Ball.hasBegun || bowler.GetDeliveryState() < kAdjustSpeedoMeter)
        return;
    m_Ball.hasBegun = true;
    // Asked only now, as the coach's panel leaves a batting lesson at NONE when it is dismissed.
    if (const GameplayTutorialState step = GetTutorial().GetCurrentTutorialData().nextTutorialState; step != NONE)
        Ask(step);
}

// The choices that the player makes before the ball comes
void TutorialDirector::WatchBattingChoices(const BatsmanController& batsmen)
{
    const GameplayTutorialState step = GetTutorial().GetState();
    // Also ends the step if the plan has no movement or the batsman can't step any more, so that
    // it isn't left waiting.
    if (step == SELECTMOVEMENT && (GetBattingData().buttonMovement == ButtonMovement::None || !batsmen.GetCanStep()))
        return Answer();
    // A different shot leaves the step open until the planned one is chosen.
    if (step == SELECTSHOTTYPE)
        if (const UIBattingControl* controls = GameObject::FindFirst<UIBattingControl>();
            controls && controls->GetChosenShot() == GetBattingData().shotType)
            return Answer();
    // The ball has been hit.
    if ((step == SELECTPROSHOTTYPE || step == SELECTDIRECTION) && batsmen.GetStroke())
        Answer();
}

// Pauses play exactly when a shot would be perfect.
void TutorialDirector::WatchShot(const BatsmanController& batsmen)
{
    // Asked once for each ball, in the first step of play where the shot is possible and its
    // timing part is no longer above 0.
    if (m_Ball.isShotAsked || batsmen.GetShotMoment() != BatsmanController::Moment::Open ||
        batsmen.GetTimingPart(GetBattingData().shotType) > 0)
        return;
    m_Ball.isShotAsked = true;
    // GetAllowsShot accepts a shot in just these two steps, so a shot played before the pause is
    // refused.
    Ask(Settings::GetIsSwipeControl() ? SELECTPROSHOTTYPE : SELECTDIRECTION);
}

bool TutorialDirector::GetAllowsShot(const ShotCommand& shot) const
{
    constexpr float RoughlyDegrees = 55;  // of the two arrow keys for a diagonal, one is enough

    const GameplayTutorialState step = GetTutorial().GetState();
    // The remainder takes the short way round the circle: 350 degrees against a planned 10 differ
    // by -20, not 340, and are allowed. Exactly 55 is too far.
    return (step == SELECTPROSHOTTYPE || step == SELECTDIRECTION) &&
           std::abs(std::remainder(shot.degrees - GetBattingData().projectionAngleY, 360.0f)) < RoughlyDegrees;
}

void TutorialDirector::WatchRunning(const BatsmanController& batsmen)
{
    const TutorialGameplayBattingData& ball = GetBattingData();
    // For two planned runs the hint comes twice, each time as soon as the button can be pressed.
    // The return keeps a dive from replacing it in the same step.
    if (m_Ball.runsAsked < ball.runsToTake && batsmen.GetCanPress(BattingButton::kButtonStartRunning))
    {
        ++m_Ball.runsAsked;
        return Ask(SELECTRUN);
    }
    // With three runs planned, this is true once two are taken.
    const bool isLastRun = batsmen.GetRunsTakenWhileRunning() + 1 == ball.runsToTake;
    if (ball.dive && isLastRun && !m_Ball.isDiveAsked && batsmen.GetCanPress(BattingButton::kButtonDiveRBW))
    {
        m_Ball.isDiveAsked = true;
        // The live cameras follow the ball.
        if (ReplayCameraController* cameras = ReplayCameraController::Instance())
            cameras->ActivateCamera(Defines::ReplayCameraType::CollectionCameraAtWK, batsmen.GetRunnerInDanger());
        Ask(SELECTDIVE);
    }
}

void TutorialDirector::OnRunCall(const RunCall&)
{
    // Any run call answers either hint, and calls made during other steps are ignored.
    if (GetTutorial().GetState() == SELECTRUN || GetTutorial().GetState() == SELECTDIVE)
        Answer();
}

// Bowling

bool TutorialDirector::GetAllowsDelivery(const DeliveryCommand& delivery) const
{
    using enum BowlerDeliveryState;
    // Confirming is only possible in the step that asks for it. While the marker or the swing is
    // still being chosen, an early press is refused.
    const GameplayTutorialState step = GetTutorial().GetState();
    if (Orvel::UI::PopupBuilder::IsPopupShown())
        return false;
    switch (delivery.step)
    {
    case kNone: return true;
    case kAdjustPitchPointer: return step == PRESSOKPITCHGRID;
    case kSelectDeliveryType: return step == SELECTBOWLINGDELIVERY && delivery.type == GetWantedDelivery();
    case kAdjustSwingOrSpin: return step == PRESSOKSWINGSPIN;
    case kAdjustSpeedoMeter: return step == PRESSOKSPEED;
    default: return false;
    }
}

void TutorialDirector::OnSideChosen(ButtonTag)
{
    // Changes of side in other steps are left to the bowling controls alone.
    if (GetTutorial().GetState() == SELECTSIDE)
        Answer(SELECTPITCHGRID);
}

// True once the player has moved the marker and then left it alone for a moment.
bool TutorialDirector::GetHasRested(float value)
{
    constexpr float SecondsOfRest = 0.35f;

    // An exact comparison is enough, as an untouched marker keeps the same value.
    const bool isMoving = std::exchange(m_Ball.lastValue, value) != value;
    m_Ball.hasMoved |= isMoving;
    // Unscaled time goes on while play is paused, as it is for the swing. Any movement starts the
    // count again, and at 60 frames a second about 22 still frames are enough.
    m_Ball.restedSeconds = isMoving ? 0 : m_Ball.restedSeconds + Clock::Get().GetUnscaledFrameSeconds();
    return m_Ball.hasMoved && m_Ball.restedSeconds > SecondsOfRest;
}

void TutorialDirector::WatchUsersBowler(BowlerController& bowler)
{
    using enum BowlerDeliveryState;
    const GameplayTutorialState step = GetTutorial().GetState();
    // Takes the present value as the start, so that the first call of GetHasRested doesn't mistake
    // it for a move.
    const auto                  rest = [this](float value) {
        m_Ball.lastValue     = value;
        m_Ball.hasMoved      = false;
        m_Ball.restedSeconds = 0;
    };

    // The camera only moves while play isn't paused.
    const BowlingView view = bowler.GetView();
    // Returns before the states below are looked at, since their hints would pause play and stop
    // the camera on its way.
    if (view == BowlingView::ToPitch || view == BowlingView::BackToMark)
        return step == PRESSOKPITCHGRID ? Answer() : Ask(NONE, false);

    switch (bowler.GetDeliveryState())
    {
    case kNone:
        if (bowler.GetInput().GetIsBegun())
            bowler.OnButtonClick(-1);  // skips the look at the field
        return;
    case kAdjustPitchPointer:
    {
        const Vector2 place = bowler.GetInput().GetMarker().GetPlace();
        // OpenLesson sets isOpened, so this runs once for each ball.
        if (!m_Ball.isOpened)
        {
            // Must be the same sum as the one given to GetHasRested below, or the first comparison
            // would count as a move.
            rest(place.x + place.y);
            OpenLesson();
            // If the coach has nothing to say, or the ball is a repeated one, the marker's hint
            // starts at once. Otherwise it has to wait for OnCoachDismissed.
            if (GetTutorial().GetState() != INFORMATION)
                Ask(SELECTPITCHGRID, false);
        }
        else if (step == SELECTPITCHGRID && GetHasRested(place.x + place.y) &&
                 IsInTargetCell(bowler.GetBowlerGridIndex(), GetBowlingData().cellIndex))
        {
            // The player only has to reach the target cell; for a perfect delivery the marker is
            // then set by the plan.
            if (GetBowlingData().isPerFectDelivery)
                bowler.SetPitchPointer(GetBowlingData().cellIndex);
            Answer(PRESSOKPITCHGRID, true);
        }
        return;
    }
    // Repeated in each frame without effect once the step is set. It is reported as finished when
    // the swing or spin comes up.
    case kSelectDeliveryType: return Ask(SELECTBOWLINGDELIVERY);
    case kAdjustSwingOrSpin:
        // The first frame in this state: Answer ends the choice of delivery.
        if (step != SELECTSWINGSPIN && step != PRESSOKSWINGSPIN)
        {
            rest(bowler.GetInput().GetMovement());
            // With a movement of 0 there is nothing to adjust, so only the confirmation is asked
            // for.
            Answer(bowler.GetInput().GetMovement() == 0 ? PRESSOKSWINGSPIN : SELECTSWINGSPIN, true);
        }
        else if (step == SELECTSWINGSPIN && GetHasRested(bowler.GetInput().GetMovement()))
            Answer(PRESSOKSWINGSPIN, true);
        return;
    case kAdjustSpeedoMeter:
        // Ends the confirmation of swing or spin, once only, because the step is PRESSOKSPEED from
        // then on.
        if (step != PRESSOKSPEED)
            Answer(PRESSOKSPEED, true);
        return;
    default:
        // The bowler has gone past the speed, so the last hint is finished.
        if (step == PRESSOKSPEED)
            Answer();
    }
}
