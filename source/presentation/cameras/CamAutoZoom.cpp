#include "presentation/cameras/CamAutoZoom.h"

#include "engine/Math.h"
#include "engine/reflection/Reflect.h"
#include "match/gameplay/GamePlayController.h"

REFLECT(CamAutoZoom)
{
    FIELD(m_BoundSize);
    FIELD(m_FovAdjustTime);
    FIELD(m_Widest);
}

float CamAutoZoom::GetLens(float now, float needed, float distance, std::optional<float> seconds) const
{
    constexpr float BesideMap   = 1.8f;   // keeps them away from the field map, which covers a fifth of the picture at the edge
    constexpr float InReplay    = 1.25f;  // where there is no field map
    constexpr float OpensFaster = 2.5f;

    const GamePlayController* play    = GamePlayController::Instance();
    const float               margin  = play && play->GetIsReplay() ? InReplay : BesideMap;
    const float               forSize = 2 * std::atan2(m_BoundSize / 2, distance) * DegreesPerRadian;
    const float               wanted  = std::min(std::max(forSize, needed * margin), m_Widest);
    const float               lag     = wanted > now ? m_FovAdjustTime / OpensFaster : m_FovAdjustTime;
    return seconds ? Lerp(now, wanted, 1 - std::exp(-*seconds / lag)) : wanted;
}
