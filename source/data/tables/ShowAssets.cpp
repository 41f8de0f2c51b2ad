/*
 * Describes to the reflection system the prices of autoplay and the choice of cameras for the
 * fielders. FieldingCameraDataHolder is the root of the camera data: its regions and special cases
 * both end in SingleCameraData.
 */
#include "data/tables/ShowAssets.h"

#include "engine/reflection/Reflect.h"

// Repeats the enumerators of AutoplayEnum, so one that is added there has to be added here as
// well.
REFLECT_ENUM(AutoplayEnum, TenOver_TM, EndOfSession_TM, FullInning_TM, EndOfDay_TM, FiveOver_QM, FullInning_QM)

REFLECT(AutoplayData)
{
    Field("AutoplayType", &Self::autoplayEnum);
    Field("AutoplayConditon", &Self::autoplayCondition);
}

REFLECT(AutoplayConditionData)
{
    FIELD(autoplayDatas);
}

REFLECT(SingleCameraData)
{
    FIELD(cameraType);
    FIELD(probability);
    FIELD(cameraStartDelay);
}

REFLECT(FieldingCameraDataRegionWise)
{
    FIELD(fieldingRegion);
    FIELD(m_PushStrokeShotData);
    FIELD(m_LoftShotData);
    FIELD(m_LoftShot_PerfectData);
}

REFLECT(SpecialCaseCameraData)
{
    FIELD(Probability);
    FIELD(MinShotAngle);
    FIELD(MaxShotAngle);
    FIELD(isBallFieldInInnerCircle);
    FIELD(isForLoftShot);
    // This camera has a probability field of its own, apart from the Probability above, which is
    // the chance of the special case.
    FIELD(m_CameraData);
}

REFLECT(FieldingCameraDataHolder)
{
    FIELD(fieldingCameraDataList);
    FIELD(m_SpecialCaseCameraDataList);
    FIELD(FTUE_UserBattingCameraList);
    FIELD(m_BodyCollsionCamera);
    FIELD(m_BowlerActiveCamera);
    FIELD(m_KeeperActiveCamera);
    FIELD(m_CloseFielderActiveCamera);
    FIELD(innerCircleRadious);
    FIELD(fixedCameraSwitchDelay);
    FIELD(innerCircleFieldingCameraSwitchDelay);
    FIELD(closeFielderCameraSwitchDelay);
    FIELD(outerCircleFieldingCameraSwitchDelay);
    FIELD(outerCircleFieldingCameraSwitchDelay_LoftShots);
}
