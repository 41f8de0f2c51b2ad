#pragma once

#include "core/defines/PlayDefines.h"

#include <string>
#include <vector>

// An animation for hitting the ball. A shot's number is its row, from 0. Angles are in degrees, forces in the units of the
// ball's flight. The timing of the shot decides which of them count.
struct BatsmanShotData
{
    int                  shotID = 0;
    std::string          shotName;
    std::string          ClipName;
    Defines::ShotType    shotType  = Defines::ShotType::Push;
    Defines::ProShotType footType  = Defines::ProShotType::Frontfoot;
    bool                 isFlick   = false;  // the commentary praises one through mid-wicket
    bool                 isDefence = false;  // it also praises a block
    float                deltaPos  = 0;      // metres along the pitch from the batsman to where he hits the ball

    float animSpeed             = 1;
    float perfectFrameTime      = 0.5f;  // from the start to the perfect moment, in seconds
    float animSpeed_Noob        = 1;     // the same with the precision meter
    float perfectFrameTime_Noob = 0.5f;

    float earlyProjectionAngleX       = 0;
    float earlyProjectionAngleY       = 0;
    float earlyForce                  = 0;
    float earlyPerfectAngleX          = 0;
    float earlyPerfectAngleY          = 0;
    float earlyPerfectForce           = 0;
    float perfectProjectionAngleX     = 0;
    float perfectProjectionAngleY     = 0;
    float perfectForce                = 0;
    float latePerfectAngleX           = 0;
    float latePerfectAngleY           = 0;
    float latePerfectForce            = 0;
    float lateProjectionAngleX        = 0;
    float lateProjectionAngleY        = 0;
    float lateForce                   = 0;
    float outsideEdgeProjectionAngleX = 0;
    float outsideEdgeProjectionAngleY = 0;
    float outsideEdgeForce            = 0;
    float insideEdgeProjectionAngleX  = 0;
    float insideEdgeProjectionAngleY  = 0;
    float insideEdgeForce             = 0;

    // The range in which the computer aims
    float projectionAngleMinY = 0;
    float projectionAngleMaxY = 0;
};

// The shots for one direction of the joystick.
struct BatsmanShotIndices
{
    Defines::JoystickDirection joystickDirection = Defines::JoystickDirection::Centre;
    int                        angleMin          = 0;
    int                        angleMax          = 0;  // in degrees, not included
    std::vector<int>           pushShots;
    std::vector<int>           strokeShots;
    std::vector<int>           loftShots;
};

// The shots that can reach a ball in one cell of the batting grid. Cells count from 1: row n - 1 is cell n.
struct BatsmanAIGridLayout
{
    int              gridIndex = 0;
    std::vector<int> shotsDefensive;
};

// For controls that only select a direction: its shots, by the length of the ball.
struct NoobControls
{
    int              Direction = 0;
    std::vector<int> ShortBallPushAnims;
    std::vector<int> GoodBallPushAnims;
    std::vector<int> OverPitchBallPushAnims;
    std::vector<int> ShortBallStrokeAnims;
    std::vector<int> GoodBallStrokeAnims;
    std::vector<int> OverPitchBallStrokeAnims;
    std::vector<int> ShortBallLoftAnims;
    std::vector<int> GoodBallLoftAnims;
    std::vector<int> OverPitchBallLoftAnims;
};

// The percentage of shots that are edged by a batsman with this technique, by kind of shot.
struct EdgesProbabilityPercenatge
{
    int   MinRating = 0;  // not included
    int   MaxRating = 0;
    float Push      = 0;
    float Stroke    = 0;
    float Loft      = 0;
};

// The cells of the batting grid that a shot reaches, and the cell of the bat's middle.
struct GridInfo
{
    std::vector<int> Grid;
    int              CenterGrid = 0;
};

// In the order of the shots' numbers.
struct ShotGridInfo
{
    std::vector<GridInfo> grids;
};
