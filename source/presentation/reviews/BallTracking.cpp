#include "presentation/reviews/BallTracking.h"

#include "engine/animation/VirtualCamera.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Canvas2D.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Ease.h"
#include "match/ball/Ball.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatsmanController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchVisibility.h"
#include "presentation/reviews/ReviewClock.h"
#include "presentation/reviews/UIDRSSelection.h"

REFLECT(BallTracking)
{
    Base<Graphic>();
    FIELD(m_TrackingCamera);
}

namespace
{
constexpr float TrackingSpeed = 0.3f, ShortestLegSeconds = 1, FindingSeconds = 1;
constexpr float OpeningSeconds = 0.5f;     // the third umpire still asks for ball tracking, and a finding would interrupt him
constexpr float TrackedRadius  = 0.0625f;  // with the measurement's margin, so that a hit also looks like one
constexpr float GhostAlpha     = 0.45f;

constexpr Color FlownTrack{ 0.89f, 0.16f, 0.14f, 0.88f };
constexpr Color PredictedTrack{ 0.13f, 0.52f, 0.98f, 0.88f };
constexpr Color TrackShadow{ 0, 0, 0, 0.22f };
constexpr Color InLineMat{ 0.16f, 0.3f, 0.85f, 0.36f };
}

TrackingFindings BallTracking::TrackDelivery()
{
    const Ball& ball = *GamePlayController::Instance()->GetBallController();
    m_Delivery       = ball.GetDelivery();
    m_AtStumps       = m_Delivery.GetSecondsTo(StumpsZ);
    m_Pitched        = std::min(m_Delivery.GetSecondsToPitch(), m_AtStumps);
    m_Impact         = std::min(m_Delivery.GetSecondsTo(ball.GetLastContact().place.z), m_AtStumps);
    m_Findings       = TrackBall(m_Delivery.GetPlace(m_Pitched), m_Delivery.GetPlace(m_Impact), m_Delivery.GetPlace(m_AtStumps),
                                 ball.GetStrikerHand());
    return m_Findings;
}

Routine BallTracking::Play(Handle<UIDRSSelection> screen)
{
    const GamePlayController& play = *GamePlayController::Instance();
    constexpr Sight AllButStriker  = Sight::NonStriker | Sight::Bowler | Sight::Keeper | Sight::Fielders | Sight::Umpires;
    play.GetVisibility().Hide(*this, AllButStriker);
    play.GetBatsmanController()->setMaterialsForOnStrikeBatsman(true, GhostAlpha);
    play.GetBallController()->DisableRigidBodyComponent(true);

    m_Shown = 0;
    MoveCamera({ { 0, 3.4f, -19 }, { 0, 0.6f, 2 }, 20 });
    m_TrackingCamera.Get()->GetGameObject().SetActive(true);
    GetGameObject().SetActive(true);
    co_await HoldReview(OpeningSeconds);

    // A full toss hits the pad before it pitches.
    const bool isFullToss = m_Impact < m_Pitched;
    for (const bool isImpact : { isFullToss, !isFullToss })
    {
        const Vector3 place = m_Delivery.GetPlace(isImpact ? m_Impact : m_Pitched);
        if (isImpact)
        {
            co_await FlyTo(m_Impact, { { 0, 1.9f, place.z - 7 }, { 0, 0.55f, place.z }, 17 });
            screen.Get()->ShowImpact(m_Findings.impact);
        }
        else
        {
            co_await FlyTo(m_Pitched, { { 0, 3.2f, place.z - 8 }, { 0, 0.2f, Lerp(place.z, StumpsZ, 0.3f) }, 22 });
            screen.Get()->ShowPitching(m_Findings.pitching);
        }
        co_await HoldReview(FindingSeconds);
    }

    play.GetVisibility().Hide(*this, Sight::Characters);
    co_await FlyTo(m_AtStumps, { { 0, 1.3f, StumpsZ - 6 }, { 0, 0.45f, StumpsZ }, 14 });
    screen.Get()->ShowWickets(m_Findings.wickets);
    co_await HoldReview(FindingSeconds);
}

void BallTracking::Hide()
{
    GetGameObject().SetActive(false);
    m_TrackingCamera.Get()->GetGameObject().SetActive(false);
    if (const GamePlayController* play = GamePlayController::Instance())
        play->GetVisibility().Restore(*this);
}

Routine BallTracking::FlyTo(float seconds, Viewpoint view)
{
    const float     from     = m_Shown;
    const Viewpoint fromView = m_View;
    const float     length   = std::max((seconds - from) / TrackingSpeed, ShortestLegSeconds);
    for (float part = 0; part < 1;)
    {
        co_await NextPass();
        part              = Clamp01(part + GetReviewFrameSeconds() / length);
        m_Shown           = part < 1 ? Lerp(from, seconds, part) : seconds;
        const float eased = Apply(Ease::InOutSine, part);
        MoveCamera({ glm::mix(fromView.eye, view.eye, eased), glm::mix(fromView.aim, view.aim, eased),
                     Lerp(fromView.fieldOfViewDegrees, view.fieldOfViewDegrees, eased) });
    }
}

void BallTracking::MoveCamera(const Viewpoint& view)
{
    m_View                = view;
    VirtualCamera& camera = *m_TrackingCamera.Get();
    camera.GetTransform().SetPosition(view.eye);
    camera.GetTransform().LookAt(view.aim);
    camera.SetFieldOfView(view.fieldOfViewDegrees);
    MarkChanged();
}

StrokePoint BallTracking::Project(Vector3 place, Vector2 size) const
{
    constexpr float NearestMetres = 1.5f;

    const Vector3 seen  = m_TrackingCamera.Get()->GetTransform().ToLocal(place);
    const float   metre = size.y / (2 * std::tan(m_View.fieldOfViewDegrees * RadiansPerDegree / 2) * seen.z);
    if (seen.z < NearestMetres)
        return { .width = 0 };
    return { size / 2.f + Vector2(seen.x, -seen.y) * metre, metre };
}

void BallTracking::Draw(Canvas2D& canvas, Vector2 size)
{
    DrawMat(canvas, size);

    // Drawn from the stumps towards the camera, so that nearer parts cover the rest. The marks are above the whole track.
    DrawTrack(canvas, size, m_Impact, m_Shown, PredictedTrack);
    DrawTrack(canvas, size, 0, std::min(m_Shown, m_Impact), FlownTrack);
    for (const float seconds : { m_Pitched, m_Impact })
        if (seconds < m_Shown)
            DrawBall(canvas, size, seconds, seconds > m_Impact ? PredictedTrack : FlownTrack);
    DrawBall(canvas, size, m_Shown, m_Shown > m_Impact ? PredictedTrack : FlownTrack);
}

// The strip between the wickets in which a ball is in line.
void BallTracking::DrawMat(Canvas2D& canvas, Vector2 size) const
{
    const float               nearEnd = std::max(-StumpsZ, m_View.eye.z + 2);
    std::vector<CanvasVertex> corners;
    for (const float x : { -InLineHalfWidth, InLineHalfWidth })
    {
        const StrokePoint edge[] = { { Project({ x, 0, nearEnd }, size).place, 3 },
                                     { Project({ x, 0, StumpsZ }, size).place, 2 } };
        AddStroke(canvas, edge, { 1, 1, 1, 0.7f });
        for (const StrokePoint& end : edge)
            corners.push_back({ .place = end.place, .color = InLineMat });
    }
    constexpr std::uint16_t Triangles[] = { 0, 1, 2, 2, 1, 3 };
    canvas.AddTriangles(corners, Triangles);
}

void BallTracking::DrawTrack(Canvas2D& canvas, Vector2 size, float from, float to, Color color) const
{
    constexpr int Pieces = 40;

    // The line has a sharp corner at the bounce, so both sides are drawn separately.
    if (from < m_Pitched && m_Pitched < to)
    {
        DrawTrack(canvas, size, m_Pitched, to, color);
        return DrawTrack(canvas, size, from, m_Pitched, color);
    }
    if (to <= from)
        return;

    std::vector<StrokePoint> shadow, track, gleam;
    for (int piece = 0; piece <= Pieces; ++piece)
    {
        const Vector3     place = m_Delivery.GetPlace(Lerp(from, to, static_cast<float>(piece) / Pieces));
        const StrokePoint point = Project(place, size), below = Project({ place.x, 0, place.z }, size);
        if (point.width == 0 || below.width == 0)
            continue;
        shadow.push_back({ below.place, below.width * BallRadius });
        track.push_back({ point.place, point.width * 2 * BallRadius });
        gleam.push_back({ point.place - Vector2(point.width * BallRadius * 0.35f, 0), point.width * BallRadius * 0.45f });
    }
    AddStroke(canvas, shadow, TrackShadow);
    AddStroke(canvas, track, color);
    AddStroke(canvas, gleam, { 1, 1, 1, 0.28f });
}

void BallTracking::DrawBall(Canvas2D& canvas, Vector2 size, float seconds, Color color) const
{
    const StrokePoint ball   = Project(m_Delivery.GetPlace(seconds), size);
    const float       radius = ball.width * TrackedRadius;
    if (radius == 0)
        return;
    color.alpha = 1;
    AddDot(canvas, ball.place, radius, color, std::max(2.f, radius * 0.12f), Color{});
    AddDot(canvas, ball.place - Vector2(radius * 0.28f), radius * 0.26f, { 1, 1, 1, 0.45f });
}
