#include "match/batting/StrokePlay.h"

#include "data/tables/BattingTables.h"

#include <algorithm>

ShotSwing GetSwingOf(const BatsmanShotData& shot, bool hasPrecisionMeter)
{
    return hasPrecisionMeter ? ShotSwing{ shot.animSpeed_Noob, shot.perfectFrameTime_Noob }
                             : ShotSwing{ shot.animSpeed, shot.perfectFrameTime };
}

ShotSwing Retime(ShotSwing swing, float seconds)
{
    return { swing.animSpeed * swing.seconds / seconds, seconds };
}

float GetAnimatorSpeed(float secondsEarly)
{
    return std::clamp(1 - 2.5f * secondsEarly, 0.7f, 1.2f);
}

StrokePace GetStrokePace(ShotSwing swing, float secondsEarly)
{
    constexpr float LeastAdjusted = 0.8f, MostAdjusted = 1.35f;

    const float speed  = GetAnimatorSpeed(secondsEarly);
    const float needed = swing.seconds / std::max(swing.seconds + secondsEarly, 0.001f);
    return { speed, swing.animSpeed * std::clamp(needed / speed, LeastAdjusted, MostAdjusted) };
}
