#pragma once

#include "engine/Math.h"

#include <string>
#include <vector>

// A spoken line.
struct CommentaryData
{
    int         index = 0;  // from 1
    std::string EventName;
    std::string SectionName;
    std::string OccuringCondition;
    std::string FileName;  // the clip
};

// Where in its picture one letter is, for each corner of what shows it.
struct UVMapping
{
    std::string          letter;
    std::vector<Vector2> _uv;
};

// The skin of a face: a file of Textures/FaceMaps and of Materials/FaceMaps.
struct FaceMap
{
    int         index = 0;
    std::string fileName;
};

// One scene between balls. Row n is scene n.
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
    std::vector<int>         cutScenePlayersToDisable;  // 0: is hidden
    std::vector<int>         cutSceneAccessoryType;

    Vector3 position              = Vector3(0);
    Vector3 rotation              = Vector3(0);  // degrees
    float   shadowDistance        = 0;
    float   FocalLengthMultiplier = 0;
    float   DOFStrength           = 0;
    int     isbokeh               = 0;
    int     isRuntime             = 0;
    int     canSkipBy             = 0;

    bool isBokehAvailable() const { return isbokeh == 1; }
};
