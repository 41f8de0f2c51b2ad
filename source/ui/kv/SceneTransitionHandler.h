#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

namespace kv
{
// Stands on an image that fills the screen: fades the scene in from a colour, or out to one.
class SceneTransitionHandler : public Component
{
    REFLECTED(SceneTransitionHandler);

public:
    void FadeIn();
    void FadeOut();

protected:
    void OnStart() override { FadeIn(); }

private:
    void Fade(const Color& from, const Color& to, bool isSeenAfterwards);

    Color m_FadeOutColor{ 0.027f, 0.067f, 0.102f, 1 };
    float m_FadeSpeed = 1;  // fades a second
};
}
