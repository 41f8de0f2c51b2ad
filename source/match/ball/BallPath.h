#pragma once

#include "engine/Math.h"

#include <cstddef>
#include <optional>
#include <vector>

// One moment of a ball that has left the bat.
struct SimulatedBallData
{
    DoubleVector3 pos  = DoubleVector3(0);
    DoubleVector3 vel  = DoubleVector3(0);
    float         time = 0;  // seconds since it was hit
};

// What the ground does with a ball that has left the bat, the pads or the body.
struct BallPathRules
{
    DoubleVector3 gravity  = DoubleVector3(0, -9.81, 0);
    double        drag     = 0.1;  // the part of its speed that the air takes in a second
    double        radius   = 0.036;
    bool          isLively = true;  // higher first bounces, as off the bat; not off pads and body
};

// The whole way of a ball, computed when it is hit: the fielders choose by it, and the ball then flies along it.
class BallPath
{
public:
    static constexpr double StepSeconds = 0.008;
    static constexpr int    MaxPoints   = 5001;

    void Predict(DoubleVector3 start, DoubleVector3 velocity, const BallPathRules& rules = {});
    void Clear();

    const std::vector<SimulatedBallData>& GetPoints() const { return m_Points; }  // StepSeconds apart
    bool                                  GetIsEmpty() const { return m_Points.empty(); }
    SimulatedBallData                     GetAt(double seconds) const;  // after the end, the last place

    // Null if the ball ends before it comes down.
    const SimulatedBallData* GetFirstBounce() const;
    std::size_t              GetFirstBounceIndex() const { return m_FirstBounce.value_or(0); }
    float                    GetCarry() const;             // metres from the middle of the pitch to the first bounce
    const SimulatedBallData* GetBoundaryCrossing() const;  // where it reaches the rope

    // When the boundary is called: a four at the rope, a six once it is beyond it and has come down far enough.
    float GetSecondsToBoundaryCall() const;

    // 4 if the ball touches the ground before the boundary, 6 if not; 0 if it stays inside.
    int GetBoundaryRuns() const;

private:
    std::vector<SimulatedBallData> m_Points;
    std::optional<std::size_t>     m_FirstBounce;
    std::optional<std::size_t>     m_Crossing;
};
