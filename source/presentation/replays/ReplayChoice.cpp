#include "presentation/replays/ReplayChoice.h"

#include "match/ball/BallContact.h"
#include "match/batting/Dismissals.h"
#include "match/gameplay/ReplayData.h"

namespace
{
using ReplayView = Defines::ReplayCameraType;

struct ReplayedStroke
{
    float degrees = 0;  // 0 past the keeper, 180 past the bowler
    bool  isEdged = false;

    bool GetIsBetween(float from, float to) const { return degrees > from && degrees < to; }
    bool GetIsStraight() const { return GetIsBetween(150, 210); }
};

ReplayedStroke GetReplayedStroke(const ReplayData& record)
{
    const BallContact* contact = record.Find<BallContact>();
    if (!contact || contact->kind != BallContact::Kind::Bat)
        return {};
    const float degrees = std::atan2(contact->velocity.x, contact->velocity.z) * DegreesPerRadian;
    return { degrees < 0 ? degrees + 360 : degrees, contact->GetIsEdge() };
}

ReplayShot OnBowler(ReplayView camera)
{
    return { camera, ReplayShot::Target::Bowler };
}

ReplayShot ChooseForFour(float draw)
{
    if (draw < 0.33f)
        return { ReplayView::ReplayCam };
    return OnBowler(draw < 0.66f ? ReplayView::SideMidPitchLeg : ReplayView::SideMidPitchOff);
}

ReplayShot ChooseForSix(const ReplayedStroke& stroke, float draw)
{
    if (stroke.GetIsStraight())
        return draw < 0.5f ? OnBowler(ReplayView::KeeperViewOskarelCam) : ReplayShot{ ReplayView::StumpCamBatting };
    if (stroke.GetIsBetween(90, 270))
        return { stroke.degrees <= 180 ? ReplayView::WideMidWicket : ReplayView::OskarelCam };
    if (draw < 0.6f)
        return { draw < 0.3f ? ReplayView::OskarelCam_Q3 : ReplayView::OskarelCam_Q4, ReplayShot::Target::NonStriker };
    return { stroke.degrees <= 90 ? ReplayView::ShortThirdMan : ReplayView::ShortFineLeg };
}

ReplayShot ChooseForCatch(const ReplayedStroke& stroke, float draw)
{
    if (stroke.isEdged)
        return { ReplayView::MidPitch };
    if (stroke.GetIsStraight())
        return OnBowler(ReplayView::KeeperViewOskarelCam);
    if (stroke.GetIsBetween(45, 135))
        return OnBowler(ReplayView::SideMidPitchOff);
    if (stroke.GetIsBetween(225, 315))
        return OnBowler(ReplayView::SideMidPitchLeg);
    return { !stroke.GetIsBetween(90, 270) && draw < 0.5f ? ReplayView::MidPitch : ReplayView::ReplayCam };
}
}

TransitionId ChooseReplayTransition(const BallOutcome& ball)
{
    if (FindDismissal(ball.outEvent))
        return TransitionId::Wicket;
    if (!ball.isBoundary || !ball.isHit)
        return TransitionId::None;
    return ball.GetIsSix() ? TransitionId::Six : TransitionId::Four;
}

ReplayShot ChooseReplayShot(const ReplayData& record)
{
    const BallOutcome&   ball   = record.outcome;
    const ReplayedStroke stroke = GetReplayedStroke(record);
    const float          draw   = record.values.replay;
    if (ball.isBoundary && stroke.isEdged)
        return { ReplayView::MidPitch };
    if (ball.isBoundary)
        return ball.GetIsSix() ? ChooseForSix(stroke, draw) : ChooseForFour(draw);

    switch (ball.outEvent)
    {
    case BattingStatus::kOutEdge:
        return { draw < 0.33f ? ReplayView::ShortThirdMan : draw < 0.66f ? ReplayView::ShortFineLeg : ReplayView::ReplayCam };
    case BattingStatus::kCatchOut: return ChooseForCatch(stroke, draw);
    case BattingStatus::kLBW:
    case BattingStatus::kBowled: return draw < 0.5f ? ReplayShot{ ReplayView::MidPitch } : OnBowler(ReplayView::BallCam);
    case BattingStatus::kRunOut:
    case BattingStatus::kRunOutByKeeper:
        return OnBowler(draw < 0.5f ? ReplayView::SideMidPitchLeg : ReplayView::SideMidPitchOff);
    case BattingStatus::kStumped: return { ReplayView::ReplayCam };
    // From the stumps, the striker would hide the bowler and the catch.
    case BattingStatus::kCaughtAndBowled: return OnBowler(ReplayView::KeeperViewOskarelCam);
    default: return ball.isNoBall ? OnBowler(ReplayView::SideMidPitchOff) : ReplayShot{ ReplayView::ReplayCam };
    }
}

Defines::ReplayCameraType ChooseWicketView(const BallOutcome& ball)
{
    switch (ball.outEvent)
    {
    case BattingStatus::kBowled:
    case BattingStatus::kStumped: return ReplayView::FieldStumpView;
    case BattingStatus::kRunOut: return ReplayView::ReplayCamThirdUmpireBowlerEnd;
    case BattingStatus::kRunOutByKeeper: return ReplayView::ReplayCamThirdUmpireKeeperEnd;
    default: return ReplayView::None;
    }
}

bool GetIsOfHit(const BallOutcome& ball)
{
    const DismissalRule* dismissal = FindDismissal(ball.outEvent);
    return !dismissal || (dismissal->inTheBook != BattingStatus::kOutEdge && dismissal->inTheBook != BattingStatus::kRunOut);
}
