#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class DropDown;
class InputField;

// Tells the others of an online match a score or a result that nobody has played, and ends the match here.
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
