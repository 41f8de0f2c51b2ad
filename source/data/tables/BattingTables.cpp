#include "data/tables/BattingTables.h"

#include "engine/reflection/Reflect.h"

REFLECT(BatsmanShotData)
{
    Field("Shot Index", &Self::shotID);
    Field("Shot Name", &Self::shotName);
    FIELD(ClipName);
    Field("ShotType", &Self::shotType);
    Field("FootType", &Self::footType);
    FIELD(isFlick);
    FIELD(isDefence);
    Field("Delta Pos", &Self::deltaPos);
    Field("AnimSpeed", &Self::animSpeed);
    Field("Perfect Frame Time", &Self::perfectFrameTime);
    Field("AnimSpeed_Noob", &Self::animSpeed_Noob);
    Field("Perfect Frame Time_Noob", &Self::perfectFrameTime_Noob);
    Field("Early Projection Angle X", &Self::earlyProjectionAngleX);
    Field("Early Projection Angle Y", &Self::earlyProjectionAngleY);
    Field("Early Force", &Self::earlyForce);
    Field("Early Perfect Angle X", &Self::earlyPerfectAngleX);
    Field("Early Perfect Angle Y", &Self::earlyPerfectAngleY);
    Field("Early Perfect Force", &Self::earlyPerfectForce);
    Field("Perfect Projection Angle X", &Self::perfectProjectionAngleX);
    Field("Perfect Projection Angle Y", &Self::perfectProjectionAngleY);
    Field("Perfect Force", &Self::perfectForce);
    Field("Late Perfect Angle X", &Self::latePerfectAngleX);
    Field("Late Perfect Angle Y", &Self::latePerfectAngleY);
    Field("Late Perfect Force", &Self::latePerfectForce);
    Field("Late Projection Angle X", &Self::lateProjectionAngleX);
    Field("Late Projection Angle Y", &Self::lateProjectionAngleY);
    Field("Late Force", &Self::lateForce);
    Field("Outside Edge Projection Angle X", &Self::outsideEdgeProjectionAngleX);
    Field("Outside Edge Projection Angle Y", &Self::outsideEdgeProjectionAngleY);
    Field("Outside Edge Force", &Self::outsideEdgeForce);
    Field("Inside Edge Projection Angle X", &Self::insideEdgeProjectionAngleX);
    Field("Inside Edge Projection Angle Y", &Self::insideEdgeProjectionAngleY);
    Field("Inside Edge Force", &Self::insideEdgeForce);
    Field("Projection Angle Min Y", &Self::projectionAngleMinY);
    Field("Projection Angle Max Y", &Self::projectionAngleMaxY);
}

REFLECT(BatsmanShotIndices)
{
    Field("Joystick", &Self::joystickDirection);
    Field("AngleX", &Self::angleMin);
    Field("AngleY", &Self::angleMax);
    Field("Push", &Self::pushShots);
    Field("Stroke", &Self::strokeShots);
    Field("Loft", &Self::loftShots);
}

REFLECT(BatsmanAIGridLayout)
{
    Field("Grid Index", &Self::gridIndex);
    Field("Defensive", &Self::shotsDefensive);
}

REFLECT(NoobControls)
{
    FIELD(Direction);
    Field("Push-short", &Self::ShortBallPushAnims);
    Field("Push-good", &Self::GoodBallPushAnims);
    Field("Push-OverPitched", &Self::OverPitchBallPushAnims);
    Field("Stroke-short", &Self::ShortBallStrokeAnims);
    Field("Stroke-good", &Self::GoodBallStrokeAnims);
    Field("Stroke-OverPitched", &Self::OverPitchBallStrokeAnims);
    Field("Loft-short", &Self::ShortBallLoftAnims);
    Field("Loft-good", &Self::GoodBallLoftAnims);
    Field("Loft-OverPitched", &Self::OverPitchBallLoftAnims);
}

REFLECT(EdgesProbabilityPercenatge)
{
    Field("RatingMin", &Self::MinRating);
    Field("RatingMax", &Self::MaxRating);
    FIELD(Push);
    FIELD(Stroke);
    FIELD(Loft);
}

REFLECT(GridInfo)
{
    FIELD(Grid);
    FIELD(CenterGrid);
}

REFLECT(ShotGridInfo)
{
    FIELD(grids);
}
