#include "match/bowling/BowlerStats.h"

#include "data/tables/PlayerDetails.h"
#include "engine/reflection/Reflect.h"

REFLECT_ENUM(BowlingSide, kRoundTheWicket, kOverTheWicket)

REFLECT(BowlerStats)
{
    FIELD(ID);
    FIELD(name);
    FIELD(jerseyNumber);
    FIELD(type);
    FIELD(bowlingHand);
    FIELD(bowlingSide);
    FIELD(bowlingAnimType);
    FIELD(bowlingAIType);
    FIELD(bowlingSkill);
    FIELD(bowlingMovement);
    FIELD(ballsBowled);
    FIELD(runsGiven);
    FIELD(wicketTaken);
    FIELD(maidenOver);
    FIELD(runsGivenInAnOver);
    FIELD(wicketsTakenInAnOver);
    FIELD(wicketsInARow);
    FIELD(boundariesInARow);
    FIELD(lastOverBowled);
    FIELD(oversBowledInSpell);
    FIELD(isAIBowlerSideChanged);
    FIELD(facemapID);
    FIELD(hairBlendIndex);
    FIELD(faceBlendIndex);
    FIELD(hairType);
    FIELD(beardType);
    FIELD(ArmSleeve);
    FIELD(ID_CoopML);
}

namespace
{
Defines::BowlingAnimType GetUsualAction(Defines::BowlerType type)
{
    using enum Defines::BowlingAnimType;
    switch (type)
    {
    case Defines::BowlerType::kFast: return Fast_Quenlow;
    case Defines::BowlerType::kFastMedium: return Fast_Ferrow;
    case Defines::BowlerType::kMedium: return Medium_Hadrix;
    case Defines::BowlerType::kOffSpin: return OffSpin_Penrow;
    case Defines::BowlerType::kLegSpin: return LegSpin_Oskarel;
    case Defines::BowlerType::kMediumFast: return FM_Corvath;
    case Defines::BowlerType::kNone: break;
    }
    return None;
}
}

BowlerStats MakeBowlerStats(const PlayerDetails& player)
{
    BowlerStats stats;
    stats.ID              = player.ID;
    stats.name            = player.Name;
    stats.jerseyNumber    = player.JerseyNo;
    stats.type            = player.BowlingType;
    stats.bowlingHand     = player.BowlingHand;
    stats.bowlingAnimType = player.BowlingActions;
    stats.bowlingAIType   = player.BowlingAIType;
    stats.bowlingSkill    = player.BowlingSkill;
    stats.bowlingMovement = player.BowlingMovement;
    stats.facemapID       = player.FaceMap;
    stats.hairBlendIndex  = player.HairBlendIndex;
    stats.faceBlendIndex  = player.FaceBlendIndex;
    stats.hairType        = player.HairType;
    stats.beardType       = player.BeardType;
    stats.ArmSleeve       = player.ArmSleeveID;
    if (stats.bowlingAnimType == Defines::BowlingAnimType::None)
        stats.bowlingAnimType = GetUsualAction(stats.type);
    stats.bowlingAnimType = GetAvailableBowlerAnimationType(stats.bowlingAnimType, stats.type);
    return stats;
}

BowlerArmAndSide GetArmAndSide(const BowlerStats& bowler)
{
    using enum BowlerArmAndSide;
    const bool isOver = bowler.bowlingSide == BowlingSide::kOverTheWicket;
    if (bowler.bowlingHand == Defines::BowlerArm::kLeft)
        return isOver ? LeftArmOverTheWicket : LeftArmRoundTheWicket;
    return isOver ? RightArmOverTheWicket : RightArmRoundTheWicket;
}

Defines::BowlerType GetBowlerTypeOfAction(Defines::BowlingAnimType action)
{
    using enum Defines::BowlerType;
    // The first of these words in the action's name gives the type.
    static constexpr std::pair<std::string_view, Defines::BowlerType> Types[]{
        { "FM_", kFastMedium }, { "Med_Fast", kMediumFast }, { "Fast", kFast },
        { "Medium", kMedium },  { "LegSpin", kLegSpin },     { "OffSpin", kOffSpin },
    };
    const std::string name = ToText(action);
    for (const auto& [word, type] : Types)
        if (name.find(word) != std::string::npos)
            return type;
    return kNone;
}

Defines::BowlingAnimType GetAvailableBowlerAnimationType(Defines::BowlingAnimType action, Defines::BowlerType type)
{
    using enum Defines::BowlerType;
    using Action = Defines::BowlingAnimType;
    static constexpr std::array NotInMatches{ Action::Fast_Quenlow, Action::OffSpin_Lisken, Action::KV_Fast_02,
                                              Action::KV_Fast_03,   Action::KV_LegSpin_01,  Action::KV_OffSpin_01 };

    const Defines::BowlerType own = std::ranges::count(NotInMatches, action) > 0 ? kNone : GetBowlerTypeOfAction(action);
    switch (type)
    {
    case kNone: return Defines::BowlingAnimType::None;
    case kOffSpin: return own == kOffSpin ? action : Defines::BowlingAnimType::OffSpin_Penrow;
    case kLegSpin: return own == kLegSpin ? action : Defines::BowlingAnimType::LegSpin_Velmont;
    default: return own != kNone && own != kOffSpin && own != kLegSpin ? action : Defines::BowlingAnimType::Fast_Drummel;
    }
}
