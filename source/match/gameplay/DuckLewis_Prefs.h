#pragma once

// Saved: never renumber.
enum class DLSuspensionTypes {
    kNone                           = 0,
    kSuspensionDuringMidFirstInning = 1,
    kDelayToStartSecondInning       = 2,
    kSuspensionDuringTestMatch      = 3
};

// When it rains in a match, and how many overs that has cost.
struct DuckLewis_Prefs
{
    DLSuspensionTypes DLSuspensionType        = DLSuspensionTypes::kNone;
    int               triggerRainEffectAtOver = 0;      // of the first innings, or of a Test's session; 0: no rain is due
    bool              isDLInEffect            = false;  // play was suspended, and the figures below are valid

    int revisedOversFirstInning          = 0;
    int revisedOversSecondInning         = 0;
    int team1WicketsLostDuringSuspension = 0;
    int team1OversDuringSuspension       = 0;

    int triggerRainInTestMatchAtSession = 0;  // from 0
    int oversToReduceInTestMatch        = 0;
};
