#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

// Whether a guide leads the player. Until it ends, the back key is refused, and marks and offers are hidden. A guide that is
// destroyed with its scene has ended.
class GuidedTour
{
public:
    static bool isFTUEPlaying() { return static_cast<bool>(s_Guide); }
    static void Begin(Component& guide) { s_Guide = &guide; }
    static void End() { s_Guide = nullptr; }

private:
    static inline Handle<Component> s_Guide;
};
