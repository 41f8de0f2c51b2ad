/*
 * Bakes the tables for bowling from JSON: deliveries for each type of bowler, marks and points of
 * release for each action, plans, and the cells of the pitch for each length. The recipes at the
 * end join each file to the function that bakes it, and the REFLECT blocks list the fields of the
 * records. The functions compare what they read with the game's enums, fields and pitch grid, and
 * pass contradictions to baking.Fail. Most checks carry on after a failure, so one build can
 * report several mistakes.
 */
#include "data/tables/BowlingTables.h"
#include "baker/TableFile.h"
#include "baker/clips/BowlingAction.h"
#include "baker/match/ClipContact.h"
#include "core/defines/PresetFieldingMode.h"
#include "engine/reflection/Reflect.h"
#include "match/ball/DeliveryKind.h"
#include "match/bowling/BowlingPlan.h"
#include "match/bowling/PitchGrid.h"

#include <fmt/format.h>

namespace
{
using Defines::BowlingDeliveryType;

struct BowlerPlan
{
    Defines::BowlerType type   = {};
    // In both pairs x is the least and y the most. The shown speeds go only into the display
    // columns.
    Vector2             speeds = Vector2(0), shown = Vector2(0);
    float               moves = 1, bounces = 1;  // compared with other bowlers
};

struct DeliveryPlan
{
    BowlingDeliveryType type   = {};
    float               swings = 0, turns = 0, upTo = 0, bounces = 0, skids = 1, drifts = 0;
    Vector3             spin = Zero;
};

struct DeliveriesFile
{
    std::vector<BowlerPlan>   bowlers;
    std::vector<DeliveryPlan> deliveries;
};

using FromTo = std::array<int, 2>;

struct LengthPlan
{
    int                 length = 0;
    // Stretches along the pitch in metres, from x up to but not including y. A cell is in one if
    // its center is.
    Vector2             fast = Vector2(0), spin = Vector2(0);
    std::array<int, 3>  fastWeights{}, spinWeights{};
    // Each pair holds the first and the last number of a range of fields, both included. Taken
    // over all lengths, each of these lists must name each of its fields exactly once, which
    // CheckTypes verifies.
    std::vector<FromTo> attacking, normal, defend;
};
}

REFLECT(BowlerPlan)
{
    FIELD(type);
    FIELD(speeds);
    FIELD(shown);
    FIELD(moves);
    FIELD(bounces);
}

REFLECT(DeliveryPlan)
{
    FIELD(type);
    FIELD(swings);
    FIELD(turns);
    FIELD(upTo);
    FIELD(bounces);
    FIELD(skids);
    FIELD(drifts);
    FIELD(spin);
}

REFLECT(DeliveriesFile)
{
    FIELD(bowlers);
    FIELD(deliveries);
}

REFLECT(LengthPlan)
{
    FIELD(length);
    FIELD(fast);
    FIELD(spin);
    FIELD(fastWeights);
    FIELD(spinWeights);
    FIELD(attacking);
    FIELD(normal);
    FIELD(defend);
}

namespace
{
// The rows of the other table, which has each delivery once: as bowled by the first type of bowler that knows it.
std::vector<BowlerDeliveryConfiguration> GetRowsByDelivery(Baking&                                           baking,
                                                           const std::vector<BowlerDeliveryConfigurationKV>& rows)
{
    std::vector<BowlerDeliveryConfiguration> byDelivery;
    // Going through the enum rather than the rows gives the table the enum's order, and finds
    // deliveries that nobody bowls.
    for (int type = 0; type < static_cast<int>(BowlingDeliveryType::kCount); ++type)
    {
        const auto delivery = static_cast<BowlingDeliveryType>(type);
        // This finds the first match, and BakeDeliveries adds rows in the order of the file's
        // bowlers. So the order of "bowlers" in the JSON decides whose speeds a shared delivery
        // gets in this table.
        const auto row      = std::ranges::find(rows, delivery, &BowlerDeliveryConfigurationKV::deliveryType);
        if (row == rows.end())
            baking.Fail(fmt::format("Nobody bowls {}. Say in DeliveryKind.cpp which bowlers know it.", ToText(delivery)));
        else
            byDelivery.push_back({ *row, std::string(GetDeliveryKind(delivery).name), delivery, row->minSpeed, row->maxSpeed });
    }
    return byDelivery;
}

void BakeDeliveries(Baking& baking)
{
    const auto file = ReadRecord<DeliveriesFile>(baking);
    // A forgotten bowler would otherwise just be absent from the table, because the loop below
    // sees only the file's own rows.
    for (const EnumValue& type : Type::Of<Defines::BowlerType>().GetEnumValues())
        if (const auto bowler = static_cast<Defines::BowlerType>(type.value);
            bowler != Defines::BowlerType::kNone && !std::ranges::count(file.bowlers, bowler, &BowlerPlan::type))
            baking.Fail(fmt::format("\"bowlers\" has no row for {}. Add one.", type.name));

    std::vector<BowlerDeliveryConfigurationKV> rows;
    // There is one row for each pair of a bowler and a delivery he knows: two bowlers with three
    // and four deliveries make seven rows.
    for (const BowlerPlan& bowler : file.bowlers)
        for (const BowlingDeliveryType type : GetDeliveries(bowler.type))
        {
            const auto delivery = std::ranges::find(file.deliveries, type, &DeliveryPlan::type);
            if (delivery == file.deliveries.end())
            {
                baking.Fail(fmt::format("{} bowls {}, but \"deliveries\" has no row for it. Add one.", ToText(bowler.type),
                                        ToText(type)));
                continue;
            }
            BowlerDeliveryConfigurationKV& row = rows.emplace_back();
            row.bowlerType                     = bowler.type;
            row.deliveryType                   = type;
            row.minSpeed                       = bowler.speeds.x;
            row.maxSpeed                       = bowler.speeds.y;
            row.minDisplaySpeed                = bowler.shown.x;
            row.maxDisplaySpeed                = bowler.shown.y;
            row.maxSwingOrSpin                 = delivery->upTo;
            row.torqueInitial                  = delivery->spin;
            row.acceleration                   = { delivery->swings / bowler.moves, -9.81f, 0 };
            row.bounceFactor                   = delivery->bounces * bowler.bounces;
            row.speedIncreaseFactorPostBounce  = delivery->skids;
            row.airDragFactor                  = 125;  // steps of physics per second, because the drag is a force for one step
            row.airDragPostBounce              = { 0, delivery->drifts, 0 };
            row.torquePostBounce               = { 200, 0, 0 };  // the pitch makes every ball roll forwards
            row.horizontalDragPostBounce       = delivery->turns * bowler.moves;
        }
    WriteTable(baking, "Data/GamePlay/BowlerDeliveryConfiguration_KV", rows);
    WriteTable(baking, "Data/GamePlay/BowlerDeliveryConfiguration_ML", GetRowsByDelivery(baking, rows));
}

void BakeActions(Baking& baking)
{
    const auto                           file = ReadRecord<BowlingActions>(baking);
    std::vector<BowlerAnimTransformData> rows;
    for (const EnumValue& action : Type::Of<Defines::BowlingAnimType>().GetEnumValues())
    {
        // Two lookups in a row: from the action to the name of its style, then to that style's
        // line. If either finds nothing, line is the end of styles, so one test covers both. The
        // return then leaves the table unwritten.
        const auto manner = file.actions.find(action.name);
        const auto line   = manner == file.actions.end() ? file.styles.end() : file.styles.find(manner->second.style);
        if (line == file.styles.end())
            return baking.Fail("The action " + action.name + " has no style. Give it one of those above.");

        const auto [over, round, from] = line->second;
        // A clip that isn't made yet gives a place of zero, so the table can be baked before the
        // clip exists. Its releases then have height 0.
        const Vector3 runs             = ReadContact(baking, GetBowlingClip(action.name)).value_or(ClipContact()).place;
        // The parameter is a sideways place and hides the style's line above. Only the height of
        // the release comes from the clip; the other two coordinates come from the style.
        const auto    getRelease       = [&](float line) { return Vector3(line, runs.y, from); };
        // The LO and LR points mirror RO and RR in x, so a style needs numbers for only two of the
        // four.
        rows.push_back({ .animIndex         = static_cast<Defines::BowlingAnimType>(action.value),
                         .InitialPositionRO = line->second.GetMark(over, runs),
                         .InitialPositionRR = line->second.GetMark(round, runs),
                         .ReleasePointRO    = getRelease(over),
                         .ReleasePointRR    = getRelease(round),
                         .ReleasePointLO    = getRelease(-over),
                         .ReleasePointLR    = getRelease(-round) });
    }
    WriteTable(baking, "Data/GamePlay/BowlerAnimTransformData", rows);
}

// Checks that the plan of each type of bowler has all its deliveries: the computer never bowls the others.
void BakePlans(Baking& baking)
{
    for (const BowlingPlan& plan : PackRows<std::vector<BowlingPlan>>(baking))
    {
        const std::vector<BowlingDeliveryType> known = GetDeliveries(plan.type);
        // Plan and knowledge are compared in both directions. Here each known delivery must be
        // named exactly once, so a double is caught as well as a gap; the second loop catches
        // balls that the bowler doesn't know.
        for (const BowlingDeliveryType type : known)
            if (std::ranges::count(plan.balls, type, &BowlingPlan::Ball::type) != 1)
                baking.Fail(fmt::format("{} bowls {}. Name it once in the \"balls\" of that plan, if need be with weight 0.",
                                        ToText(plan.type), ToText(type)));
        for (const BowlingPlan::Ball& ball : plan.balls)
            if (!std::ranges::count(known, ball.type))
                baking.Fail(fmt::format("{} doesn't bowl {}. Take it out of the \"balls\" of that plan.", ToText(plan.type),
                                        ToText(ball.type)));
    }
}

std::vector<int> GetTypes(const std::vector<FromTo>& ranges)
{
    // The ranges {0, 2} and {5, 5} become 0, 1, 2, 5. A range whose first number is the larger
    // adds nothing. Overlaps stay in as doubles, which is how CheckTypes can find them.
    std::vector<int> types;
    for (const auto& [from, to] : ranges)
        for (int type = from; type <= to; ++type)
            types.push_back(type);
    return types;
}

std::vector<int> FindCells(Vector2 stretch)
{
    std::vector<int> cells;
    // Cells are numbered from 1. Because the end of a stretch is left out, a center on the border
    // between two stretches belongs only to the one that starts there.
    for (int cell = 1; cell <= PitchGrid.GetCount(); ++cell)
        if (const float along = PitchGrid.GetCenter(cell).y; along >= stretch.x && along < stretch.y)
            cells.push_back(cell);
    return cells;
}

// The computer needs a length for every possible field.
void CheckTypes(Baking& baking, const std::vector<LengthPlan>& lengths, std::vector<FromTo> LengthPlan::* mood,
                std::string_view name, PresetFieldingMode mode)
{
    const int        count = GetFieldCount(mode);
    std::vector<int> lengthsOfType(static_cast<std::size_t>(count));
    for (const LengthPlan& length : lengths)
        for (const int type : GetTypes(length.*mood))
        {
            // This has to come before the count below, where a number out of range would write
            // outside the vector. It ends the check of this list, so gaps and doubles are reported
            // only once the numbers are valid.
            if (type < 0 || type >= count)
                return baking.Fail(fmt::format("There is no {} field {}: they go up to {}.", name, type, count - 1));
            ++lengthsOfType[static_cast<std::size_t>(type)];
        }
    for (int type = 0; type < count; ++type)
        if (const int found = lengthsOfType[static_cast<std::size_t>(type)]; found != 1)
            baking.Fail(fmt::format("The {} field {} belongs to {} lengths. Name it at exactly one.", name, type, found));
}

void BakeLengths(Baking& baking)
{
    const auto lengths = ReadRecord<std::vector<LengthPlan>>(baking);
    CheckTypes(baking, lengths, &LengthPlan::attacking, "attacking", PresetFieldingMode::kFieldingAttacking);
    CheckTypes(baking, lengths, &LengthPlan::normal, "normal", PresetFieldingMode::kFieldingNormal);
    CheckTypes(baking, lengths, &LengthPlan::defend, "defend", PresetFieldingMode::kFieldingDefend);

    // Both tables have the same fields and differ only in cells and weights, so the members to use
    // are passed as pointers.
    const auto write = [&](std::string_view path, Vector2 LengthPlan::* stretch, std::array<int, 3> LengthPlan::* weights) {
        std::vector<BowlerGridBasedOnField> rows;
        for (const LengthPlan& length : lengths)
        {
            const auto [early, middle, late] = length.*weights;
            rows.push_back({ length.length, FindCells(length.*stretch), GetTypes(length.attacking), GetTypes(length.normal),
                             GetTypes(length.defend), early, middle, late });
            // A stretch shorter than a cell can lie between two centers and so hold none.
            if (rows.back().Grids.empty())
                baking.Fail(fmt::format("Length {} holds no cell of the pitch. Make it longer than {} m.", length.length,
                                        PitchGrid.cell.y));
        }
        WriteTable(baking, path, rows);
    };
    write("Data/GamePlay/BowlingGridBasedOnField_Fast", &LengthPlan::fast, &LengthPlan::fastWeights);
    write("Data/GamePlay/BowlingGridBasedOnField_Spin", &LengthPlan::spin, &LengthPlan::spinWeights);
}

const Recipe s_Deliveries({ .files = "Data/GamePlay/Deliveries.json", .bake = &BakeDeliveries });
// BakeActions reads facts that are made from the clips, so those must be there before it runs.
const Recipe s_Actions({ .files = "Data/GamePlay/BowlingActions.json", .stage = 1, .bake = &BakeActions });
const Recipe s_Choice({ .files = "Data/GamePlay/BowlingAIInfo.json", .bake = &PackRows<std::vector<BowlingAIInfo>> });
const Recipe s_Plans({ .files = "Data/GamePlay/BowlingPlans.json", .bake = &BakePlans });
const Recipe s_Lengths({ .files = "Data/GamePlay/Lengths.json", .bake = &BakeLengths });
}
