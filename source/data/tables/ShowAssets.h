#pragma once

#include "core/defines/CameraDefines.h"
#include "core/defines/ItemAttributes.h"
#include "core/defines/MatchDefines.h"

#include <vector>

// The parts of a match that the computer can play for the user.
enum class AutoplayEnum { TenOver_TM, EndOfSession_TM, FullInning_TM, EndOfDay_TM, FiveOver_QM, FullInning_QM };

struct AutoplayData
{
    AutoplayEnum   autoplayEnum = AutoplayEnum::TenOver_TM;
    ItemAttributes autoplayCondition;  // its price
};

// Data/GamePlay/AutoplayConditions
struct AutoplayConditionData
{
    std::vector<AutoplayData> autoplayDatas;  // one row for each AutoplayEnum
};

// A camera that may be chosen.
struct SingleCameraData
{
    Defines::ReplayCameraType cameraType       = Defines::ReplayCameraType::None;
    float                     probability      = 0;  // compared with the others
    float                     cameraStartDelay = 0;  // in seconds; 0: the common delay
};

// The cameras for a ball that was hit into this eighth of the ground.
struct FieldingCameraDataRegionWise
{
    Defines::FieldingRegion       fieldingRegion = Defines::FieldingRegion::Angle_0_45;
    std::vector<SingleCameraData> m_PushStrokeShotData;
    std::vector<SingleCameraData> m_LoftShotData;
    std::vector<SingleCameraData> m_LoftShot_PerfectData;
};

// A camera that is sometimes used instead, for shots between two angles.
struct SpecialCaseCameraData
{
    float            Probability              = 0;  // percent
    float            MinShotAngle             = 0;  // degrees
    float            MaxShotAngle             = 0;  // included
    bool             isBallFieldInInnerCircle = false;
    bool             isForLoftShot            = false;
    SingleCameraData m_CameraData;
};

// Which camera shows the fielders, and when. Read from Data/GamePlay/FieldingCameras; for players who bat with the camera
// behind them, from FieldingCamerasPro.
struct FieldingCameraDataHolder
{
    std::vector<FieldingCameraDataRegionWise> fieldingCameraDataList;
    std::vector<SpecialCaseCameraData>        m_SpecialCaseCameraDataList;
    std::vector<Defines::ReplayCameraType>    FTUE_UserBattingCameraList;  // for each ball of the guided tour

    // By the player who goes for the ball. None: the direction of the shot decides
    Defines::ReplayCameraType m_BodyCollsionCamera       = Defines::ReplayCameraType::None;
    Defines::ReplayCameraType m_BowlerActiveCamera       = Defines::ReplayCameraType::None;
    Defines::ReplayCameraType m_KeeperActiveCamera       = Defines::ReplayCameraType::None;
    Defines::ReplayCameraType m_CloseFielderActiveCamera = Defines::ReplayCameraType::None;

    float innerCircleRadious = 0;  // metres

    // Seconds until the camera changes: first from the hit to the choice, then by the place of the fielder
    float fixedCameraSwitchDelay                         = 0;
    float innerCircleFieldingCameraSwitchDelay           = 0;
    float closeFielderCameraSwitchDelay                  = 0;
    float outerCircleFieldingCameraSwitchDelay           = 0;
    float outerCircleFieldingCameraSwitchDelay_LoftShots = 0;
};
