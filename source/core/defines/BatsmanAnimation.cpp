/*
 * Gives the reflection layer the enumerators of BatsmanAnimation, so that animations can be
 * handled by name as well as by value.
 */
#include "core/defines/BatsmanAnimation.h"

#include "engine/reflection/Reflect.h"

// The macro knows just what is listed, so a new enumerator must be added here too. The end markers
// kNone and kMaxAnimations are listed like real animations, and code that walks the names must
// expect them.
REFLECT_ENUM(BatsmanAnimation, kNone, kMaxShot, kLeave_Defensive, kLeave_Radical, kLeave_Balanced, kLeave_Brute, kStance,
             kReady, kMoveFront, kMoveBack, kRunnerIdle, kRBW_Cancel, kRBW_Run, kRBW_RunNonStriker, kRBW_StopNormal,
             kRBW_RunStopStand, kRunnerReady, kRBW_StopAndTurn, kSettleToCreaseFast, kSettleToCreaseSlow, kDefaultIdle,
             kIdle_v1, kIdle_v2, kIdle_v3, kIdle_v4, kIdle_v5, kIdle_v1_R, kIdle_v2_R, kIdle_v3_R, kIdle_v4_R, kIdle_v5_R,
             kStanceBalanced, kStanceBrute, kStanceDefensive, kStanceRadical, kBatsmanWalkAfterOut, kHitByBall,
             kLookBackOnBallMiss, kRBW_RunDiveStand, kDuck, kRBW_Run_R, kRBW_Run_Double, kRBW_Dive, kRBWDoubleRunCancel,
             kMaxAnimations)
