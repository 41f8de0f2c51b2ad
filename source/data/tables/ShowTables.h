#pragma once

#include "engine/Math.h"

#include <string>
#include <vector>

// A line of the commentary.
struct CommentaryData
{
    int         index = 0;  // from 1
    std::string EventName;
    std::string SectionName;
    std::string OccuringCondition;
    std::string FileName;  // the clip
};

// The place of a letter in its texture, for each corner of the piece that shows it.
struct UVMapping
{
    std::string          letter;
    std::vector<Vector2> _uv;
};

// The skin of a face: the name of a file in Textures/FaceMaps and Materials/FaceMaps.
struct FaceMap
{
    int         index = 0;
    std::string fileName;
};

// A scene between balls. Row n is scene n.
struct CutSceneData
{
    int                      cutSceneId = 0;
    std::string              cutSceneFbxName;
    std::string              cutSceneAnimator;
    std::string              cutSceneAnimTrigger;
    std::string              cutSceneCamAnimTrigger1;
    std::string              cutSceneCamAnimTrigger2;
    std::vector<std::string> cutScenePlayers;
    std::vector<int>         cutScenePlayersTypes;
    std::vector<int>         cutScenePlayersToDisable;  // 0: hidden
    std::vector<int>         cutSceneAccessoryType;

    Vector3 position              = Vector3(0);
    Vector3 rotation              = Vector3(0);  // in degrees
    float   shadowDistance        = 0;
    float   FocalLengthMultiplier = 0;
    float   DOFStrength           = 0;
    int     isbokeh               = 0;
    int     isRuntime             = 0;
    int     canSkipBy             = 0;

    bool isBokehAvailable() const { return isbokeh == 1; }
};
