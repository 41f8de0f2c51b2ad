#pragma once

#include "engine/scenes/Component.h"
#include "match/gameplay/Stages.h"

// Shows a graph before the score card at the end of an over: partnerships after every fifth, the manhattan after every third,
// otherwise the hawk-eye. After drinks and strategic time-outs there is none.
class OverEndGraphs : public Component
{
    REFLECTED(OverEndGraphs);

protected:
    void OnStart() override;

private:
    void ShowGraph(Resume done);
};
