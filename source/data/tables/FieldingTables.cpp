/*
 * Ties the fielding rows' members to the names under which the table data holds them, so that the
 * loader can fill the structs without code of their own. Each block describes one struct, and the
 * two nested lists of AnimInfo rely on the first block for their elements. The strings belong to
 * the data format: a member can be renamed freely, but a string has to change together with the
 * tables.
 */
#include "data/tables/FieldingTables.h"

#include "engine/reflection/Reflect.h"

REFLECT(AnimInfo)
{
    // One-letter names, as these entries are nested in the lists of the keeper's and the standing
    // fielder's grid rows.
    Field("a", &Self::animId);
    Field("t", &Self::perfectTime);
    Field("r", &Self::reach);
}

REFLECT(FielderAnimationData)
{
    Field("Name", &Self::animName);
    Field("ID", &Self::animId);
    Field("PFTime", &Self::perfectFrameTime);
    Field("DistOffset", &Self::distanceOffset);
    Field("Hand", &Self::handType);
    Field("Reach", &Self::reach);
}

REFLECT(FielderRunningAnimLayout)
{
    Field("Type", &Self::heightType);
    Field("MinHeight", &Self::minHeight);
    Field("MaxHeight", &Self::maxHeight);
    Field("RLPickAnim", &Self::pickRightOrLeftAnimations);
    Field("SPickAnim", &Self::pickStraightAnimations);
    Field("RLCatchAnim", &Self::catchRightOrLeftAnimations);
    Field("SCatchAnim", &Self::catchStraightAnimations);
    Field("SWaitAnim", &Self::waitStraightAnimations);
    Field("SChase", &Self::straightChaseAnimations);
}

REFLECT(BowlerFieldingAnimLayout)
{
    Field("Type", &Self::heightType);
    Field("MinHeight", &Self::minHeight);
    Field("MaxHeight", &Self::maxHeight);
    Field("RLPickAnim", &Self::pickRightOrLeftAnimations);
    Field("SPickAnim", &Self::pickStraightAnimations);
    Field("SWaitAnim", &Self::waitStraightAnimations);
}

REFLECT(KeeperFieldingAnimLayout)
{
    Field("Type", &Self::heightType);
    Field("MinHeight", &Self::minHeight);
    Field("MaxHeight", &Self::maxHeight);
    Field("RLPickAnim", &Self::pickRightOrLeftAnimations);
    Field("SPickAnim", &Self::pickStraightAnimations);
    Field("SWaitAnim", &Self::waitStraightAnimations);
}

REFLECT(KeeperAnimationLayout)
{
    Field("GridID", &Self::gridId);
    Field("AnimFB", &Self::animFastBowler);
    // Bound as whole numbers, not as bools; canCollect and isMirror count only the value 1 as yes.
    Field("CanCollect", &Self::_canCollect);
    Field("IsMirror", &Self::_isMirror);
}

REFLECT(FielderStaticGridAnimLayout)
{
    Field("ID", &Self::gridId);
    Field("Anim", &Self::animInfo);
    Field("Collect", &Self::_canCollect);
    Field("Mirror", &Self::_mirror);
    Field("miss", &Self::_miss);
    Field("SLMiss", &Self::_SLMiss);
}
