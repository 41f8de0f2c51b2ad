#pragma once

#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"
#include "match/ball/BallTypes.h"

struct BatsmanShotData;
struct TimingMeterMod_ML;
struct TimingMeter_ML;

// What a bat makes of a ball: where it met it, how well the shot was timed, and where the ball goes.

struct BatTouch
{
    BatCollisionType type       = BatCollisionType::NONE;
    bool             isThinEdge = false;
};

// `across` is the ball's place in the box around the bat, whose sides are at -0.5 and 0.5. What is further out than `edge` is an
// edge.
BatTouch FindTouch(float across, Defines::BatsmanHand hand, float edge);

// When the shot was played, in seconds before (above 0) or after the best moment, and how much of that still is a shot.
struct TimingWindow
{
    float halfSeconds    = 0;
    float triggerSeconds = 0;

    float GetPart() const { return halfSeconds > 0 ? triggerSeconds / halfSeconds : 0; }  // 1: the early end of the meter
};

// `modifier` is what the kind of batsman and shot make of the meter's zones, if anything.
ShotTiming FindTiming(const TimingWindow& window, const TimingMeter_ML& zones, const TimingMeterMod_ML* modifier);

// How far off its moment a shot comes that was played `offset` seconds early. Players with less technique get less of what
// they meant; `randomiser`, from 0 to 1, says how much less this time.
float GetTriggerSeconds(float offset, float manipulation, float technique, float randomiser);

// A thin edge needs a shot that was nearly right: one that is far off its moment is mishit instead. `control`, up to 1, is the part
// of the window that counts as nearly right; a perfectly bowled ball makes it narrower.
bool GetIsEdgePossible(const TimingWindow& window, float control, bool isPerfectlyBowled);

struct Stroke
{
    float speed     = 0;  // metres per second
    float degreesUp = 0;
    float direction = 0;  // degrees: 0 past the keeper, 90 to the leg side, 180 past the bowler

    // Left-handers hit it the other way round.
    Vector3 GetVelocity(Defines::BatsmanHand hand) const;
};

Stroke GetStroke(const BatsmanShotData& shot, ShotTiming timing, float direction);
Stroke GetEdgedStroke(const BatsmanShotData& shot, BatCollisionType edge);
