#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/time/Ease.h"

#include <optional>

// Fades, moves and scales its object in each time it is shown, in real time. Needs an OpacityGroup on the same object.
class Entrance : public Component
{
    REFLECTED(Entrance);

public:
    void Enter();
    void Leave();  // the same in reverse
    void SetDelay(float seconds) { m_DelaySeconds = seconds; }
    bool GetIsDone() const { return m_IsLeaving ? m_Elapsed <= 0 : m_Elapsed >= m_Seconds; }

protected:
    void OnEnable() override { Enter(); }
    void OnFrame() override;

private:
    void Apply();

    Vector2 m_FromOffset{ 0, 0 };  // not for children of a layout group
    float   m_FromScale    = 1;
    float   m_Seconds      = 0.3f;
    float   m_DelaySeconds = 0;
    Ease    m_Ease         = Ease::OutCubic;

    float                  m_Elapsed   = 0;
    bool                   m_IsLeaving = false;
    std::optional<Vector2> m_Home;
};
