/*
 * Describes the rows for commentary, letters and cutscenes to the reflection system. Many names
 * here differ from those of the members, so renaming a member leaves the name in the data as it
 * is.
 */
#include "data/tables/ShowTables.h"

#include "engine/reflection/Reflect.h"

REFLECT(CommentaryData)
{
    Field("Index", &Self::index);
    FIELD(EventName);
    FIELD(SectionName);
    FIELD(OccuringCondition);
    FIELD(FileName);
}

REFLECT(UVMapping)
{
    Field("L", &Self::letter);
    Field("UV", &Self::_uv);
}

REFLECT(CutSceneData)
{
    Field("ID", &Self::cutSceneId);
    Field("FBX_NAME", &Self::cutSceneFbxName);
    Field("Animator", &Self::cutSceneAnimator);
    Field("FBXANIMTRIGGER", &Self::cutSceneAnimTrigger);
    Field("CAMANIMTRIGGER1", &Self::cutSceneCamAnimTrigger1);
    Field("CAMANIMTRIGGER2", &Self::cutSceneCamAnimTrigger2);
    Field("players", &Self::cutScenePlayers);
    Field("playersTypes", &Self::cutScenePlayersTypes);
    Field("playersToDisable", &Self::cutScenePlayersToDisable);
    // Fills a list of numbers, not a single yes or no as the name suggests.
    Field("hasball", &Self::cutSceneAccessoryType);
    FIELD(position);
    FIELD(rotation);
    Field("ShadowDistance", &Self::shadowDistance);
    Field("FLM", &Self::FocalLengthMultiplier);
    FIELD(DOFStrength);
    // A number, not a bool: isBokehAvailable takes 1 for yes and any other value for no.
    Field("isBokeh", &Self::isbokeh);
    Field("Runtime", &Self::isRuntime);
    Field("skipBy", &Self::canSkipBy);
}
