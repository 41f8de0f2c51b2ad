#pragma once

#include "engine/scenes/Component.h"

#include <string>

// Beside the animator of a player. Clips call it by its methods' names, and the actor's controller listens.
class AnimationEventListener : public Component
{
    REFLECTED(AnimationEventListener);

public:
    void OnAnimationEvent();                   // "OnAnimationFinished"
    void OnAnimationEventWithParam(int what);  // "OnAnimationFinishedWithParam"
    void PlaySFX(const std::string& sound);    // "PlaySFXParent", with "SoundEvent,volume,lowest pitch,highest pitch"
    void DisableObject();

    // Clips of several kinds of players share these calls; nothing needs them.
    void EnableBatCollider() {}
    void DisableBatCollider() {}
    void StopFielderAnimAtPerfectFrame() {}
};
