#include "presentation/reviews/EdgeDetection.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "match/ball/Ball.h"
#include "match/batting/BatsmanController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchVisibility.h"
#include "presentation/commentary/CommentaryManager.h"
#include "presentation/reviews/EdgeTrace.h"
#include "presentation/reviews/ReviewClock.h"
#include "presentation/stadium/Stadium.h"
#include "ui/SceneParts.h"

REFLECT(EdgeDetection)
{
    FIELD(m_DRSCamera);
    FIELD(m_PanelSnicko);
    FIELD(m_MethodName);
    FIELD(m_Trace);
    FIELD(m_EdgeStatus);
    FIELD(m_EdgeResult);
}

namespace
{
using EdgeSample = SnickoRecordingData::Sample;
using EdgeMethod = DRSCameras::DRSCameraTypes;

constexpr float SamplesAroundTouch = 3;
constexpr float PassSeconds = 1.7f, TurnSeconds = 0.25f;
}

bool EdgeDetection::TakeClip()
{
    const Ball& ball = *GamePlayController::Instance()->GetBallController();
    m_Samples        = ball.GetSnickoRecordingData().samples;
    m_HasEdge        = ball.GetHasHitBat();
    m_Contact        = m_HasEdge ? ball.GetBatContact() : ball.GetLastContact();
    m_BallShift      = Zero;
    if (m_HasEdge ? !FindTouch() : !FindMiss())
        return false;

    const auto last = static_cast<float>(m_Samples.size() - 1);
    m_First         = std::max(m_Touch - SamplesAroundTouch, 0.f);
    m_Last          = std::min(m_Touch + SamplesAroundTouch, last);

    // The recording ends when the ball reaches the pad.
    constexpr float PadAtEnd = 0.9f;
    m_ReachesPad             = ball.GetHitPad() && m_Last == last;
    m_Trace.Get()->SetSounds(m_HasEdge ? std::optional(ToClipPart(m_Touch)) : std::nullopt,
                             m_ReachesPad ? std::optional(PadAtEnd) : std::nullopt);
    return true;
}

bool EdgeDetection::FindTouch()
{
    const auto after = std::ranges::find(m_Samples, true, &EdgeSample::hasHitBat);
    if (after == m_Samples.end() || after == m_Samples.begin())
        return false;
    const float toBat   = glm::distance(std::prev(after)->ballPosition, m_Contact.place);
    const float fromBat = glm::distance(m_Contact.place, after->ballPosition);
    m_Touch             = static_cast<float>(after - m_Samples.begin()) - fromBat / std::max(toBat + fromBat, 0.001f);
    return true;
}

// Whether the ball passed the bat so closely that a review makes sense.
bool EdgeDetection::FindMiss()
{
    constexpr float       CloseMetres  = 0.3f;
    constexpr std::size_t LeastSamples = 4;

    const auto nearest = std::ranges::min_element(m_Samples, {}, &EdgeSample::toBat);
    if (m_Samples.size() < LeastSamples || nearest->toBat > CloseMetres)
        return false;
    if (m_Contact.kind == BallContact::Kind::Pad)
    {
        m_Touch = static_cast<float>(m_Samples.size() - 1);
        return true;
    }
    m_Touch         = static_cast<float>(nearest - m_Samples.begin());
    m_Contact.place = nearest->ballPosition;
    return true;
}

Routine EdgeDetection::Play(EdgeMethod type, std::function<void()> onSeenTwice)
{
    const GamePlayController& play      = *GamePlayController::Instance();
    const bool                isHotSpot = type == EdgeMethod::HotSpot;
    play.GetVisibility().Hide(*this, Sight::NonStriker | Sight::Bowler | Sight::Fielders | Sight::Umpires);
    if (!isHotSpot && m_HasEdge)
        co_await AlignBall();
    SetShown(m_PanelSnicko, true);
    SetWords(m_MethodName, isHotSpot ? "HOT SPOT" : "EDGE DETECTION");
    SetWords(m_EdgeResult, m_HasEdge ? "EDGED" : "NO EDGE");
    m_DRSCamera.Get()->ShowCamera(type, m_Contact,
                                  play.GetBallController()->GetStrikerHand() != Defines::BatsmanHand::kLeftHand);
    if (Stadium* stadium = Stadium::Instance())
        stadium->SetTextureColorForHotspot(isHotSpot);
    if (isHotSpot)
        CommentaryManager::Instance().PlayHotspotFile(true);

    // A ball that goes on into the pad is tracked afterwards, so two are enough.
    const int passes = isHotSpot || (!m_HasEdge && m_ReachesPad) ? 2 : 3;
    for (int pass = 0; pass < passes; ++pass)
    {
        co_await PlayPass(type, pass % 2 == 0);
        if (!m_HasEdge)
            CommentaryManager::Instance().PlaySnickoFile(false);
        SetShown(m_EdgeStatus, isHotSpot || !m_HasEdge || pass > 0);
        if (pass == 1 && onSeenTwice)
            onSeenTwice();
        co_await HoldReview(TurnSeconds);
    }
    if (!isHotSpot && (m_HasEdge || m_ReachesPad))
        co_return;

    // Ends on the contact or the gap, so that the verdict appears over the evidence and not over the start of the clip.
    Pose(m_Touch);
    m_Trace.Get()->SetPlayhead(ToClipPart(m_Touch));
    co_await NextPass();
    if (isHotSpot)
        ShowHeat(m_Last);
}

// The box in which the bat hits the ball is larger than the bat. In a close-up the gap would be visible, so the ball is moved
// to the bat.
Routine EdgeDetection::AlignBall()
{
    Pose(m_Touch);
    co_await NextPass();
    const BatsmanController& batsmen = *GamePlayController::Instance()->GetBatsmanController();
    const GameObject*        edge    = batsmen.ShowHotSpot(m_Contact);
    const Vector3            touching =
        edge ? MoveTowards(edge->GetTransform().GetPosition(), m_Contact.place, BallRadius) : m_Contact.place;
    m_BallShift     = touching - m_Contact.place;
    m_Contact.place = touching;
    batsmen.HideAllBatDecals();
}

Routine EdgeDetection::PlayPass(EdgeMethod type, bool isForwards)
{
    for (float part = 0; part < 1;)
    {
        part               = Clamp01(part + GetReviewFrameSeconds() / PassSeconds);
        const float sample = Lerp(m_First, m_Last, isForwards ? part : 1 - part);
        Pose(sample);
        m_Trace.Get()->SetPlayhead(ToClipPart(sample));
        if (type == EdgeMethod::HotSpot)
            ShowHeat(sample);
        else if (m_HasEdge && sample >= m_Touch)
            CommentaryManager::Instance().PlaySnickoFile(true);  // has an effect only once a ball
        co_await NextPass();
    }
}

void EdgeDetection::Pose(float sample) const
{
    const auto        index = std::min(static_cast<std::size_t>(sample), m_Samples.size() - 2);
    const float       part  = sample - static_cast<float>(index);
    const EdgeSample &from = m_Samples[index], &to = m_Samples[index + 1];

    ActorPose pose = from.striker;
    pose.position  = glm::mix(pose.position, to.striker.position, part);
    if (pose.stateHash == to.striker.stateHash)
        pose.statePart = Lerp(pose.statePart, to.striker.statePart, part);

    const GamePlayController& play = *GamePlayController::Instance();
    play.GetBatsmanController()->SetBatsmanForSnicko(pose);
    play.GetBallController()->ShowForReview(glm::mix(from.ballPosition, to.ballPosition, part) + m_BallShift,
                                            glm::slerp(from.ballRotation, to.ballRotation, part));
}

// Shows the warm spot on the bat, and then the one on the pad.
void EdgeDetection::ShowHeat(float sample) const
{
    const GamePlayController& play    = *GamePlayController::Instance();
    const BatsmanController&  batsmen = *play.GetBatsmanController();
    const BallContact&        last    = play.GetBallController()->GetLastContact();
    std::vector<Vector3>      marks;
    const auto                add = [&](const BallContact& contact) {
        if (const GameObject* mark = batsmen.ShowHotSpot(contact))
            marks.push_back(mark->GetTransform().GetPosition());
    };
    batsmen.HideAllBatDecals();
    if (sample >= m_Touch)
        add(m_Contact);
    if (m_ReachesPad && last.kind == BallContact::Kind::Pad && sample >= m_Last)
        add(last);
    m_DRSCamera.Get()->ShowHeat(marks);
}

void EdgeDetection::Hide()
{
    if (!m_PanelSnicko.Get()->GetIsActive())
        return;
    if (Stadium* stadium = Stadium::Instance())
        stadium->SetTextureColorForHotspot(false);
    SetShown(m_PanelSnicko, false);
    SetShown(m_EdgeStatus, false);
    m_DRSCamera.Get()->Hide();
    const GamePlayController* play = GamePlayController::Instance();
    if (!play || !play->GetBatsmanController())
        return;
    play->GetVisibility().Restore(*this);
    play->GetBatsmanController()->HideAllBatDecals();
}
