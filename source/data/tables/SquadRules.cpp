/*
 * Checks a squad against the rules and collects a message for each breach, so that one run can
 * show many. FindFaults looks at the size, then at each player alone and against those before him,
 * and last at the elevens that GetEleven picks by batting position. A fault carries the name of
 * the player it concerns, or an empty one if it concerns the squad. The caller's squad is never
 * changed.
 */
#include "data/tables/SquadRules.h"

#include "engine/reflection/Type.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <set>

namespace
{
using Defines::BowlerType, Defines::BowlingAIType, Defines::BowlingAnimType;
using Faults = std::vector<SquadRules::Fault>;

constexpr int ElevenPlayers = 11;
constexpr int FewestPlayers = 15, MostPlayers = 20;
constexpr int FewestBowlers = 5;
constexpr int MostGuests    = 4;  // foreign players in a club's eleven
constexpr int MostRating    = 95;

// GetSuits knows spin actions only by these two lists. A new one has to be added here, or it can't
// be used by a spinner.
constexpr std::array OffSpinActions{ BowlingAnimType::OffSpin_Lisken,  BowlingAnimType::OffSpin_Mardell,
                                     BowlingAnimType::OffSpin_Penrow,  BowlingAnimType::OffSpin_Kasdel,
                                     BowlingAnimType::OffSpin_Tilvane, BowlingAnimType::OffSpin_Fennick };
constexpr std::array LegSpinActions{ BowlingAnimType::LegSpin_Oskarel, BowlingAnimType::LegSpin_Velmont,
                                     BowlingAnimType::LegSpin_Torvin, BowlingAnimType::LegSpin_Yarrick,
                                     BowlingAnimType::LegSpin_Olbright };

// The batting order of a format: the messages put name before _BattingPosition, and position is
// the member to sort by.
struct Order
{
    const char* name;
    int PlayerDetails::* position;
};
constexpr Order OneDayOrder{ "ODI", &PlayerDetails::ODIBattingPosition };
constexpr Order Twenty20Order{ "T20", &PlayerDetails::T20BattingPosition };
constexpr Order TestOrder{ "Test", &PlayerDetails::TestBattingPosition };

// The limits of a number, both included. The name is the one the field has in reflection, such as
// Captain for CaptainPriority, so that a message leads to the right field.
struct Range
{
    const char* name;
    int PlayerDetails::* value;
    int                  least, most;
};
constexpr Range Ranges[]{
    { "BattingTechnique", &PlayerDetails::BattingTechnique, 1, MostRating },
    { "BattingTiming", &PlayerDetails::BattingTiming, 1, MostRating },
    { "BattingAggression", &PlayerDetails::BattingAggression, 1, MostRating },
    { "BowlingSkill", &PlayerDetails::BowlingSkill, 0, MostRating },
    { "BowlingMovement", &PlayerDetails::BowlingMovement, 0, MostRating },
    { "FieldingRating", &PlayerDetails::FieldingRating, 1, MostRating },
    { "KeepingSkill", &PlayerDetails::KeepingSkill, 0, MostRating },
    { "JerseyNo", &PlayerDetails::JerseyNo, 1, 100 },
    { "Captain", &PlayerDetails::CaptainPriority, 1, 99 },
    { "FaceTexture", &PlayerDetails::FaceMap, 1, 23 },
    { "FaceBlendIndex", &PlayerDetails::FaceBlendIndex, 1, 11 },
    { "HairType", &PlayerDetails::HairType, 0, 22 },
    { "BeardType", &PlayerDetails::BeardType, 0, 23 },
    { "Sleeves", &PlayerDetails::ArmSleeveID, 0, 2 },
};

bool GetIsSpinner(BowlerType type)
{
    return type == BowlerType::kOffSpin || type == BowlerType::kLegSpin;
}

bool GetSuits(BowlingAnimType action, BowlerType type)
{
    const bool isOff = std::ranges::find(OffSpinActions, action) != OffSpinActions.end();
    const bool isLeg = std::ranges::find(LegSpinActions, action) != LegSpinActions.end();
    if (GetIsSpinner(type))
        return type == BowlerType::kOffSpin ? isOff : isLeg;
    // Relies on the order of the enum: for bowlers who don't spin, the actions after None up to
    // Fast_Wexley count, less those in the two lists.
    return !isOff && !isLeg && action > BowlingAnimType::None && action <= BowlingAnimType::Fast_Wexley;
}

// Goes on after a fault, so one player can get several messages.
void CheckPlayer(Faults& faults, const PlayerDetails& player)
{
    const auto fail = [&](std::string_view problem) {
        faults.push_back({ player.Name, fmt::format("{}: {}", player.Name, problem) });
    };
    for (const Range& range : Ranges)
        if (player.*range.value < range.least || player.*range.value > range.most)
            fail(fmt::format("{} is {}. Choose from {} to {}.", range.name, player.*range.value, range.least, range.most));

    if (player.BattingHand == Defines::BatsmanHand::kNone)
        fail("everybody bats. Give him a BattingHand.");

    const bool isBowler = player.BowlingType != BowlerType::kNone;
    // Counts how many of the five signs of a bowler he has. A BowlingType and a BowlingSkill of 60
    // alone make 2, which is a fault; only 0 and 5 pass. BowlingMovement doesn't count.
    const int  has      = isBowler + (player.BowlingHand != Defines::BowlerArm::kNone) + (player.BowlingSkill > 0) +
                    (player.BowlingAIType != BowlingAIType::kNone) + (player.BowlingActions != BowlingAnimType::None);
    if (has != 0 && has != 5)
        fail("BowlingHand, BowlingType, BowlingAI, BowlingActions and BowlingSkill belong together: give him all or none.");
    if (GetIsSpinner(player.BowlingType) &&
        (player.BowlingAIType == BowlingAIType::kFrontlineSeamer || player.BowlingAIType == BowlingAIType::kFirstChangeSeamer))
        fail(fmt::format("a spinner isn't a {}. Choose another BowlingAI.", ToText(player.BowlingAIType)));
    // A bowler without an action fails here too, since None suits no type.
    if (isBowler && !GetSuits(player.BowlingActions, player.BowlingType))
        fail(fmt::format("nobody bowls {} with the action {}. Choose another.", ToText(player.BowlingType),
                         ToText(player.BowlingActions)));

    // Compares two yes-or-no answers: a KeepingSkill of 70 with a Wicketkeeper of 0 is a fault,
    // and both at 0 are fine.
    if ((player.KeepingSkill > 0) != (player.WicketkeeperPriority > 0))
        fail("KeepingSkill and Wicketkeeper belong together: give him both or none.");
    if (player.KeepingSkill > 0 && isBowler)
        fail("he can't bowl to himself. Let him keep or bowl.");
}

// Needs at least one player, because the lowest position and the lowest captain's number are read
// without a check for an empty list.
void CheckEleven(Faults& faults, const std::vector<PlayerDetails>& squad, const Order& order, bool isClub)
{
    const auto fail = [&](std::string_view problem) {
        faults.push_back({ "", fmt::format("the first eleven by {}_BattingPosition {}", order.name, problem) });
    };
    const std::vector<PlayerDetails> eleven = SquadRules::GetEleven(squad, order.position);

    std::set<int> positions;
    for (const PlayerDetails& player : squad)
        positions.insert(player.*order.position);
    // The set drops repeated positions: if two of 16 players are at 11, it holds 15 at most. Such
    // a tie would leave it to the order of the list who plays.
    if (positions.size() != squad.size() || *positions.begin() != 1)
        fail("isn't clear. Number the whole squad from 1, nobody twice.");

    if (std::ranges::count_if(eleven, [](const auto& player) { return player.BowlingType != BowlerType::kNone; }) <
        FewestBowlers)
        fail(fmt::format("needs {} bowlers. Move one up.", FewestBowlers));
    if (std::ranges::none_of(eleven, [](const auto& player) { return player.WicketkeeperPriority > 0; }))
        fail("has no wicket-keeper. Move one up.");
    // The lowest number has to occur once: 3, 7, 7 gives one captain, but 3, 3, 7 gives two.
    const int first = std::ranges::min(eleven, {}, &PlayerDetails::CaptainPriority).CaptainPriority;
    if (std::ranges::count(eleven, first, &PlayerDetails::CaptainPriority) != 1)
        fail("doesn't know its captain. Give one of them the lowest Captain.");
    const auto isGuest = [](const auto& player) { return player.Nationality != Defines::Nationality::India; };
    // Four guests still pass; the fifth is the fault. National teams skip this rule.
    if (isClub && std::ranges::count_if(eleven, isGuest) > MostGuests)
        fail(fmt::format("has more than {} guests from other countries. Clubs may not.", MostGuests));
}

}

// Sorts its own copy, taken by value. Players with equal positions keep their order in the squad,
// so the same input gives the same eleven.
std::vector<PlayerDetails> SquadRules::GetEleven(std::vector<PlayerDetails> squad, int PlayerDetails::* position)
{
    std::ranges::stable_sort(squad, {}, position);
    // A squad of 15 is cut to 11, while one of 9 stays at 9: a plain resize to 11 would add two
    // blank players.
    squad.resize(std::min<std::size_t>(squad.size(), ElevenPlayers));
    return squad;
}

std::vector<SquadRules::Fault> SquadRules::FindFaults(const std::vector<PlayerDetails>& squad, Format format, bool isClub)
{
    Faults faults;
    if (std::ssize(squad) < FewestPlayers || std::ssize(squad) > MostPlayers)
        faults.push_back({ "", fmt::format("{} players. A squad has {} to {}.", squad.size(), FewestPlayers, MostPlayers) });
    // CheckEleven can't work without players. With any other wrong size the checks go on, so the
    // remaining faults are found as well.
    if (squad.empty())
        return faults;

    std::set<int>         ids, numbers;
    std::set<std::string> names;
    for (const PlayerDetails& player : squad)
    {
        CheckPlayer(faults, player);
        // insert tells whether the value was new, so the later of two players gets the fault, and
        // just one even if he shares more than one value.
        if (!ids.insert(player.ID).second || !numbers.insert(player.JerseyNo).second || !names.insert(player.Name).second)
            faults.push_back({ player.Name, player.Name + ": somebody else here has his UID, JerseyNo or Name." });
    }
    // A Test squad has one order to check. Any other squad has to field a valid eleven by both the
    // ODI and the T20 order, and can get the same kind of fault for each.
    if (format == Format::Test)
        CheckEleven(faults, squad, TestOrder, isClub);
    else
        for (const Order& order : { OneDayOrder, Twenty20Order })
            CheckEleven(faults, squad, order, isClub);
    return faults;
}
