/*
 * Lists the sound events and the fields of the catalogue for reflection, so that SoundManager can
 * load the catalogue as a SoundDataHolder, whose categories each hold the clip infos of their
 * events.
 */
#include "core/sound/SoundDataHolder.h"

#include "engine/reflection/Reflect.h"

// A new event must be added here as well as to SoundEventID: PlaySFXEventSound looks events up by
// their text.
REFLECT_ENUM(SoundEventID, None, SFX_ButtonClick, SFX_CrowdNoise, SFX_CrowdEffect, SFX_Legendary_Win, SFX_Legendary_Lose,
             SFX_Fielders_Clapping, SFX_OneBounceFour, SFX_SIX, SFX_Four, SFX_Push_Four, SFX_Instruction, SFX_Dot,
             SFX_ThirdmanSingle, SFX_Double, SFX_LbwNotOut, SFX_CatchOut, SFX_Cheerleader, SFX_CallForNotRun, SFX_CallForWait,
             SFX_CallForRun, SFX_HitOnBody, SFX_BallMissing, SFX_LeftTheBall, SFX_LbwOut, SFX_Noball_Siren,
             SFX_MediumtBowlerRunning, SFX_FastBowlerRunning, SFX_EdgeCaught, SFX_APPLEAL, SFX_Bowled, SFX_GloveSound,
             SFX_BowlerFoot_Faster, SFX_Perfact, SFX_EarlyLatePerfact, SFX_BowledNormal, SFX_DuckSound, SFX_Chat, SFX_MP,
             SFX_MC, SFX_StadiumFireworkTournamentWin, SFX_StadiumFirework, SFX_Areyouready, SFX_SpinLoop, SFX_Star,
             SFX_SpinEnd, SFX_Gameon, SFX_BatEdge, SFX_BallOnPitch, SFX_Catch, SFX_CrowdSwell, SFX_CrowdRoar, SFX_CrowdGasp,
             SFX_CrowdGroan, SFX_BatSoft, SFX_BatOnPitch, Music_Menu, Music_Nets, Music_Gallery, DRS_ImpactInLine,
             DRS_ImpactOutSide, DRS_PitchInLine, DRS_PitchOutSide, DRS_CheckNoBall, DRS_FairDelivery, DRS_NotHittingOnWicket,
             DRS_HittingOnWicket, DRS_OriganalDecisionOut, DRS_OriganalDecisionNotOut, DRS_FinalDecisionSame,
             DRS_FinalDecisionChange, DRS_DRSTaken, DRS_DRSNotTaken, DRS_Snico_edge, DRS_Snico_notedge, DRS_Hotspot_edge,
             DRS_Hotspot_notedge)
REFLECT_ENUM(ClipLoadType, Clip, ResourcePath)

REFLECT(SoundClipInfo)
{
    FIELD(eventID);
    FIELD(category);
    FIELD(clipVolume);
    // SoundManager picks a pitch between these two and divides the clip's length by it, so neither
    // may be 0. At pitch 0.5, a clip of 2 seconds lasts 4.
    FIELD(minPitch);
    FIELD(maxPitch);
    FIELD(outputMixer);
    // Clip also exempts the paths below from ReleaseAudioClips.
    FIELD(clipLoadType);
    // An event with an empty list stays silent.
    FIELD(clipPathArray);
}

REFLECT(SoundCategoryData)
{
    FIELD(categoryID);
    FIELD(soundDataList);
}

REFLECT(SoundDataHolder)
{
    FIELD(soundData);
}
