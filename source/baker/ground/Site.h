#pragma once

#include "baker/ground/Crowd.h"
#include "baker/ground/GroundPlan.h"
#include "baker/ground/Masonry.h"

// Everything around one field while it is built.
struct Site
{
    const GroundPlan& plan;
    Masonry           masonry{};
    Crowd             crowd{};
};

void BuildBoundary(Site& site);  // rope, boards, sight screens, marks of the inner circle
void BuildStands(Site& site);    // with banks and roofs
void BuildPavilions(Site& site);
void BuildEquipment(Site& site);  // big screens and floodlight towers
void BuildTrees(Site& site);      // behind whatever is low

// Where the lamps of a tower hang.
Vector3 GetLamps(float turnDegrees);
