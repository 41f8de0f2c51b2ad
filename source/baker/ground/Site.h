#pragma once

#include "baker/ground/Crowd.h"
#include "baker/ground/GroundPlan.h"
#include "baker/ground/Masonry.h"

// Light from windows at night.
inline const Paint LampLight(1.0f, 0.81f, 0.52f);

// The surroundings of one field while they are built.
struct Site
{
    const GroundPlan& plan;
    Masonry           masonry{};
    Crowd             crowd{};
};

void BuildBoundary(Site& site);  // with boards, sight screens and the marks of the inner circle
void BuildStands(Site& site);    // with grass banks and roofs
void BuildPavilions(Site& site);
void BuildEquipment(Site& site);  // the big screens and floodlights
void BuildTrees(Site& site);      // behind everything low

// The land beyond the stands. A separate mesh, for cameras that see over the stands.
MeshData MakeCountry(const GroundPlan& plan, bool isNight);

// Shared by all grounds.
MeshData MakeWhiteSightScreens();  // white sheets in front of the dark screens
MeshData MakePlaceMark();          // a disc on the grass

// The middle of a big screen in this direction from the pitch: above the spectators.
Vector3 GetScreenPlace(const GroundPlan& plan, float turnDegrees);

// The upper edge at the back of a stand without a roof. Banks have none.
Masonry::Edge GetStandTop(const GroundPlan& plan, float turnDegrees);
