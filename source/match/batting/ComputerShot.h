#pragma once

#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"
#include "match/ball/BallTypes.h"

#include <array>
#include <string_view>

class Delivery;
class GameDataReader;
class Random;
struct ShotGridInfo;
struct TimingMeterMod_ML;
struct TimingMeter_ML;

// What the computer's batsmen do with a ball.

// A step in the crease before the ball comes, for one that invites to it: towards the off side, or away to make room.
enum class CreaseStep { None, ToOff, ToLeg };
CreaseStep ChooseStep(const GameDataReader& tables, Vector2 ball, float randomiser);

// `ball` is its place in the batting grid.
struct ShotPlan
{
    Defines::ShotType family      = Defines::ShotType::Push;  // meant before the ball was bowled
    int               battingCase = 2;
    bool              isTailender = false;  // who looks for no gaps
    bool              isBouncer   = false;
    bool              isInNets    = false;  // where he plays whatever he can reach, and there is no field to beat
    float             randomiser  = 0;      // of the ball, from 0 to 1
};

// A shot's number, or a leave or duck of BatsmanAnimation.
int ChooseComputerShot(GameDataReader& tables, const ShotGridInfo& grids, const ShotPlan& plan, Vector2 ball, Random& random);

// How many percent of his shots he times so, by ShotTiming.
using TimingShares = std::array<float, 5>;

// Which timing comes next. `played` counts those of this kind that he has played: they come out as the shares say, so that a good
// batsman has no run of bad luck.
ShotTiming DrawTiming(const TimingShares& shares, const TimingShares& played, Random& random);

bool GetIsWideSpin(const Delivery& delivery, Defines::BatsmanHand hand);
bool GetPunishesWideSpin(std::string_view difficulty);

struct TimingSituation
{
    std::string_view difficulty;
    bool             isTest      = false;
    int              battingCase = 2;
    float            inningsPart = 0;  // from 0 to 1
    int              wickets     = 0;
    bool             isWideSpin  = false;  // a spinner has pitched it well to the leg side
};

// What the situation makes of a batsman's usual shares: on the hard difficulties he punishes loose spin, and on the easy ones he
// stops giving his wicket away when it matters.
TimingShares GetTimingShares(const TimingShares& usual, const TimingSituation& situation);

// Now and then a badly timed shot is so far off that it misses the ball.
bool DrawWildSwing(ShotTiming timing, Defines::ShotType type, std::string_view difficulty, Random& random);

// Seconds before (above 0) or after the best moment for a shot that is timed so; the zones are in percent of the window.
float DrawTrigger(ShotTiming timing, const TimingMeter_ML& zones, const TimingMeterMod_ML* modifier, float halfSeconds,
                  Random& random);

// The same in nets, where the ball alone decides: one that was bowled at its best speed troubles anybody, and a better bowler
// troubles him more often. `seconds` is the time that the ball takes to reach him.
float DrawTriggerInNets(float seconds, float technique, float bowler, bool isPerfectlyBowled, Random& random);
