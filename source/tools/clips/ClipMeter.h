#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;
class Text;

// Plays the clips of keeper, fielders and bowlers on their figures, a sixtieth of a second at a time, and measures when and where
// they have the ball. The figures go into files in the current folder; where they differ from the tables by which the match plays
// the clips, an error says so. Until the game ends, fielders play by what was measured. F9 in the viewer, or `./clips --measure`.
class ClipMeter : public Component
{
    REFLECTED(ClipMeter);

protected:
    void OnFrame() override;

private:
    void MeasureAll();
    int  MeasureKeeper(GameObject& keeper);  // all return how many clips they have measured
    int  MeasureFielder(GameObject& fielder);
    int  MeasureBowler(GameObject& bowler);

    Handle<Text> m_ResultText;
};
