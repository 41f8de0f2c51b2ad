#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;
class Text;

// The cell of the catching grid that a keeper's hands are in, in his present pose. 0: outside the grid.
int GetKeeperCell(const GameObject& keeper);

// Plays the clips of keepers, fielders and bowlers in steps of a sixtieth of a second, and measures when and where they have
// the ball. Writes the results into files in the current folder, and logs an error where they differ from the match's tables.
// Until the game ends, fielders use the measured values. Start it with F9 in the viewer, or with `./clips --measure`.
class ClipMeter : public Component
{
    REFLECTED(ClipMeter);

protected:
    void OnFrame() override;

private:
    void MeasureAll();
    int  MeasureKeeper(GameObject& keeper);  // each returns the number of measured clips
    int  MeasureFielder(GameObject& fielder);
    int  MeasureBowler(GameObject& bowler);

    Handle<Text> m_ResultText;
};
