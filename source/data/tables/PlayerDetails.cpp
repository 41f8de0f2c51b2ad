/*
 * Binds the members of PlayerDetails to the names by which reflection knows them. Where such a
 * name differs from the member's, Field states it, as UID for ID.
 */
#include "data/tables/PlayerDetails.h"

#include "engine/reflection/Reflect.h"

REFLECT(PlayerDetails)
{
    Field("UID", &Self::ID);
    FIELD(Name);
    FIELD(Nationality);
    FIELD(PlayerCategory);
    FIELD(JerseyNo);
    Field("Captain", &Self::CaptainPriority);
    FIELD(BattingHand);
    FIELD(BatsmanType);
    FIELD(BattingTechnique);
    FIELD(BattingTiming);
    FIELD(BattingAggression);
    FIELD(BattingPosition);
    // SquadRules puts Test, ODI or T20 before _BattingPosition in its messages, so these three
    // names have to keep that pattern.
    Field("Test_BattingPosition", &Self::TestBattingPosition);
    Field("ODI_BattingPosition", &Self::ODIBattingPosition);
    Field("T20_BattingPosition", &Self::T20BattingPosition);
    FIELD(BowlingHand);
    FIELD(BowlingType);
    Field("BowlingAI", &Self::BowlingAIType);
    FIELD(BowlingActions);
    FIELD(BowlingSkill);
    FIELD(BowlingMovement);
    FIELD(FieldingRating);
    FIELD(KeepingSkill);
    Field("Wicketkeeper", &Self::WicketkeeperPriority);
    Field("FaceTexture", &Self::FaceMap);
    FIELD(FaceBlendIndex);
    FIELD(HairType);
    FIELD(HairBlendIndex);
    FIELD(BeardType);
    Field("Sleeves", &Self::ArmSleeveID);
}
