#pragma once

#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"
#include "match/ball/BallTypes.h"

struct BatsmanShotData;
struct TimingMeterMod_ML;
struct TimingMeter_ML;

// How the bat hits the ball: which part of it, how well the shot was timed, and where the ball goes.

struct BatTouch
{
    BatCollisionType type       = BatCollisionType::NONE;
    bool             isThinEdge = false;
};

// `across` is the ball's place in the box around the bat, whose sides are at -0.5 and 0.5. Beyond `edge` it is an edge.
BatTouch FindTouch(float across, Defines::BatsmanHand hand, float edge);

// When the shot was played, in seconds before (above 0) or after the best moment, and how wide the window for a shot is.
struct TimingWindow
{
    float halfSeconds    = 0;
    float triggerSeconds = 0;

    float GetPart() const { return halfSeconds > 0 ? triggerSeconds / halfSeconds : 0; }  // 1: the early end of the meter
};

// `modifier` changes the meter's zones for the kind of batsman and shot. It may be null.
ShotTiming FindTiming(const TimingWindow& window, const TimingMeter_ML& zones, const TimingMeterMod_ML* modifier);

// How many seconds a shot that the player triggered `offset` seconds early is off its best moment. Less technique adds a larger
// error; `randomiser`, from 0 to 1, says how much of it applies to this ball.
float GetTriggerSeconds(float offset, float manipulation, float technique, float randomiser);

// A thin edge needs a shot that was nearly right: one that is far off its moment is mishit instead. `control`, up to 1, is the part
// of the window that counts as nearly right; a perfectly bowled ball makes it narrower.
bool GetIsEdgePossible(const TimingWindow& window, float control, bool isPerfectlyBowled);

struct Stroke
{
    float speed     = 0;  // metres per second
    float degreesUp = 0;
    float direction = 0;  // degrees: 0 past the keeper, 90 to the leg side, 180 past the bowler

    // Mirrored for left-handers.
    Vector3 GetVelocity(Defines::BatsmanHand hand) const;
};

Stroke GetStroke(const BatsmanShotData& shot, ShotTiming timing, float direction);
Stroke GetEdgedStroke(const BatsmanShotData& shot, BatCollisionType edge);
