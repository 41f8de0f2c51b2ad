#pragma once

#include "core/defines/MatchDefines.h"
#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"
#include "match/ball/BallTypes.h"
#include "match/gameplay/MatchDifficulty.h"

#include <array>

class Delivery;
class GameDataReader;
class Random;
struct ShotGridInfo;
struct TimingMeterMod_ML;
struct TimingMeter_ML;
struct TroubleWeights;

// How the computer's batsmen play a ball.

// A step in the crease before the ball arrives: towards the off side, or to leg to make room for the shot.
enum class CreaseStep { None, ToOff, ToLeg };
CreaseStep ChooseStep(const GameDataReader& tables, Vector2 ball, float randomiser);

// `ball` is the ball's place in the batting grid.
struct ShotPlan
{
    Defines::ShotType       family      = Defines::ShotType::Push;  // chosen before the ball was bowled
    Defines::AIShotPickCase battingCase = Defines::AIShotPickCase::Medium;
    bool                    isTailender = false;  // tailenders don't look for gaps
    bool                    isRespected = false;  // the ball is too good to be placed into a gap
    bool                    isBouncer   = false;
    bool                    isInNets    = false;  // he plays every ball that he can reach, and there are no fielders
    float                   randomiser  = 0;      // the random value of the ball, from 0 to 1
};

// A shot's number, or a leave or duck of BatsmanAnimation.
int ChooseComputerShot(GameDataReader& tables, const ShotGridInfo& grids, const ShotPlan& plan, Vector2 ball, Random& random);

// How many percent of a batsman's shots have each timing, by ShotTiming.
using TimingShares = std::array<float, 5>;

// The timing of the next shot. `played` counts the batsman's earlier shots of this kind by their timing, and the draw keeps
// them close to `shares`, so that a good batsman has no run of bad luck.
ShotTiming DrawTiming(const TimingShares& shares, const TimingShares& played, Random& random);

bool GetIsWideSpin(const Delivery& delivery, Defines::BatsmanHand hand);
bool GetPunishesWideSpin(PlayLevel level);

struct TimingSituation
{
    PlayLevel               level       = PlayLevel::Medium;
    bool                    isTest      = false;
    Defines::AIShotPickCase battingCase = Defines::AIShotPickCase::Medium;
    float                   inningsPart = 0;  // from 0 to 1
    int                     wickets     = 0;
    bool                    isWideSpin  = false;  // a spinner has pitched it well to the leg side
};

// Changes a batsman's usual shares for the situation: on hard difficulties he punishes loose spin, and on easy ones he is more
// careful with his wicket when it matters.
TimingShares GetTimingShares(const TimingShares& usual, const TimingSituation& situation);

// The same for a ball that is harder or easier than usual: see BallTrouble.h.
TimingShares AddTrouble(const TimingShares& shares, float trouble, const TroubleWeights& weights);

// Now and then a badly timed shot is so far off that it misses the ball.
bool DrawWildSwing(ShotTiming timing, Defines::ShotType type, PlayLevel level, Random& random);

// Seconds before (above 0) or after the best moment for a shot with this timing; the zones are in percent of the window.
float DrawTrigger(ShotTiming timing, const TimingMeter_ML& zones, const TimingMeterMod_ML* modifier, float halfSeconds,
                  Random& random);

// The same in nets, where only the ball matters: one that was bowled in the perfect speed band troubles every batsman, and a
// better bowler troubles him more often. `seconds` is how long the ball takes to reach the batsman.
float DrawTriggerInNets(float seconds, float technique, float bowler, bool isPerfectlyBowled, Random& random);
