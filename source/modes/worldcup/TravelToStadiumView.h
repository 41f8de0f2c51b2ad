#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"

#include <functional>
#include <string>
#include <vector>

class GameObject;
class Text;
class UiRect;

// A bus drives to towns on the mainland, and a plane flies to the others. The places are children named after the stadiums'
// tags: "Lords".
class TravelToStadiumView : public Component
{
    REFLECTED(TravelToStadiumView);

public:
    void UpdateView(std::string stadium, std::function<void()> onComplete);

private:
    Routine Drive(GameObject* town);
    Routine Fly(GameObject* town);
    Routine FadePlane(float from, float to);
    Routine Arrive(GameObject* town);

    Handle<GameObject>    m_LandRouteStadiums;
    Handle<GameObject>    m_AirRouteStadiums;
    Handle<UiRect>        m_Start;  // the place where the team stays
    Handle<UiRect>        m_Bus;
    Handle<UiRect>        m_Plane;
    std::function<void()> m_OnComplete;
};
