#pragma once

#include "core/defines/CameraDefines.h"
#include "core/defines/ItemAttributes.h"
#include "core/defines/MatchDefines.h"

#include <vector>

// What the computer can play for the user.
enum class AutoplayEnum { TenOver_TM, EndOfSession_TM, FullInning_TM, EndOfDay_TM, FiveOver_QM, FullInning_QM };

struct AutoplayData
{
    AutoplayEnum   autoplayEnum = AutoplayEnum::TenOver_TM;
    ItemAttributes autoplayCondition;  // its price
};

// Data/GamePlay/AutoplayConditions
struct AutoplayConditionData
{
    std::vector<AutoplayData> autoplayDatas;  // one row a kind
};

// One choice of several.
struct SingleCameraData
{
    Defines::ReplayCameraType cameraType       = Defines::ReplayCameraType::None;
    float                     probability      = 0;  // a weight
    float                     cameraStartDelay = 0;  // seconds; 0: as long as for every camera
};

// What follows a ball that was hit into one eighth of the ground.
struct FieldingCameraDataRegionWise
{
    Defines::FieldingRegion       fieldingRegion = Defines::FieldingRegion::Angle_0_45;
    std::vector<SingleCameraData> m_PushStrokeShotData;
    std::vector<SingleCameraData> m_LoftShotData;
    std::vector<SingleCameraData> m_LoftShot_PerfectData;
};

// Now and then another one, for shots between two angles.
struct SpecialCaseCameraData
{
    float            Probability              = 0;  // percent
    float            MinShotAngle             = 0;  // degrees
    float            MaxShotAngle             = 0;  // itself among them
    bool             isBallFieldInInnerCircle = false;
    bool             isForLoftShot            = false;
    SingleCameraData m_CameraData;
};

// Which camera shows the fielders, and when it takes over. Data/GamePlay/FieldingCameras, and FieldingCamerasPro for those who
// bat with the camera behind them.
struct FieldingCameraDataHolder
{
    std::vector<FieldingCameraDataRegionWise> fieldingCameraDataList;
    std::vector<SpecialCaseCameraData>        m_SpecialCaseCameraDataList;
    std::vector<Defines::ReplayCameraType>    FTUE_UserBattingCameraList;  // ball by ball of the guided tour

    // By who goes for the ball; None: by where it was hit
    Defines::ReplayCameraType m_BodyCollsionCamera       = Defines::ReplayCameraType::None;
    Defines::ReplayCameraType m_BowlerActiveCamera       = Defines::ReplayCameraType::None;
    Defines::ReplayCameraType m_KeeperActiveCamera       = Defines::ReplayCameraType::None;
    Defines::ReplayCameraType m_CloseFielderActiveCamera = Defines::ReplayCameraType::None;

    float innerCircleRadious = 0;  // metres

    // Seconds after the ball was hit until a camera is chosen, and from then on until it takes over
    float fixedCameraSwitchDelay                         = 0;
    float innerCircleFieldingCameraSwitchDelay           = 0;
    float closeFielderCameraSwitchDelay                  = 0;
    float outerCircleFieldingCameraSwitchDelay           = 0;
    float outerCircleFieldingCameraSwitchDelay_LoftShots = 0;
};
