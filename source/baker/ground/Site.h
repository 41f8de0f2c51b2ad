#pragma once

#include "baker/ground/Crowd.h"
#include "baker/ground/GroundPlan.h"
#include "baker/ground/Masonry.h"

// What shines out of windows at night.
inline const Paint LampLight(1.0f, 0.81f, 0.52f);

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

// What lies beyond the stands. It has a mesh of its own, for cameras that see over them.
MeshData MakeCountry(const GroundPlan& plan, bool isNight);

// The same on every ground.
MeshData MakeWhiteSightScreens();  // sheets that hang before the dark ones
MeshData MakePlaceMark();          // a disc on the grass

// The middle of a big screen that is seen there from the middle of the pitch: above those who sit.
Vector3 GetScreenPlace(const GroundPlan& plan, float turnDegrees);

// The highest place of a stand without a roof, at its back; a bank has none.
Masonry::Edge GetStandTop(const GroundPlan& plan, float turnDegrees);
