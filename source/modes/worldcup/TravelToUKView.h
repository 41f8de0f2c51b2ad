#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"

class RotateGlobe;
class TeamSign;
class UiRect;

// The team flies over the globe to the host country. The tournament's home screen comes next.
class TravelToUKView : public Component
{
    REFLECTED(TravelToUKView);

public:
    void OnAnimationEnded();  // or the player taps

protected:
    void OnStart() override;

private:
    Routine Fly(int team);

    Handle<RotateGlobe> m_Globe;
    Handle<UiRect>      m_Plane;
    Handle<TeamSign>    m_Team;
    bool                m_HasEnded = false;
};
