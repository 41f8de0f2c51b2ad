#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <vector>

class Routine;

// A steward who walks back and forth between his way points, and stops at each to watch the stands.
class NPCController : public Component
{
    REFLECTED(NPCController);

public:
    void Show(bool isShown) const;

protected:
    void OnEnable() override;

private:
    Routine Patrol();
    Routine WalkTo(Vector3 place);
    Routine TurnTo(Vector3 direction);

    std::vector<Vector3> waypointArray;
    float                waitTimeOnNode = 6;  // seconds
};
