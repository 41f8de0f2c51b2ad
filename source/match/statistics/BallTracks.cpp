/*
 * Turns recorded deliveries and shots into lists of points for drawing. A delivery is stored as a
 * few places and velocities, from which TraceDelivery rebuilds one arc to the pitch and one to the
 * stumps. A shot stores only its start, so TraceShot predicts its path again and cuts it off where
 * the ball was stopped or landed.
 */
#include "match/statistics/BallTracks.h"

#include "core/defines/Constants.h"
#include "match/ball/BallPath.h"
#include "match/ball/Delivery.h"

namespace
{
// An arc with constant acceleration, from `from` to `to` at the given speed along the pitch.
void AddArc(std::vector<Vector3>& places, Vector3 from, Vector3 velocity, Vector3 to)
{
    constexpr float StepSeconds = 0.01f;

    const float seconds = velocity.z > 0 ? (to.z - from.z) / velocity.z : 0;
    // About one point for each hundredth of a second, but never more than 200. Without a forward
    // speed the time is 0, and the single step leads straight to the end.
    const int   steps   = std::clamp(static_cast<int>(seconds / StepSeconds), 1, 200);
    for (int step = 1; step <= steps; ++step)
    {
        const float part = static_cast<float>(step) / static_cast<float>(steps);
        // The acceleration isn't needed, as it follows from both ends, the first velocity and the
        // time. The last step lands on `to`. `from` is not added, so two arcs in a row don't
        // repeat the place where they meet.
        places.push_back(from + velocity * seconds * (part - part * part) + (to - from) * part * part);
    }
}

float GetGroundMetres(Vector3 offset)
{
    return std::hypot(offset.x, offset.z);
}
}

HawkEyeData MakeHawkEyeData(const Delivery& delivery)
{
    constexpr float JustAfter = 0.0001f;

    // The velocity after the bounce is read a moment later than this, so that it already contains
    // the bounce.
    const float pitchedAt = delivery.GetSecondsToPitch();
    return { .bowlerType         = delivery.style == BowlingStyle::Spin ? 2 : 1,
             .speedKmh           = delivery.displayedKmh,
             .releasePoint       = delivery.GetPlace(0),
             .initialVelocity    = delivery.GetVelocity(0),
             .pitchPointPosition = delivery.GetPlace(pitchedAt),
             .velocitypostBounce = delivery.GetVelocity(pitchedAt + JustAfter),
             .stumpsPoint        = delivery.GetPlaceAt(HawkEyeEndZ) };
}

std::vector<Vector3> TraceDelivery(const HawkEyeData& delivery)
{
    std::vector<Vector3> places{ delivery.releasePoint };
    // A ball that would pitch only at or behind the stumps gets a single arc, straight to them.
    const bool           isFullToss = delivery.pitchPointPosition.z >= HawkEyeEndZ;
    AddArc(places, delivery.releasePoint, delivery.initialVelocity,
           isFullToss ? delivery.stumpsPoint : delivery.pitchPointPosition);
    if (!isFullToss)
        AddArc(places, delivery.pitchPointPosition, delivery.velocitypostBounce, delivery.stumpsPoint);
    return places;
}

std::vector<Vector3> TraceShot(const WagonWheelData& shot)
{
    constexpr std::size_t Stride = 8;  // of the path's points

    BallPath path;
    path.Predict(DoubleVector3(shot.ballInitialPosition), DoubleVector3(shot.ballInitialVelocity));
    const float toFielder = GetGroundMetres(shot.ballFilderInteractionPoint - shot.ballInitialPosition);
    const bool  isSix     = shot.isBoundary && shot.runsScored >= 6;

    std::vector<Vector3> places;
    for (std::size_t i = 0; i < path.GetPoints().size(); i += Stride)
    {
        places.emplace_back(path.GetPoints()[i].pos);
        const bool isOverRope = GetGroundMetres(places.back()) >= Defines::kMaxBoundaryRadius;
        const bool isFielded  = !shot.isBoundary && GetGroundMetres(places.back() - shot.ballInitialPosition) >= toFielder;
        // A six goes on beyond the rope until it has bounced; other shots end at the rope, or at
        // the fielder's distance if they are no boundary. The point that ends the path is kept.
        if (isSix ? isOverRope && i >= path.GetFirstBounceIndex() : isOverRope || isFielded)
            break;
    }
    return places;
}
