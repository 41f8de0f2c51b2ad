/*
 * Picks shots for the computer's batsmen from tables and from the gaps in the field. A match
 * situation and a type of batsman select a shot family by weight; a grid cell, the open angles or
 * the open directions then give shot numbers. UpdateOpenAngleListForPlayingShots has to run before
 * GetPossibleShots and GetDirectionListToPlayShot, which read the field from m_FieldGaps. Their
 * results, like those of GetShotListBaseOnDirection, live in members that the next call of the
 * same function overwrites.
 */
#include "data/tables/GameDataReader.h"

#include "core/context/GameContext.h"
#include "core/defines/Constants.h"
#include "core/defines/MatchSettings.h"
#include "core/defines/MatchTerms.h"
#include "data/tables/BattingTables.h"
#include "data/tables/ShotPickTables.h"
#include "engine/Random.h"

using Defines::JoystickDirection;
using Defines::ShotType;

namespace
{
// GetAIPossibleShotList returns a reference, so its empty result has to outlive the call.
const std::vector<int> NoShotsToChoose;

// m_OpenDirections has room for exactly these twelve. Another direction here needs a larger array
// there, because GetDirectionListToPlayShot fills it by index.
constexpr std::array AllDirections{ JoystickDirection::Extra,      JoystickDirection::Centre,   JoystickDirection::Up,
                                    JoystickDirection::RightUp1,   JoystickDirection::RightUp2, JoystickDirection::RightDown1,
                                    JoystickDirection::RightDown2, JoystickDirection::Down,     JoystickDirection::LeftDown1,
                                    JoystickDirection::LeftDown2,  JoystickDirection::LeftUp1,  JoystickDirection::LeftUp2 };

// In a Test, those of a day.
int GetOvers(const MatchSettings* settings, bool isTest)
{
    constexpr int LongestInnings = 50;

    // Without settings, a limited-overs match counts as 0 overs, so FindCase takes the first row
    // that isn't for Tests.
    const int overs = settings ? settings->overs : 0;
    if (!isTest)
        return std::min(overs, LongestInnings);
    // A Test without a number of overs counts as a full day. A plain 0 would match the first Test
    // row, whatever its length.
    return overs > 0 ? std::min(overs, Defines::testNumOfOversInADay) : Defines::testNumOfOversInADay;
}

// Takes the first match row of the right kind that has at least the overs of this match, then the
// case within it. With rows for 5, 20 and 50 overs, a match of 10 overs uses the row for 20. The
// rows of a kind must therefore be in ascending order, or a longer match's row would win. Returns
// null if either search fails; otherwise the pointer leads into the table.
const StructAICaseData* FindCase(const AIShotPickDataHolder& table, int caseIndex)
{
    // Only a Test without other flags, such as an online one, counts as a Test here.
    const MatchTerms& terms  = GameContext::Get().GetMatchTerms();
    const bool        isTest = terms.GetIsTest();
    const int         overs  = GetOvers(terms.GetSettings(), isTest);
    const auto        match  = std::ranges::find_if(table.aIShotPickDataList, [=](const AIShotPickData& row) {
        return isTest == (row.matchType == Defines::MatchType::TEST_MATCH) && overs <= row.overs;
    });
    if (match == table.aIShotPickDataList.end())
        return nullptr;
    const auto found = std::ranges::find(match->aICaseDataList, static_cast<Defines::AIShotPickCase>(caseIndex),
                                         &StructAICaseData::aIShotPickCase);
    return found == match->aICaseDataList.end() ? nullptr : &*found;
}
}

// Draws one family with a chance in proportion to its weight. The weights needn't add up to 100,
// because the draw runs up to their sum. None means that the tables have no row for this case and
// batsman, or no family with a weight above 0.
ShotType GameDataReader::GetAIPossibleShotType(int caseIndex, Defines::BatsmanType batsmanType, Random& random) const
{
    const StructAICaseData* situation = FindCase(*aIShotPickDataHolder, caseIndex);
    if (!situation)
        return ShotType::None;
    const auto batsman =
        std::ranges::find(situation->batsmanTypeShotDataList, batsmanType, &StructBatsmanTypeShotData::batsmanType);
    if (batsman == situation->batsmanTypeShotDataList.end())
        return ShotType::None;

    // The rarest family first, so that a draw that equals its weight still selects it.
    std::array<const StructShotProbabilityData*, 3> families{};
    std::size_t                                     count = 0;
    float                                           sum   = 0;
    for (const StructShotProbabilityData& family : batsman->shotTypeProbabilityDataList)
    {
        // Families without weight must not be drawn, not even by a draw of exactly 0. The array
        // holds three, so further families are left out of both the order and the sum.
        if (family.probability <= 0 || count == families.size())
            continue;
        // Inserts the family in ascending order of weight: 50, 20, 30 becomes 20, 30, 50. Equal
        // weights keep the order of the table, since only larger ones move up.
        std::size_t place = count++;
        for (; place > 0 && families[place - 1]->probability > family.probability; --place)
            families[place] = families[place - 1];
        families[place] = &family;
        sum += family.probability;
    }
    if (count == 0)
        return ShotType::None;

    // A single family needs no draw, so it uses up no random number.
    float left = count > 1 ? random.Float(0, sum) : 0;
    // With weights 20, 30 and 50, a draw of 45 exceeds 20, leaves 25, and 25 is within 30: the
    // second family is chosen.
    for (std::size_t i = 0; i + 1 < count; ++i)
    {
        if (left <= families[i]->probability)
            return families[i]->shotType;
        left -= families[i]->probability;
    }
    // The last family takes whatever remains without a comparison, so that rounding in the sum
    // can't leave the draw without a result.
    return families[count - 1]->shotType;
}

float GameDataReader::GetLeaveShotProbability(int caseIndex) const
{
    const StructAICaseData* situation = FindCase(*aIShotPickDataHolder, caseIndex);
    return situation ? situation->leaveShotProbability : 0;
}

int GameDataReader::GetMoveOffSideProbabilty() const
{
    return aIShotPickDataHolder->moveOffSideProbability;
}

int GameDataReader::GetMoveLegSideProbabilty() const
{
    return aIShotPickDataHolder->moveLegSideProbability;
}

const std::vector<int>& GameDataReader::GetAIPossibleShotList(int cell, ShotType shotType) const
{
    const std::vector<BatsmanAIGridLayout>* cells = GetCells(shotType);
    // Cell 0 and negative cells become huge numbers in this cast, so the one comparison with the
    // size rejects them as well as cells past the end.
    const auto                              index = static_cast<std::size_t>(cell - 1);
    // The shot type has already chosen the table, so the numbers come from shotsDefensive for each
    // type.
    return cells && index < cells->size() ? (*cells)[index].shotsDefensive : NoShotsToChoose;
}

void GameDataReader::UpdateOpenAngleListForPlayingShots(Vector3 striker, Defines::BatsmanHand hand,
                                                        std::span<const PlacedFielder> fielders)
{
    m_FieldGaps.Update(striker, hand, fielders);
}

// A shot counts only if its whole range of angles lies within one gap: one from 30 to 50 fits a
// gap from 20 to 60, but not one from 35 to 60. A shot that fits two gaps is listed twice.
const std::vector<int>& GameDataReader::GetPossibleShots(ShotType shotType)
{
    m_AimedShots.clear();
    for (const AngleData& gap : m_FieldGaps.GetOpenAngles(shotType))
        for (const BatsmanShotData* shot : GetShotsOf(shotType))
            if (shot->projectionAngleMinY >= gap.minAngle && shot->projectionAngleMaxY <= gap.maxAngle)
                m_AimedShots.push_back(shot->shotID);
    return m_AimedShots;
}

std::span<const JoystickDirection> GameDataReader::GetDirectionListToPlayShot(bool isLoftShot, Random& random)
{
    // A direction is closed as soon as one row that lists it has a fielder in one of its places. A
    // direction that no row lists is open.
    const auto isClosed = [&](JoystickDirection direction) {
        return std::ranges::any_of(aIShotPickDataHolder->angleDataBaseOnFieldsList, [&](const StructAngleDataBaseOnField& row) {
            return std::ranges::find(row.shotDirectionList, direction) != row.shotDirectionList.end() &&
                   std::ranges::any_of(row.fielderPlacementList,
                                       [&](FielderType place) { return m_FieldGaps.GetIsFielderInPlace(place); });
        });
    };
    std::size_t count = 0;
    // For a loft, fielders don't matter and all directions stay open.
    for (const JoystickDirection direction : AllDirections)
        if (isLoftShot || !isClosed(direction))
            m_OpenDirections[count++] = direction;

    const std::span<JoystickDirection> open = std::span(m_OpenDirections).first(count);
    constexpr std::size_t              Most = 3;
    // Three or fewer are returned in the order of AllDirections, without using the random
    // generator. The result is empty if each direction is closed.
    if (count <= Most)
        return open;
    // Shuffling before the cut gives a random three of the open directions. It reorders the member
    // itself, which the returned span views.
    random.Shuffle(open);
    return open.first(Most);
}

const std::vector<int>& GameDataReader::GetShotListBaseOnDirection(std::span<const JoystickDirection> directions,
                                                                   ShotType                           shotType)
{
    m_DirectedShots.clear();
    for (const JoystickDirection direction : directions)
    {
        const BatsmanShotIndices* row = GetJoyStick(direction);
        // These types have no shots in the rows, and an unknown direction has no row, so they add
        // nothing.
        if (!row || shotType == ShotType::None || shotType == ShotType::MoveLeftRight)
            continue;
        // All remaining types, Defence included, use the push shots. A shot that belongs to two of
        // the directions appears twice in the result.
        const std::vector<int>& shots = shotType == ShotType::Stroke ? row->strokeShots
                                        : shotType == ShotType::Loft ? row->loftShots
                                                                     : row->pushShots;
        m_DirectedShots.insert(m_DirectedShots.end(), shots.begin(), shots.end());
    }
    return m_DirectedShots;
}
