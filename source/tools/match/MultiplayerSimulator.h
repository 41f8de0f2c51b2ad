#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class DropDown;
class InputField;

// Sends an invented score or result to the other players of an online match, and ends the match on this device.
class MultiplayerSimulator : public Component
{
    REFLECTED(MultiplayerSimulator);

protected:
    void OnStart() override;

private:
    void SendStats();
    void SendResult();
    void EndMatch();

    Handle<InputField> stats_runs, stats_wickets;
    Handle<DropDown>   result_type;
    Handle<InputField> result_stats;  // the margin
};
