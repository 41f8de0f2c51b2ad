#include "presentation/reviews/UIReplayThirdUmpireScreen.h"

#include "core/sound/SoundManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/ball/Stumps.h"
#include "match/batting/Dismissals.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/MatchVisibility.h"
#include "presentation/cameras/ReplayCameraController.h"
#include "presentation/commentary/CommentaryManager.h"
#include "presentation/commentary/DefineSoundFile.h"
#include "presentation/replays/ReplayManager.h"
#include "presentation/reviews/ReviewClock.h"
#include "presentation/stadium/BigScreen.h"
#include "presentation/stadium/Stadium.h"
#include "presentation/transitions/TransitionController.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

REFLECT(UIReplayThirdUmpireScreen)
{
    FIELD(m_ThirdUmpireMark);
    FIELD(m_Waiting);
}

namespace
{
// Seconds of play before the wicket is broken
constexpr float ReplayedFrom = 1.2f, CrawlFrom = 0.45f, SlowestFrom = 0.1f, FastForwardUntil = 1.6f;
constexpr float FastForwardSpeed = 8, CrawlSpeed = 0.2f, SlowestSpeed = 0.1f;

constexpr float FrozenSeconds = 1.8f;  // enough to compare the bat with the crease
constexpr float PageSeconds = 4, WaitingLineAfter = 1.5f;

// Shows a notice on the big screen, and films it. None: returns to the score and to the match's camera.
void ShowOnBigScreen(std::optional<BigScreen::Notice> notice)
{
    Stadium*   stadium = Stadium::Instance();
    BigScreen* screen  = stadium ? stadium->GetBigScreen() : nullptr;
    if (!screen)
        return;
    if (!notice)
    {
        screen->HideNotice();
        return stadium->HideSideScreenCam();
    }
    screen->ShowNotice(*notice);
    if (notice == BigScreen::Notice::Replay || notice == BigScreen::Notice::DecisionPending)
        stadium->ShowSideScreenCam();
}
}

void UIReplayThirdUmpireScreen::OnStart()
{
    if (const GamePlayController* play = GamePlayController::Instance())
        play->GetStages().Add(Stage::Decision, *this, [this](Resume resume) { OnDecision(resume); });
}

void UIReplayThirdUmpireScreen::OnStep()
{
    const GamePlayController* play = GamePlayController::Instance();
    if (!play || play->GetIsReplay())
        return;
    for (const bool isStrikers : { false, true })
    {
        const Stumps* stumps   = isStrikers ? play->GetStumpAtBatsman() : play->GetStumpAtBowler();
        const bool    isBroken = stumps && stumps->GetIsBroken();
        if (!std::exchange(m_WasBroken[isStrikers], isBroken) && isBroken)
        {
            m_IsAtStrikersEnd = isStrikers;
            m_BrokenAt        = play->GetRecorder().GetSecondsSinceRelease();
        }
    }
}

void UIReplayThirdUmpireScreen::OnDecision(Resume resume)
{
    GamePlayController& play = *GamePlayController::Instance();
    const BallOutcome&  ball = play.GetBallOutcome();
    const GameManager*  game = GameManager::Instance();
    // After a match was closed and resumed, the wicket stands again, and there is nothing to show but the decision.
    const bool          isWicketBroken = std::ranges::count(m_WasBroken, true) > 0;
    if (isWicketBroken && ball.appeal.isReferred && !FindDismissal(ball.outEvent) && play.GetMode().GetFeatures().hasReplays &&
        game && game->IsSinglePlayer())
        StartRoutine(Run(resume));
    else
        resume();
}

Routine UIReplayThirdUmpireScreen::Run(Resume resume)
{
    GamePlayController& play   = *GamePlayController::Instance();
    const Appeal        appeal = play.GetBallOutcome().appeal;
    play.GetVisibility().Hide(*this, Sight::ForFillUpCams);
    SetShown(m_Waiting, true);

    co_await Replay(appeal.kind == BattingStatus::kStumped);
    co_await ShowDecision(appeal.isReallyOut);

    GiveDecision(play.GetBallOutcome(), appeal.isReallyOut);
    play.GetFlow().SetIsReplayDue(false);
    play.GetFlow().EndSkip();
    SetShown(m_Waiting, false);
    play.GetVisibility().Restore(*this);
    resume();
}

Routine UIReplayThirdUmpireScreen::Replay(bool isStumping)
{
    using enum Defines::ReplayCameraType;
    const GamePlayController& play     = *GamePlayController::Instance();
    ReplayManager&            replay   = ReplayManager::Instance();
    const auto                isWithin = [&](float seconds) {
        return !replay.isReplay || play.GetRecorder().GetSecondsSinceRelease() > std::max(m_BrokenAt - seconds, 0.f);
    };

    // A record can only be played from the run-up, so everything before the throw plays fast behind the transition.
    const Resume covered;
    TransitionController::showTransition(TransitionId::ThirdUmpire, covered);
    TransitionController::SetIsHeld(true);
    co_await WaitFor(covered, this);
    replay.StartDirectedReplay(ReplayData(play.GetRecorder().GetRecord()));
    replay.SetSpeed(FastForwardSpeed);
    co_await Until([&] { return isWithin(FastForwardUntil); });

    replay.SetSpeed(1);
    replay.ShowCamera(isStumping          ? StumpingCamera1
                      : m_IsAtStrikersEnd ? ReplayCamThirdUmpireKeeperEnd
                                          : ReplayCamThirdUmpireBowlerEnd);
    ShowOnBigScreen(BigScreen::Notice::Replay);
    TransitionController::SetIsHeld(false);
    SetShown(m_ThirdUmpireMark, true);
    CommentaryManager& commentator = CommentaryManager::Instance();
    if (!isStumping)
        commentator.PlayCommentaryWithFIleName(commentator.clips.GetThirdUmpireRunOutFile(commentator.now.partnership));
    co_await Until([&] { return isWithin(ReplayedFrom); });

    replay.SetSpeed(SlowMotionSpeed);
    co_await Until([&] { return isWithin(CrawlFrom); });

    // The batsman's last steps are shown on the whole screen.
    ShowOnBigScreen({});
    replay.SetSpeed(CrawlSpeed);
    if (isStumping)
    {
        replay.ShowCamera(StumpingCamera2);
        commentator.PlayCommentaryWithFIleName(DefineSoundFile::GoodWorkFromKeeper);
    }
    else  // the last two metres of the throw
    {
        if (ReplayCameraController* cameras = ReplayCameraController::Instance())
            cameras->ShowRunner();
        co_await Until([&] { return isWithin(SlowestFrom); });
        replay.SetSpeed(SlowestSpeed);
    }
    co_await Until([&] { return isWithin(0); });

    replay.SetSpeed(0);
    co_await HoldReview(FrozenSeconds);
    SetShown(m_ThirdUmpireMark, false);
    replay.stopReplay();
}

Routine UIReplayThirdUmpireScreen::ShowDecision(bool isOut)
{
    ShowOnBigScreen(BigScreen::Notice::DecisionPending);
    co_await Seconds(WaitingLineAfter);
    CommentaryManager::Instance().PlayCommentaryWithFIleName(isOut ? DefineSoundFile::BigScreenOut
                                                                   : DefineSoundFile::BigScreenNotOut);
    co_await Seconds(PageSeconds - WaitingLineAfter);

    ShowOnBigScreen(isOut ? BigScreen::Notice::Out : BigScreen::Notice::NotOut);
    SoundManager::Instance().PlayGameSFX(SoundEventID::SFX_CrowdRoar);
    co_await Seconds(PageSeconds);
    ShowOnBigScreen({});
}
