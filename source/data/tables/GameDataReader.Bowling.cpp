/*
 * Answers questions about bowling from the loaded tables: which deliveries a bowler has, how they
 * are configured, and which length goes with a field setting. Lengths come from one of two tables,
 * for spinners or for all other bowlers, and each length lists the field types that suit it in
 * each fielding mode. One query goes from a field to its length, the other draws a field that
 * belongs to a different length. The tables must be loaded first, and returned references and
 * pointers lead into them or into a member list.
 */
#include "data/tables/GameDataReader.h"

#include "core/defines/PresetFieldingMode.h"
#include "core/logging/LoggerUtil.h"
#include "core/util/MathUtilities.h"
#include "data/tables/BowlingTables.h"
#include "engine/reflection/TypeBuilder.h"

#include <fmt/format.h>

namespace
{
using Length = BowlerGridBasedOnField;

// The number of the length that counts as a bouncer, and also the answer of getLenghtOfField when
// no length has the field.
constexpr int Bouncer = 7;

bool GetIsSpinner(Defines::BowlerType type)
{
    return type == Defines::BowlerType::kOffSpin || type == Defines::BowlerType::kLegSpin;
}

const std::vector<int>& GetFieldTypes(const Length& length, PresetFieldingMode mode)
{
    // The function returns a reference, so a mode without a list needs an empty one that outlives
    // the call.
    static const std::vector<int> s_None;
    switch (mode)
    {
    case PresetFieldingMode::kFieldingAttacking: return length.AttackingFieldTypes;
    case PresetFieldingMode::kFieldingDefend: return length.DefendFieldTypes;
    case PresetFieldingMode::kFieldingNormal: return length.NormalFieldTypes;
    }
    return s_None;
}

// The share of the match that has been played picks the weight, and both limits belong to the
// earlier phase: 0.15 still gives p1Weightage, 0.8 still p2Weightage, 0.81 p3Weightage.
int GetWeight(const Length& length, float matchPercent)
{
    return matchPercent <= 0.15f ? length.p1Weightage : matchPercent <= 0.8f ? length.p2Weightage : length.p3Weightage;
}

void LogField(PresetFieldingMode mode, int type)
{
    if (LoggerUtil::logEnabled)  // play allocates no memory for messages that nobody reads
        LoggerUtil::Log(fmt::format("Field: {} {}", ToText(mode), type));
}

bool GetHasType(const Length& length, PresetFieldingMode mode, int type)
{
    return std::ranges::find(GetFieldTypes(length, mode), type) != GetFieldTypes(length, mode).end();
}
}

const BowlerDeliveryConfigurationKV&
GameDataReader::GetBowlerDeliveryConfiguration(Defines::BowlerType bowlerType, Defines::BowlingDeliveryType deliveryType) const
{
    assert(!m_BowlerDeliveryConfiguration_KV.empty());
    // An unknown pair of bowler and delivery gets the first row, so callers needn't handle a
    // missing one. This requires at least one row.
    const auto row = std::ranges::find_if(m_BowlerDeliveryConfiguration_KV, [&](const BowlerDeliveryConfigurationKV& each) {
        return each.bowlerType == bowlerType && each.deliveryType == deliveryType;
    });
    return row == m_BowlerDeliveryConfiguration_KV.end() ? m_BowlerDeliveryConfiguration_KV.front() : *row;
}

const BowlerDeliveryConfiguration& GameDataReader::GetBowlerDeliveryConfiguration(int index) const
{
    return m_BowlerDeliveryConfiguration.at(static_cast<std::size_t>(index));
}

// Refills one member list at each call, so a reference from an earlier call then shows the new
// bowler's deliveries. Copy the list to keep it. The order is that of the table.
const std::vector<Defines::BowlingDeliveryType>&
GameDataReader::GetAllBowlerDeliveryTypesFromConfig(Defines::BowlerType bowlerType)
{
    m_Deliveries.clear();
    for (const BowlerDeliveryConfigurationKV& row : m_BowlerDeliveryConfiguration_KV)
        if (row.bowlerType == bowlerType)
            m_Deliveries.push_back(row.deliveryType);
    return m_Deliveries;
}

const BowlerAnimTransformData& GameDataReader::GetBowlerAnimTransformData(Defines::BowlingAnimType action) const
{
    return m_BowlerAnimTransformData.at(static_cast<std::size_t>(action));
}

// Takes the first length whose list for this mode has the type. The pointer leads into the table
// and is null if there is none.
const Length* GameDataReader::FindLength(PresetFieldingMode mode, int type, Defines::BowlerType bowlerType) const
{
    const auto& lengths = GetIsSpinner(bowlerType) ? m_BowlerGridsAndFields_Spin : m_BowlerGridsAndFields_Fast;
    const auto  length  = std::ranges::find_if(lengths, [&](const Length& each) { return GetHasType(each, mode, type); });
    LogField(mode, type);
    return length == lengths.end() ? nullptr : &*length;
}

int GameDataReader::getLenghtOfField(PresetFieldingMode mode, int type, Defines::BowlerType bowlerType) const
{
    const Length* length = FindLength(mode, type, bowlerType);
    return length ? length->length : Bouncer;
}

int GameDataReader::getFieldInOtherLength(PresetFieldingMode mode, int type, int bounceCount, float matchPercent,
                                          Defines::BowlerType bowlerType, float randomiser) const
{
    // Only one bouncer per over, and none from spinners.
    const bool  hasBouncer = bounceCount == 0 && !GetIsSpinner(bowlerType);
    const auto& lengths    = GetIsSpinner(bowlerType) ? m_BowlerGridsAndFields_Spin : m_BowlerGridsAndFields_Fast;
    // Both the sum and the walk below must use this same test. If they differed, the drawn number
    // wouldn't fit the weights that are subtracted from it.
    const auto  isOther    = [&](const Length& length) {
        return (hasBouncer || length.length != Bouncer) && !GetHasType(length, mode, type) &&
               !GetFieldTypes(length, mode).empty();
    };

    int sum = 0;
    for (const Length& length : lengths)
        sum += isOther(length) ? GetWeight(length, matchPercent) : 0;

    // A weighted draw: the number lies in the sum of the weights, and the walk subtracts one
    // weight after another until it falls below zero. With weights 20, 30 and 50, a draw of 35
    // becomes 15 and then -15, so the second length is taken.
    int chosen = MathUtilities::getRandomFromRange(randomiser, 0, sum);
    LogField(mode, type);
    if (LoggerUtil::logEnabled)
        LoggerUtil::Log(fmt::format("[getFieldInOtherLength]  randWeight: {} Bowler Randomizer: {} lengths : {}", chosen,
                                    randomiser, std::ranges::count_if(lengths, isOther)));
    for (const Length& length : lengths)
    {
        if (!isOther(length))
            continue;
        chosen -= GetWeight(length, matchPercent);
        // The same randomiser also picks the field within the length, so the two choices aren't
        // independent.
        if (chosen < 0)
            return MathUtilities::getRandomFromList(randomiser, GetFieldTypes(length, mode));
    }
    // Reached when no other length qualifies; 0 then stands for no field.
    return 0;
}
