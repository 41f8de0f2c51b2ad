#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class Routine;
class Text;
enum class Weather;
struct ImageData;

// Loads one ground after the other around whatever its scene shows: by day and by night, dry and in the rain. After Enter it
// writes a picture of each to grounds.png. Letters typed before choose those that have them in their names, and these are seen from
// all its views.
class GroundTour : public Component
{
    REFLECTED(GroundTour);

protected:
    void OnFrame() override;

private:
    Routine Tour();
    Routine Visit(std::string scene, Weather weather, std::vector<ImageData>& pictures);

    Handle<Text>                    m_LabelText;
    std::vector<Handle<GameObject>> m_Views;
    std::string                     m_Words;
    bool                            m_IsOnTour = false;
};
