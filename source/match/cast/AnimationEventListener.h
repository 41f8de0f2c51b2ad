#pragma once

#include "engine/scenes/Component.h"

#include <string>

// Stands on the object with a player's animator. Clips call its methods by name, and the controller of the player listens.
class AnimationEventListener : public Component
{
    REFLECTED(AnimationEventListener);

public:
    void OnAnimationEvent();                   // "OnAnimationFinished"
    void OnAnimationEventWithParam(int what);  // "OnAnimationFinishedWithParam"
    void PlaySFX(const std::string& sound);    // "PlaySFXParent", with "SoundEvent,volume,lowest pitch,highest pitch"
    void DisableObject();

    // Calls of clips that several kinds of players share. They have no effect.
    void EnableBatCollider() {}
    void DisableBatCollider() {}
    void StopFielderAnimAtPerfectFrame() {}
};
