#pragma once

#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"

// Brings a match on: reads what it is played by, waits for its ground, and lets the first ball begin. If the scene of the match was
// started by itself, that is a quick match on a ground that it opens.
class MatchOpening : public Component
{
    REFLECTED(MatchOpening);

protected:
    void OnStart() override;

private:
    Routine Open();
};
