/*
 * Picks the rows that set how hard the game is, by the name of a difficulty, by a rating, or by a
 * threshold that has been reached. Lookups by name fall back to a first row and so return
 * references, while lookups by rating or shot return null if nothing fits. The two lookups by
 * threshold rely on the order into which LoadDataBasedOnMatchType sorts their tables.
 */
#include "data/tables/GameDataReader.h"

#include "core/defines/MatchLaws.h"
#include "data/tables/DifficultyTables.h"

namespace
{
template <class Row>
const Row* FindNamed(const std::vector<Row>& rows, std::string_view type)
{
    const auto row = std::ranges::find(rows, type, &Row::Type);
    return row == rows.end() ? nullptr : &*row;
}

// The lower limit belongs to the band and the upper one doesn't, so bands may touch: with 0 to 50
// and 50 to 70, a rating of 50 is in the second. A rating outside all bands gives null.
template <class Row>
const Row* FindBand(const std::vector<Row>& rows, int Row::* from, int Row::* end, float rating)
{
    const auto row = std::ranges::find_if(rows, [&](const Row& each) {
        return static_cast<float>(each.*from) <= rating && rating < static_cast<float>(each.*end);
    });
    return row == rows.end() ? nullptr : &*row;
}
}

const DifficultyRow& GameDataReader::GetGameDifficulty(std::string_view type) const
{
    const DifficultyRow* row = FindNamed(m_GameDifficulty, type);
    // A table without an EXPERT row serves that difficulty with HARD; any other unknown name gets
    // the first row. An empty table makes at throw.
    if (!row && type == "EXPERT")
        row = FindNamed(m_GameDifficulty, "HARD");
    return row ? *row : m_GameDifficulty.at(0);
}

const GameDifficulty_New& GameDataReader::GetGameDifficulty(std::string_view type, float runrate) const
{
    // The rows are sorted from the highest run rate down, so the first match is the highest
    // threshold reached: with 12, 8 and 4, a rate of 9 takes the row of 8.
    const auto isBand = [&](const GameDifficulty_New& row) { return row.Type == type && row.RunRate <= runrate; };
    const auto band   = std::ranges::find_if(m_GameDifficultyNew, isBand);
    if (band != m_GameDifficultyNew.end())
        return *band;
    // For a rate below all thresholds of the type, the first row with its name is the one with the
    // highest threshold.
    const GameDifficulty_New* highest = FindNamed(m_GameDifficultyNew, type);
    return highest ? *highest : m_GameDifficultyNew.at(0);
}

const GameDifficulty_New_Test& GameDataReader::GetGameDifficulty_Test(std::string_view type, float confidence) const
{
    // The row with the highest confidence that the batsman has reached.
    const GameDifficulty_New_Test* band = FindNamed(m_GameDifficultyNewTest, type);
    // These rows are sorted upwards, so the last match wins: with 20, 50 and 80, a confidence of
    // 60 ends at 50. Below 20 the row found by name stays, which is the lowest.
    for (const GameDifficulty_New_Test& row : m_GameDifficultyNewTest)
        if (row.Type == type && static_cast<float>(row.Confidence) <= confidence)
            band = &row;
    return band ? *band : m_GameDifficultyNewTest.at(0);
}

const AIRunRate& GameDataReader::getAiRunRate(std::string_view type) const
{
    const AIRunRate* row = FindNamed(m_AiRunRate, type);
    return row ? *row : m_AiRunRate.at(0);
}

const TimingMeter_ML* GameDataReader::GetTimingMeterData_ML(float batsmanAttribute) const
{
    return FindBand(m_TimingMeterML, &TimingMeter_ML::ratingMin, &TimingMeter_ML::ratingMax, batsmanAttribute);
}

const TimingMeter_ML* GameDataReader::GetAiTimingProbability(float batsmanAttribute) const
{
    const auto& rows = IsGreenBarAvailable ? m_AITimingProbabilities_Green : m_AITimingProbabilities;
    return FindBand(rows, &TimingMeter_ML::ratingMin, &TimingMeter_ML::ratingMax, batsmanAttribute);
}

// The call for a defensive shot goes through this method once more with Push, so the recursion
// ends there. Null means that the table has no row for the pair.
const TimingMeterMod_ML* GameDataReader::GetTimingMeterModData_ML(Defines::ShotType    shotType,
                                                                  Defines::BatsmanType batsmanType) const
{
    // All batsmen defend as well as defensive batsmen push.
    if (shotType == Defines::ShotType::Defence)
        return GetTimingMeterModData_ML(Defines::ShotType::Push, Defines::BatsmanType::kDefensive);
    const auto row = std::ranges::find_if(m_TimingMeterMod_ML, [&](const TimingMeterMod_ML& each) {
        return each.BatsmanCategory == batsmanType && each.ShotType == shotType;
    });
    return row == m_TimingMeterMod_ML.end() ? nullptr : &*row;
}

const MLStatsBaseDifficultyData* GameDataReader::GetStatsBaseDifficultyData_ML(float batsmanAttribute) const
{
    return FindBand(m_MLStatsBaseDifficultyData->mLStatsBaseDifficultyDataList, &MLStatsBaseDifficultyData::RatingMin,
                    &MLStatsBaseDifficultyData::RatingMax, batsmanAttribute);
}
