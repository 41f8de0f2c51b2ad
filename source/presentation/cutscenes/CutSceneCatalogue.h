#pragma once

#include "match/gameplay/MatchVisibility.h"
#include "presentation/cutscenes/CutSceneEvents.h"

#include <string_view>

// The player whom a scene shows. A batsman takes the role "striker", at whichever end he is.
enum class CutSceneSubject { None, Striker, LastStriker, Dismissed, Incoming, Bowler, ManOfTheMatch };

// When a scene is mirrored. Scenes are made for right-handers, and for a bowler who passes left of the stumps.
enum class CutSceneMirroring { Never, Always, ForLeftHander, ForLeftArm, ForFarSide };

// The common values of similar scenes.
struct CutSceneFamily
{
    CutSceneSubject subject = CutSceneSubject::None;
    CutScenePanel   panel   = CutScenePanel::None;
    Sight           hidden  = Sight::None;  // actors without a part to hide. The others fill the ground behind the scene
};

struct CutSceneEntry
{
    CutSceneID        id;
    std::string_view  timeline  = {};  // in content/CutScenes. Empty: only its follow-up is shown
    CutSceneFamily    family    = {};
    CutSceneMirroring mirroring = CutSceneMirroring::Never;
};

// Null if there is no scene with this number.
const CutSceneEntry* FindCutScene(CutSceneID id);

bool GetIsWicketCelebration(CutSceneID id);
bool GetIsBatsmanMilestone(CutSceneID id);
bool GetIsPartnership(CutSceneID id);
