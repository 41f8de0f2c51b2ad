/*
 * Makes the bowling action and the paths of its clips known to reflection.
 */
#include "presentation/cameras/BowlerCameraAnimationClipSO.h"

#include "engine/reflection/Reflect.h"

REFLECT(BowlerCameraAnimationClipSO)
{
    FIELD(bowlingAnimType);
    FIELD(bowlerIdleCameraclips);
    FIELD(bowlerFollowCameraclips);
    FIELD(batsmanCameraClips);
}
