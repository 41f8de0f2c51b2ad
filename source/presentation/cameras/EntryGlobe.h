#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

// The earth from space, in front of the camera that is its parent. It turns to a place and comes nearer, until the camera dives
// into its clouds. Then they part, and show what the camera sees.
class EntryGlobe : public Component
{
    REFLECTED(EntryGlobe);

public:
    static constexpr float SecondsInSpace = 2;  // then the clouds hide everything

    // Loads the pictures, which takes a moment. `place` is in degrees, east and north.
    void Load(Vector2 place, bool isNight);
    void Show(float seconds);  // since the beginning
    void Remove();             // frees the pictures

private:
    Vector2 m_Place{ 0, 0 };
};
