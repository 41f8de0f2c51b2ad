/*
 * Looks up stadiums, tournaments, challenges, commentary, cut scenes, lettering and faces. Main
 * tables stay in members, and lookups return pointers into them, null if there is no such row,
 * which hold only until the table is loaded again. The files of a single challenge are instead
 * read from disk at each request and returned by value. Lettering loads itself at first use; the
 * other tables must be loaded before they are asked for.
 */
#include "data/tables/GameDataReader.h"
#include "core/defines/MatchKind.h"
#include "data/tables/ChallengeData.h"
#include "data/tables/EncryptedTable.h"
#include "data/tables/PlaceTables.h"
#include "data/tables/ShowTables.h"
#include "data/tables/TournamentData.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/resources/Resources.h"
#include "engine/ui/Sprite.h"

#include <fmt/format.h>

namespace
{
// Ends with a slash because the file name is appended directly.
constexpr const char* ChallengeFolder = "Data/ChallengeMatchesData/";

// By days since the first start: up to 1, up to 3, and later.
constexpr std::array CategoryOrders{
    std::array{ StadiumCategory::FREE, StadiumCategory::ADS, StadiumCategory::IAP },
    std::array{ StadiumCategory::ADS, StadiumCategory::IAP, StadiumCategory::FREE },
    std::array{ StadiumCategory::IAP, StadiumCategory::ADS, StadiumCategory::FREE },
};

// Accepts any index, including a negative one, and gives null outside the table, so callers can
// pass on numbers from data unchecked.
template <class Row>
const Row* GetRow(const std::vector<Row>& rows, int index)
{
    return index >= 0 && index < std::ssize(rows) ? &rows[index] : nullptr;
}

template <class Row>
std::vector<Row> ReadChallengeFile(std::string_view fileName)
{
    std::vector<Row>            rows;
    // The log names a missing file, and the challenge can't start.
    [[maybe_unused]] const bool isRead = LoadTable(ChallengeFolder + std::string(fileName), rows);
    return rows;
}

// A letter without a mapping gives a lasting empty list, so that a reference can be returned in
// every case.
const std::vector<Vector2>& FindLetter(const std::vector<UVMapping>& letters, std::string_view letter)
{
    static const std::vector<Vector2> s_None;
    const auto                        found = std::ranges::find(letters, letter, &UVMapping::letter);
    return found != letters.end() ? found->_uv : s_None;
}
}

// Builds the list category by category in the order for the day and shuffles only within each
// category. Day type 1 gives all ADS stadiums, then IAP, then FREE; values outside 0 to 2 take the
// nearest order. The list points into stadiumDatas, so it has to be built again when that changes.
void GameDataReader::SortStadiumsBasedonDayProbability(int dayType)
{
    m_SortedStadiumDataBasedOnDay.clear();
    for (const StadiumCategory category : CategoryOrders[std::clamp(dayType, 0, 2)])
    {
        const std::size_t first = m_SortedStadiumDataBasedOnDay.size();
        for (const StadiumData& stadium : stadiumDatas)
            if (stadium.category == category)
                m_SortedStadiumDataBasedOnDay.push_back(&stadium);
        // Starts at the first stadium of this category. Shuffling the whole list would mix it with
        // the categories before it and lose their order.
        Random::Other().Shuffle(std::span(m_SortedStadiumDataBasedOnDay).subspan(first));
    }
}

const TournamentData* GameDataReader::GetTournamentData(TournamentType type) const
{
    const auto found = std::ranges::find(m_TournamentData, type, [](const TournamentData& row) { return row.config.ID; });
    return found != m_TournamentData.end() ? &*found : nullptr;
}

bool GameDataReader::GetIsDomestic(const MatchKind& match) const
{
    // The auction's league isn't in the table.
    const TournamentData* cup = GetTournamentData(match.tournamentType);
    // A cup that isn't in the table counts as domestic. Outside tournament mode the answer is no,
    // whatever the type says.
    return match.gameMode == Defines::GameMode::TOURNAMENT && (!cup || !cup->config.isInternational);
}

std::shared_ptr<Sprite> GameDataReader::GetTrophySprite(TournamentType type)
{
    // The file is named after the type's text, so a change to that text needs a renamed texture
    // too.
    return Resources::Get().Load<Sprite>("Textures/Trophy/" + ToText(type));
}

bool GameDataReader::OnChallengeMainDataDownloaded()
{
    // All three loads run even if the first fails; the result is true only if all succeed.
    bool isComplete = LoadTable("Data/ChallengesData", m_ChallengesData);
    isComplete &= LoadTable("Data/TierData", m_TierData);
    isComplete &= LoadTable("Data/ChallengePoints", *m_ChallengePoints);
    return isComplete;
}

std::optional<Match_Settings> GameDataReader::GetChallengeMatchSettings(std::string_view fileName)
{
    const auto rows = ReadChallengeFile<Match_Settings>(fileName);
    // Only the first row of the file counts. No rows, as after a failed read, means no settings.
    return rows.empty() ? std::nullopt : std::optional(rows.front());
}

std::optional<Match_Settings> GameDataReader::GetChallengeMatchSettingsWithNo(int number) const
{
    const ChallengeData* challenge = GetChallengeDataWithNumber(number);
    // An unknown challenge number and an unreadable file look the same to the caller: both give
    // nullopt.
    return challenge ? GetChallengeMatchSettings(challenge->matchSettingsFileName) : std::nullopt;
}

std::vector<Match_Batsman_Stats> GameDataReader::GetChallengeBatsmanScorecard(std::string_view fileName)
{
    return ReadChallengeFile<Match_Batsman_Stats>(fileName);
}

std::vector<Match_Bowler_Stats> GameDataReader::GetChallengeBowlerScorecard(std::string_view fileName)
{
    return ReadChallengeFile<Match_Bowler_Stats>(fileName);
}

std::vector<Match_Innings_Data> GameDataReader::GetChallengeInningsData(std::string_view fileName)
{
    return ReadChallengeFile<Match_Innings_Data>(fileName);
}

int GameDataReader::GetNumberOfChallengeTiers() const
{
    return static_cast<int>(m_TierData.size());
}

int GameDataReader::GetNoOfChallenges() const
{
    return static_cast<int>(m_ChallengesData.size());
}

const ChallengeData* GameDataReader::GetChallengeDataWithNumber(int number) const
{
    // Searches by the number in the row and not by position, so the table may have gaps or any
    // order.
    const auto found = std::ranges::find(m_ChallengesData, number, &ChallengeData::ChallengeNo);
    return found != m_ChallengesData.end() ? &*found : nullptr;
}

const TierData* GameDataReader::GetChallengeTierData(int tierNumber) const
{
    // Tier 1 is the first row. Tier 0, which GetTierNoForChallenge returns for a challenge without
    // a tier, becomes index -1 and gives null.
    return GetRow(m_TierData, tierNumber - 1);
}

int GameDataReader::GetTierNoForChallenge(int challengeNo) const
{
    const auto found = std::ranges::find_if(m_TierData, [challengeNo](const TierData& tier) {
        // Both ends belong to the tier: one from 11 to 20 holds challenges 11 and 20.
        return tier.challengeStartNo <= challengeNo && challengeNo <= tier.challengeEndNo;
    });
    return found != m_TierData.end() ? found->tierNum : 0;
}

const CommentaryData* GameDataReader::GetCommentaryData(int index) const
{
    // Commentary counts from 1, whereas cut scenes below count from 0.
    return GetRow(m_CommentaryData, index - 1);
}

const CutSceneData* GameDataReader::getNewCusceneDataOf(int cutSceneId) const
{
    return GetRow(m_CutSceneData_New, cutSceneId);
}

bool GameDataReader::LoadLettering()
{
    // Loaded in a statement of its own, and the stumps come first in the && below, so both tables
    // are tried even if one fails.
    const bool hasShirts = LoadTable("Data/JerseyTextUVMapping", m_JerseyTextUVMapping);
    return LoadTable("Data/StumpsUVMapping", m_StumpsUVMapping) && hasShirts;
}

const std::vector<Vector2>& GameDataReader::GetJerseyTextUVMapping(std::string_view letter)
{
    // The letters may not be loaded yet if a scene is tried out alone.
    if (m_JerseyTextUVMapping.empty())
        LoadLettering();
    return FindLetter(m_JerseyTextUVMapping, letter);
}

const std::vector<Vector2>& GameDataReader::GetStumpsUVMapping(std::string_view letter)
{
    // An empty table is the sign that nothing has been loaded, so after a failed load the next
    // call tries again. Either getter loads both tables.
    if (m_StumpsUVMapping.empty())
        LoadLettering();
    return FindLetter(m_StumpsUVMapping, letter);
}

FaceMap GameDataReader::GetFaceMapInfo(int id)
{
    // Players look on the field as in their portraits.
    constexpr int Faces = 23;
    // Ids outside the range take the nearest face: 0 becomes 1 and 40 becomes 23. The name is
    // padded to two digits, so face 7 is Face07.
    const int     face  = std::clamp(id, 1, Faces);
    return { face, fmt::format("Face{:02}", face) };
}
