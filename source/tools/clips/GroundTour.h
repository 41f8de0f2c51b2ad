#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Routine;
class Text;

// Loads one ground after the other around whatever its scene shows, by day and by night. After Enter it writes a picture of
// each to grounds.png; letters typed before choose those that have them in their names.
class GroundTour : public Component
{
    REFLECTED(GroundTour);

protected:
    void OnFrame() override;

private:
    Routine Visit();

    Handle<Text> m_LabelText;
    std::string  m_Words;
    bool         m_IsOnTour = false;
};
