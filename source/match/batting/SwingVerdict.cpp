#include "match/batting/SwingVerdict.h"

#include "match/ball/Ball.h"
#include "match/batting/BatsmanController.h"
#include "match/batting/Dismissals.h"
#include "match/fielding/KeeperController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/umpiring/Review.h"

namespace
{
// By ShotTiming. A perfect shot on the right line can only fail because the bat doesn't reach the ball.
constexpr std::string_view TimingWords[] = { "Early", "A little early", "Perfect timing", "A little late", "Late" };
constexpr std::string_view EdgedWords[]  = { "Edged: early", "Edged: a little early", "Edged: out of reach",
                                             "Edged: a little late", "Edged: late" };
constexpr std::string_view BeatenWords[] = { "Beaten: early", "Beaten: a little early", "Beaten: out of reach",
                                             "Beaten: a little late", "Beaten: late" };
// By BetterLine. No line fits a ball that is very wide, or that needs the other foot.
constexpr std::string_view WrongLineWords[] = {
    "Wrong line: hard to reach from there",   "Wrong line: play it straighter", "Wrong line: play it to the other side",
    "Wrong line: play it to the ball's side", "Wrong line: play it wider",      "Too high to hit well"
};

// The keeper appeals for a catch, which may be reviewed. The player must not read here whether the bat has touched the ball.
bool GetIsDisputed(const Ball& ball)
{
    GamePlayController*     play   = GamePlayController::Instance();
    const KeeperController* keeper = play ? play->GetKeeperController() : nullptr;
    return keeper && GetHasReviews(*play) &&
           (play->GetBallOutcome().isCloseToBat || (ball.GetIsThinEdge() && keeper->GetGathering().isCatch));
}
}

SwingVerdict GetSwingVerdict(const BatsmanController& batsmen, const Ball& ball)
{
    using enum SwingVerdict::Tone;
    const ShotTiming timing   = ball.GetShotTiming();
    const auto       i        = static_cast<std::size_t>(timing);
    const bool       isEdged  = ball.isInsideOrOutSideEdge();
    const bool       isBeaten = !ball.GetHasHitBat() && !batsmen.GetIsPlayingAtBall();
    const StrokePlay stroke   = batsmen.GetStroke().value_or(StrokePlay());
    // Said while the ball is on its way, although the bat may still meet it in full.
    const bool       isOffLine = stroke.beside != 0 && !ball.GetHasHitBat();
    if (stroke.isWrongLine && (isEdged || isBeaten || isOffLine || stroke.isWeak))
        return { WrongLineWords[static_cast<std::size_t>(stroke.betterLine)], stroke.isWeak ? Plain : Bad };
    if ((isEdged || isBeaten) && GetIsDisputed(ball))
        return { timing == ShotTiming::PERFECT ? "Out of reach" : TimingWords[i], Bad };
    if (isEdged || isBeaten)
        return { isEdged ? EdgedWords[i] : BeatenWords[i], Bad };
    const bool isMistimed = timing == ShotTiming::EARLY || timing == ShotTiming::LATE;
    return { TimingWords[i], timing == ShotTiming::PERFECT ? Good : isMistimed ? Bad : Plain };
}

std::string_view GetRefusal(const BatsmanController& batsmen)
{
    using enum BatsmanController::Moment;
    const std::optional<BatsmanController::Moment> moment = batsmen.GetRefusedSwing();
    if (!moment)
        return {};
    return moment == TooEarly ? "Too early: wait for the ball" : moment == TooLate ? "Too late" : "Still moving";
}

std::string_view GetReasonOut(const BatsmanController& batsmen, const Ball& ball, const DismissalRule& wayOut)
{
    if (wayOut.inTheBook == BattingStatus::kRunOut)
        return "The throw was quicker";
    if (wayOut.inTheBook == BattingStatus::kStumped)
        return "Out of his ground when he missed it";
    if (!ball.GetIsStrokeOffered())
        return batsmen.GetRefusedSwing() ? GetRefusal(batsmen) : "No shot was played";
    const SwingVerdict verdict = GetSwingVerdict(batsmen, ball);
    if (wayOut.inTheBook == BattingStatus::kBowled && verdict.tone != SwingVerdict::Tone::Bad)
        return "Played on to the stumps";
    return verdict.tone == SwingVerdict::Tone::Good ? "Hit to a fielder: aim for a gap" : verdict.words;
}
