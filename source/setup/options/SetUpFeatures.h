#pragma once

#include "setup/options/GroundPicker.h"

// The parts of the match settings screen. Each mode passes its own; the defaults are for a quick match.
struct SetUpFeatures
{
    const char* title               = "QUICK MATCH SETUP";
    bool        isTest              = false;
    bool        isSuperOver         = false;
    bool        hasTeams            = true;   // the teams are already chosen; otherwise the player chooses his own here
    bool        hasFormats          = false;  // a length for each of a tour's three formats
    bool        hasTwoOvers         = true;
    bool        hasFiftyOvers       = true;
    bool        hasCustomDifficulty = true;
    bool        hasKitBag           = true;
    bool        hasMatchButtons     = true;  // for the eleven, the store and the camera
    bool        hasStakes           = true;  // the costs and rewards of the match
    bool        hasEntryVideo       = true;  // if the match has no other price
    bool        hasGroundPage       = true;

    GroundPicker::Limits grounds;
};
