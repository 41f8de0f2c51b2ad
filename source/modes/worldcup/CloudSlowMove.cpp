/*
 * Drifts a UI element to the left at a constant speed that is drawn anew on each enable.
 */
#include "modes/worldcup/CloudSlowMove.h"

#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/ui/UiRect.h"

REFLECT(CloudSlowMove)
{
    FIELD(m_MinTime);
    FIELD(m_MaxTime);
}

void CloudSlowMove::OnEnable()
{
    constexpr float ScreenWidth = 1920;
    // With the default 20 to 30 seconds this gives 96 down to 64 units per second.
    m_UnitsPerSecond            = ScreenWidth / Random::Other().Float(m_MinTime, m_MaxTime);
}

void CloudSlowMove::OnFrame()
{
    UiRect& cloud = UiRect::Of(GetGameObject());
    cloud.SetPosition(cloud.GetPosition() - Vector2(m_UnitsPerSecond * Clock::Get().GetUnscaledFrameSeconds(), 0));
}
