#pragma once

#include "core/defines/FielderAnimation.h"
#include "core/defines/HandType.h"
#include "core/defines/KeeperAnimation.h"
#include "engine/Math.h"

#include <string>
#include <vector>

struct AnimInfo
{
    int     animId      = 0;
    float   perfectTime = 0;     // seconds until the hands meet the ball
    Vector3 reach       = Zero;  // the hands' place then: metres to his right, up, and ahead of his start
};

// An animation for stopping, catching or picking up the ball. Row n is animation n.
struct FielderAnimationData
{
    std::string animName;
    int         animId           = 0;
    float       perfectFrameTime = 0;  // seconds from the start until the hands meet the ball
    float       distanceOffset   = 0;  // metres that the body moves until then
    HandType    handType         = HandType::kBoth;
    Vector3     reach            = Zero;  // as in AnimInfo
};

// What a running fielder can do with a ball of this height.
struct FielderRunningAnimLayout
{
    std::string                   heightType;
    float                         minHeight = 0;
    float                         maxHeight = 0;  // in metres, not included
    std::vector<FielderAnimation> pickRightOrLeftAnimations;
    std::vector<FielderAnimation> pickStraightAnimations;
    std::vector<FielderAnimation> catchRightOrLeftAnimations;
    std::vector<FielderAnimation> catchStraightAnimations;
    std::vector<FielderAnimation> waitStraightAnimations;   // the fielder waits for the ball
    std::vector<FielderAnimation> straightChaseAnimations;  // the ball rolls away from the fielder
};

// The same for the bowler and the keeper, who only run to balls near them.
struct BowlerFieldingAnimLayout
{
    std::string                   heightType;
    float                         minHeight = 0;
    float                         maxHeight = 0;
    std::vector<FielderAnimation> pickRightOrLeftAnimations;
    std::vector<FielderAnimation> pickStraightAnimations;
    std::vector<FielderAnimation> waitStraightAnimations;
};

struct KeeperFieldingAnimLayout
{
    std::string                  heightType;
    float                        minHeight = 0;
    float                        maxHeight = 0;
    std::vector<KeeperAnimation> pickRightOrLeftAnimations;
    std::vector<KeeperAnimation> pickStraightAnimations;
    std::vector<KeeperAnimation> waitStraightAnimations;
};

// How the keeper takes a ball in one cell of his grid. Row n - 1 is cell n.
struct KeeperAnimationLayout
{
    int                   gridId = 0;
    std::vector<AnimInfo> animFastBowler;
    int                   _canCollect = 0;
    int                   _isMirror   = 0;

    bool canCollect() const { return _canCollect == 1; }
    bool isMirror() const { return _isMirror == 1; }
};

// How a standing fielder takes the ball.
struct FielderStaticGridAnimLayout
{
    int                   gridId = 0;
    std::vector<AnimInfo> animInfo;
    int                   _canCollect = 0;
    int                   _mirror     = 0;
    int                   _miss       = 0;
    int                   _SLMiss     = 0;

    bool canCollect() const { return _canCollect == 1; }
    bool canMirror() const { return _mirror == 1; }
    bool ShouldMiss() const { return _miss == 1; }
    bool SillyPointShortLegMiss() const { return _SLMiss == 1; }
};
