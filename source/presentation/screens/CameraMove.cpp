#include "presentation/screens/CameraMove.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Clock.h"

REFLECT(CameraMove)
{}

void CameraMove::OnFrame()
{
    constexpr float DegreesPerSecond = 3;
    m_Degrees                        = std::fmod(m_Degrees + DegreesPerSecond * Clock::Get().GetUnscaledFrameSeconds(), 360.0f);
    Place();
}

void CameraMove::Place()
{
    constexpr Vector3 FromMiddle{ 0, 14, -56 };
    constexpr float   TiltDegrees = 5;
    GetTransform().SetPosition(FromEulerDegrees({ 0, m_Degrees, 0 }) * FromMiddle);
    GetTransform().SetRotation(FromEulerDegrees({ TiltDegrees, m_Degrees, 0 }));
}
