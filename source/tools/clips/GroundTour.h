#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class Routine;
class Text;
enum class Weather;
struct ImageData;

// Shows the grounds one by one, with the other objects of its scene. Right and Left change the ground, Up is night and Down
// day. Enter starts a tour of all grounds, by day and by night, dry and in the rain, and writes their pictures to grounds.png.
// If letters were typed before, the tour only visits grounds with these letters in their names, but shows them from all views.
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
    std::string                     m_Shown;  // the current scene; empty during the tour
    int                             m_Ground   = 0;
    bool                            m_IsNight  = false;
    bool                            m_IsOnTour = false;
};
