#pragma once

#include "engine/scenes/Component.h"
#include "engine/time/Tweens.h"

struct Contact;

// A net of the practice cage. It stops the ball, and bulges.
class BallHitNetScript : public Component
{
    REFLECTED(BallHitNetScript);

private:
    void OnTriggerEnter(const Contact* contact);

    TweenId m_Bulge = TweenId::None;
};
