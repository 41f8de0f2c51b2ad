#pragma once

#include "match/gameplay/MatchVisibility.h"
#include "presentation/cutscenes/CutSceneEvents.h"

#include <string_view>

// The player that a scene is about. A batsman plays its role "striker", at whichever end he stands.
enum class CutSceneSubject { None, Striker, LastStriker, Dismissed, Incoming, Bowler, ManOfTheMatch };

// Scenes are written for right-handers and for a bowler who passes left of the stumps.
enum class CutSceneMirroring { Never, Always, ForLeftHander, ForLeftArm, ForFarSide };

// What scenes of one family share.
struct CutSceneFamily
{
    CutSceneSubject subject = CutSceneSubject::None;
    CutScenePanel   panel   = CutScenePanel::None;
    Sight           hidden  = Sight::None;  // of those who have no part in it
};

struct CutSceneEntry
{
    CutSceneID        id;
    std::string_view  timeline  = {};  // in content/CutScenes. None: the scene passes straight on to its follow-up.
    CutSceneFamily    family    = {};
    CutSceneMirroring mirroring = CutSceneMirroring::Never;
};

// None for a number that is no scene.
const CutSceneEntry* FindCutScene(CutSceneID id);

bool GetIsWicketCelebration(CutSceneID id);
bool GetIsBatsmanMilestone(CutSceneID id);
bool GetIsPartnership(CutSceneID id);
