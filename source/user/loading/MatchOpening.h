#pragma once

#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"

// Starts a match: loads its tables, waits for the stadium, and lets the first ball begin. If the match scene was started
// directly, it plays a quick match in a stadium that it loads.
class MatchOpening : public Component
{
    REFLECTED(MatchOpening);

protected:
    void OnStart() override;

private:
    Routine Open();
};
