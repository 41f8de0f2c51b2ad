#pragma once

#include "engine/scenes/Component.h"

enum class SoundEventID;
struct BallContact;
struct RunCall;

// Unless a replay is running.
void PlayMatchSound(SoundEventID sound, float delaySeconds = 0);

// Everything that the ball hits, and what the players call to each other.
class MatchSounds : public Component
{
    REFLECTED(MatchSounds);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnBallArmed();
    void OnBallReleased();
    void OnBallContact(const BallContact& contact);
    void OnRunCall(const RunCall& call);
};
