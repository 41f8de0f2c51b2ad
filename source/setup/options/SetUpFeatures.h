#pragma once

#include "setup/options/GroundPicker.h"

// What the match settings screen offers. Every mode that opens it brings its own; these are a quick match's.
struct SetUpFeatures
{
    const char* title               = "QUICK MATCH SETUP";
    bool        isTest              = false;
    bool        isSuperOver         = false;
    bool        hasTeams            = true;   // chosen before; otherwise the player chooses his own here
    bool        hasFormats          = false;  // a length for each of a tour's three
    bool        hasTwoOvers         = true;
    bool        hasFiftyOvers       = true;
    bool        hasCustomDifficulty = true;
    bool        hasKitBag           = true;
    bool        hasMatchButtons     = true;  // the eleven, the store and the camera
    bool        hasStakes           = true;  // what the match costs and brings
    bool        hasEntryVideo       = true;  // where the match costs nothing else
    bool        hasGroundPage       = true;

    GroundPicker::Limits grounds;
};
