#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class Routine;
class Text;
enum class Weather;
struct ImageData;

// Shows one ground after the other around whatever its scene has: Right and Left choose, Up is night and Down day. After Enter it visits
// all, by day and by night, dry and in the rain, and writes a picture of each to grounds.png. Letters typed before choose those that have them in their names, and these are seen from
// all its views.
class GroundTour : public Component
{
    REFLECTED(GroundTour);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void    Show(int step, bool isNight);
    void    Leave();
    Routine Tour();
    Routine Visit(std::string scene, Weather weather, std::vector<ImageData>& pictures);

    Handle<Text>                    m_LabelText;
    std::vector<Handle<GameObject>> m_Views;
    std::string                     m_Words;
    std::string                     m_Shown;  // a scene; none during the tour
    int                             m_Ground   = 0;
    bool                            m_IsNight  = false;
    bool                            m_IsOnTour = false;
};
