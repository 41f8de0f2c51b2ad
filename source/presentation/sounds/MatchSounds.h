#pragma once

#include "engine/scenes/Component.h"

enum class SoundEventID;
struct BallContact;
struct RunCall;

// Silent in a replay.
void PlayMatchSound(SoundEventID sound, float delaySeconds = 0);

// Plays the sounds of the ball's contacts, and the calls of the players.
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
