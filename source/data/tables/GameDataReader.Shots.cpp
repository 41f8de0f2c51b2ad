/*
 * Looks up rows for shots and controls, and narrows lists of shot numbers to one family and foot.
 * A grid cell or the caller's list gives the wanted numbers, GetShotsOf the rows of the family,
 * and Filter keeps what is in both and fits the foot. Both filtering functions write to
 * m_FilteredShots, so a call of either replaces the list that the other returned. Searches without
 * a result give null, an empty list, a default row or 0.
 */
#include "data/tables/GameDataReader.h"

#include "core/defines/BatsmanAnimation.h"
#include "core/logging/LoggerUtil.h"
#include "data/tables/BattingTables.h"

#include <fmt/ranges.h>

using Defines::ProShotType;
using Defines::ShotType;

namespace
{
const std::vector<int> NoShots;

// The first row whose member `key` equals `value`, or null. The return type follows data(), so
// that constant rows give a pointer to a constant row. The pointer is valid only as long as the
// container keeps its elements in place.
template <class Rows, class Key, class Value>
auto Find(const Rows& rows, Key key, Value value) -> decltype(rows.data())
{
    const auto row = std::ranges::find(rows, value, key);
    return row == rows.end() ? nullptr : &*row;
}

// Those of `shots` that are played on this foot and whose numbers are in `wanted`.
void Filter(const std::vector<const BatsmanShotData*>& shots, std::span<const int> wanted, ProShotType foot,
            std::vector<int>& found)
{
    // `wanted` must not view `found`, which is emptied here before `wanted` is read.
    found.clear();
    // Going through the family's rows gives the result their order and ignores repeated numbers:
    // if 9, 4, 9 are wanted and the rows have 4 before 9, the result is 4, 9.
    for (const BatsmanShotData* shot : shots)
        if (shot->footType == foot && std::ranges::find(wanted, shot->shotID) != wanted.end())
            found.push_back(shot->shotID);
}

void LogShots(std::string_view title, const std::vector<int>& shots)
{
    if (LoggerUtil::logEnabled)  // play allocates no memory for messages that nobody reads
        LoggerUtil::Log(fmt::format("[ResolveBatsmanUserShot] {}  : {}", title, fmt::join(shots, ",")));
}
}

const BatsmanShotData& GameDataReader::GetBatsmanShotData(BatsmanAnimation animation) const
{
    // Static, because the function returns a reference that must stay valid after the call.
    static const BatsmanShotData s_NoShot;
    const BatsmanShotData*       shot = GetBatsmanShotData(static_cast<int>(animation));
    return shot ? *shot : s_NoShot;
}

const BatsmanShotData* GameDataReader::GetBatsmanShotData(int shotIndex) const
{
    // The number is the row's position in the table. A negative one becomes huge in the cast and
    // fails the same comparison as one past the end.
    const auto index = static_cast<std::size_t>(shotIndex);
    return index < m_BatsmanShotDatas.size() ? &m_BatsmanShotDatas[index] : nullptr;
}

const BatsmanShotIndices* GameDataReader::GetJoyStick(Defines::JoystickDirection direction) const
{
    return Find(m_BatsmanShotIndices, &BatsmanShotIndices::joystickDirection, direction);
}

const NoobControls* GameDataReader::getNoobShotDataForDirection(int direction) const
{
    return Find(noobShotdata, &NoobControls::Direction, direction);
}

const NoobControls* GameDataReader::getJoyStickShotDataForDirection(int direction) const
{
    return Find(joyStickShotData, &NoobControls::Direction, direction);
}

const std::vector<BatsmanAIGridLayout>* GameDataReader::GetCells(ShotType shotType) const
{
    switch (shotType)
    {
    // Each type has a grid of its own. Defence reads the leaves and MoveLeftRight the steps, so
    // callers that want real shots must exclude both first.
    case ShotType::Push: return &m_BatsmanAIShot_Push;
    case ShotType::Stroke: return &m_BatsmanAIShot_Stroke;
    case ShotType::Loft: return &m_BatsmanAIShot_Loft;
    case ShotType::Defence: return &m_BatsmanAIShot_Leave;
    case ShotType::MoveLeftRight: return &m_BatsmanAI_Move;
    case ShotType::None: break;
    }
    return nullptr;
}

const std::vector<const BatsmanShotData*>& GameDataReader::GetShotsOf(ShotType shotType) const
{
    // Types other than Stroke and Loft get the push shots, even None. Callers that need an empty
    // result for them must check the type themselves.
    return shotType == ShotType::Stroke ? m_Batsman_StrokeShotDatas
           : shotType == ShotType::Loft ? m_Batsman_LoftShotDatas
                                        : m_Batsman_PushShotDatas;
}

const std::vector<int>& GameDataReader::GetShotIndices_BaseOnShotType(int cellIndex, ShotType shotType) const
{
    // Without this check, Defence would return leaves and MoveLeftRight steps, which aren't
    // numbers of shots in these families.
    const bool isFamily = shotType == ShotType::Push || shotType == ShotType::Stroke || shotType == ShotType::Loft;
    // Cells count from 0 here but from 1 in GetAIPossibleShotList: index 0 becomes cell 1, and
    // index -1 becomes cell 0, which gives an empty list.
    return isFamily ? GetAIPossibleShotList(cellIndex + 1, shotType) : NoShots;
}

const std::vector<int>& GameDataReader::GetShotIndices_BaseOnShotAndFootType(int cellIndex, ShotType shotType,
                                                                             ProShotType footType)
{
    Filter(GetShotsOf(shotType), GetShotIndices_BaseOnShotType(cellIndex, shotType), footType, m_FilteredShots);
    LogShots("shot list", m_FilteredShots);
    return m_FilteredShots;
}

const std::vector<int>& GameDataReader::GetFilterShotBaseOnFootType(std::span<const int> shotList, ShotType shotType,
                                                                    ProShotType footType)
{
    Filter(GetShotsOf(shotType), shotList, footType, m_FilteredShots);
    LogShots("GetFilterShotBaseOnFootType", m_FilteredShots);
    return m_FilteredShots;
}

float GameDataReader::GetEdgeProbability(int battingTechnique, ShotType shotType) const
{
    const auto isIn = [&](const EdgesProbabilityPercenatge& row) {
        // The lower limit is excluded and the upper one included, so that rows can share a limit:
        // with 0 to 50 and 50 to 80, a technique of 50 belongs only to the first.
        return row.MinRating < battingTechnique && battingTechnique <= row.MaxRating;
    };
    const auto row = std::ranges::find_if(m_AiEdgesProbability, isIn);
    if (row == m_AiEdgesProbability.end())
        return 0;
    switch (shotType)
    {
    case ShotType::Push: return row->Push;
    case ShotType::Stroke: return row->Stroke;
    case ShotType::Loft: return row->Loft;
    // The other types have no column here, so they are never edged by this table.
    default: return 0;
    }
}
