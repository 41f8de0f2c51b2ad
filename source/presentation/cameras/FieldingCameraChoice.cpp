#include "presentation/cameras/FieldingCameraChoice.h"

#include "data/tables/ShowAssets.h"
#include "engine/Random.h"

#include <numeric>

using enum Defines::ReplayCameraType;

namespace
{
constexpr float FullCircle   = 360;
constexpr float RegionDegree = 45;

// For a ball that is fielded near the bat, a closer camera with the same view, and the other way round.
constexpr std::pair<Defines::ReplayCameraType, Defines::ReplayCameraType> CloserViews[]{
    { FieldViewCamera_90_Degree, FieldViewCamera_90_Degree_InnerCircle },
    { FieldViewCamera_270_Degree, FieldViewCamera_270_Degree_InnerCircle },
};

// These cameras stand straight behind the bowler, where the ball would hit them.
bool GetIsInTheWay(const SingleCameraData& camera, Defines::FieldingRegion region)
{
    const bool isStraight =
        region == Defines::FieldingRegion::Angle_135_180 || region == Defines::FieldingRegion::Angle_180_225;
    return isStraight &&
           (camera.cameraType == FieldViewCamera_180_Degree || camera.cameraType == FieldViewCamera_180_Degree_Loft);
}

float GetUsualDelay(const FieldingCameraDataHolder& rules, const FieldedBall& ball)
{
    if (!ball.isOffBody && (ball.taker == Defines::PlayerType::BOWLER || ball.isTakenClosely))
        return rules.closeFielderCameraSwitchDelay;
    if (ball.takenAt < rules.innerCircleRadious)
        return rules.innerCircleFieldingCameraSwitchDelay;
    return ball.isLofted ? rules.outerCircleFieldingCameraSwitchDelay_LoftShots : rules.outerCircleFieldingCameraSwitchDelay;
}

Defines::ReplayCameraType GetViewOfTaker(const FieldingCameraDataHolder& rules, const FieldedBall& ball)
{
    switch (ball.taker)
    {
    case Defines::PlayerType::BOWLER: return rules.m_BowlerActiveCamera;
    case Defines::PlayerType::KEEPER: return rules.m_KeeperActiveCamera;
    default: return ball.isTakenClosely ? rules.m_CloseFielderActiveCamera : None;
    }
}

const SingleCameraData* FindSpecialCase(const FieldingCameraDataHolder& rules, const FieldedBall& ball, float degrees,
                                        const DirectionTest& keepsDirection, Random& random)
{
    const bool isInside = ball.takenAt < rules.innerCircleRadious;
    const auto found    = std::ranges::find_if(rules.m_SpecialCaseCameraDataList, [&](const SpecialCaseCameraData& special) {
        return degrees >= special.MinShotAngle && degrees <= special.MaxShotAngle &&
               special.isBallFieldInInnerCircle == isInside && special.isForLoftShot == ball.isLofted &&
               keepsDirection(special.m_CameraData.cameraType);
    });
    if (found == rules.m_SpecialCaseCameraDataList.end() || static_cast<float>(random.Int(0, 100)) > found->Probability)
        return nullptr;
    return &found->m_CameraData;
}

FieldingCamera ToFieldingCamera(const SingleCameraData& camera, float usualDelay)
{
    return { camera.cameraType, camera.cameraStartDelay > 0 ? camera.cameraStartDelay : usualDelay };
}

FieldingCamera DrawByRegion(const FieldingCameraDataHolder& rules, const FieldedBall& ball, float degrees,
                            const DirectionTest& keepsDirection, Random& random)
{
    const float usual  = GetUsualDelay(rules, ball);
    const auto  region = static_cast<Defines::FieldingRegion>(degrees / RegionDegree);
    const auto  row    = std::ranges::find(rules.fieldingCameraDataList, region, &FieldingCameraDataRegionWise::fieldingRegion);
    if (row == rules.fieldingCameraDataList.end())
        return { .delay = usual };
    const bool                           isFar    = ball.takenAt >= rules.innerCircleRadious;
    const bool                           isLofted = ball.isLofted && !ball.isOffBody;
    const std::vector<SingleCameraData>& cameras  = !isLofted      ? row->m_PushStrokeShotData
                                                    : ball.isClean ? row->m_LoftShot_PerfectData
                                                                   : row->m_LoftShotData;
    // The only camera of a region is meant for all its balls.
    if (cameras.size() == 1 && keepsDirection(cameras.front().cameraType))
        return ToFieldingCamera(cameras.front(), usual);

    std::vector<const SingleCameraData*> possible;
    for (const SingleCameraData& camera : cameras)
        if (camera.probability > 0 && !(isFar && !(isLofted && ball.isClean) && GetIsInTheWay(camera, region)) &&
            keepsDirection(camera.cameraType))
            possible.push_back(&camera);
    float      draw  = random.Part() * std::accumulate(possible.begin(), possible.end(), 0.0f,
                                                       [](float sum, const auto* camera) { return sum + camera->probability; });
    const auto drawn = std::ranges::find_if(possible, [&](const auto* camera) { return (draw -= camera->probability) < 0; });
    if (drawn == possible.end())
        return { .delay = usual };

    FieldingCamera chosen = ToFieldingCamera(**drawn, usual);
    if (!ball.isLofted && !isFar)
        for (const auto& [view, closer] : CloserViews)
            if (chosen.view == view && keepsDirection(closer))
                return { closer, chosen.delay };
    return chosen;
}
}

FieldingCamera ChooseFieldingCamera(const FieldingCameraDataHolder& rules, const FieldedBall& ball,
                                    const DirectionTest& keepsDirection, Random& random)
{
    const float degrees = std::fmod(std::fmod(ball.degrees, FullCircle) + FullCircle, FullCircle);
    const float usual   = GetUsualDelay(rules, ball);
    if (ball.isOffBody)
        return rules.m_BodyCollsionCamera != None ? FieldingCamera{ rules.m_BodyCollsionCamera, usual }
                                                  : DrawByRegion(rules, ball, degrees, keepsDirection, random);
    if (ball.ballOfTour >= 0 && ball.ballOfTour < std::ssize(rules.FTUE_UserBattingCameraList))
        return { rules.FTUE_UserBattingCameraList[static_cast<std::size_t>(ball.ballOfTour)], usual };
    if (const Defines::ReplayCameraType view = GetViewOfTaker(rules, ball); view != None && keepsDirection(view))
        return { view, usual };

    if (const SingleCameraData* special = FindSpecialCase(rules, ball, degrees, keepsDirection, random))
        return ToFieldingCamera(*special, usual);
    return DrawByRegion(rules, ball, degrees, keepsDirection, random);
}
