/*
 * Creates the holders of the tables, and fills them and the lists with the data for squads,
 * legendary teams, menus and stadiums. LoadData runs LoadMenuTables, which begins with the squads,
 * and then LoadPlayTables. Results are combined with &=, which, unlike &&, still calls the next
 * loader after a failure. Some tables need a second step after reading, such as sorting,
 * conversion into a map or an index of pointers, and that step must follow each new load.
 */
#include "data/tables/GameDataReader.h"

#include "core/logging/LoggerUtil.h"
#include "data/tables/BattingTables.h"
#include "data/tables/BowlingTables.h"
#include "data/tables/ChallengeData.h"
#include "data/tables/DifficultyTables.h"
#include "data/tables/ElvaneStarData.h"
#include "data/tables/EncryptedTable.h"
#include "data/tables/FieldingTables.h"
#include "data/tables/GearTables.h"
#include "data/tables/GlobalTables.h"
#include "data/tables/PlaceTables.h"
#include "data/tables/RewardTables.h"
#include "data/tables/ShotPickTables.h"
#include "data/tables/ShowTables.h"
#include "data/tables/TierTables.h"
#include "data/tables/TournamentData.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"

namespace
{
constexpr std::string_view SquadFolder = "Data/Squad_new";
// GetPathsIn returns paths with this ending, but LoadTable takes them without it.
constexpr std::string_view Ending      = ".table";

// Converts the file's list into a map by number.
template <class Row>
bool LoadById(std::string_view path, std::map<int, Row>& table, int Row::* id)
{
    // Reading into a local list keeps the old map intact if the file can't be loaded.
    std::vector<Row> rows;
    if (!LoadTable(path, rows))
        return false;
    table.clear();
    // If two rows have the same number, the later one in the file wins.
    for (Row& row : rows)
        table.insert_or_assign(row.*id, std::move(row));
    return true;
}
}

REFLECT(GameDataReader)
{}

// The header only declares the types of these holders, so they are created here, where the types
// are complete. All of them must exist before loading, because the loaders and getters such as
// GetGlobalData dereference them without asking for null.
GameDataReader::GameDataReader()
    : m_ElvaneData(std::make_unique<ElvaneStarData>())
    , m_kitBagItemDataHolder(std::make_unique<KitBagItemDataHolder>())
    , m_MultiplyerBuffItemDataHolder(std::make_unique<MultiplyerBuffItemDataHolder>())
    , mSingleMatchRewardData(std::make_unique<SingleMatchRewardData>())
    , m_MobileNotificationKeys(std::make_unique<MobileNotificationKeys>())
    , m_pitchData(std::make_unique<PitchStatsDataHolder>())
    , aIShotPickDataHolder(std::make_unique<AIShotPickDataHolder>())
    , m_MLStatsBaseDifficultyData(std::make_unique<MLStatsBaseDifficultyDataHolder>())
    , m_ForceOutData(std::make_unique<ForceOutDataHolder>())
    , m_GamePlayParams(std::make_unique<GamePlayParams>())
    , m_GlobalData(std::make_unique<MiscellaneousDataHolder>())
    , m_PlayerTierData(std::make_unique<PlayerTierData>())
    , m_LeaderBoardTierData(std::make_unique<LeaderBoardTierData>())
    , m_ChallengePoints(std::make_unique<ChallengePointsCalcReference>())
{}

// Defined here and not in the header, because deleting the holders needs their complete types.
GameDataReader::~GameDataReader() = default;

bool GameDataReader::LoadData()
{
    // Loads everything even after a failure, so that the log names all damaged tables.
    const bool hasMenus = LoadMenuTables();
    const bool hasPlay  = LoadPlayTables();
    LoggerUtil::Log("Load all text resources finished");
    // Both results are stored first. With && between the calls themselves, a damaged menu table
    // would keep LoadPlayTables from running.
    return hasMenus && hasPlay;
}

bool GameDataReader::LoadMenuTables()
{
    bool isComplete = LoadAllPlayersDetail();
    isComplete &= FetchLegendaryData();

    isComplete &= LoadTable("Data/MiscellaneousData", *m_GlobalData);
    // Needs the values that were just read, so it must stay behind the load. It runs even if that
    // failed.
    m_GlobalData->FillGlobalData();
    isComplete &= LoadTable("Data/LevelUpData", mList_LevelUpData);
    // Puts the levels in ascending order whatever the order in the file; rows with the same level
    // keep theirs.
    std::ranges::stable_sort(mList_LevelUpData, {}, &LevelUpData::levelNumber);
    isComplete &= LoadTable("Data/Economy/KitBagItemData", *m_kitBagItemDataHolder);
    isComplete &= LoadTable("Data/MultiplayerBuffItemData", *m_MultiplyerBuffItemDataHolder);
    isComplete &= LoadTable("Data/JerseyItems", jerseyData);
    isComplete &= LoadTable("Data/Economy/ItemIcons", m_ItemIcons);
    isComplete &= LoadTable("Data/MobileNotificationKeys", *m_MobileNotificationKeys);
    isComplete &= LoadById("Data/Multiplayer/json/RankedProgressionSheet", m_PlayerTierData->playerTierDictionary,
                           &PlayerTierDatum::tier);
    isComplete &= LoadById("Data/Multiplayer/json/LeaderBoardRanking", m_LeaderBoardTierData->leaderBoardTierLookup,
                           &LeaderBoardTierDatum::leaderBoardTier);

    isComplete &= LoadStadiums();
    isComplete &= LoadTable("Data/PitchData", *m_pitchData);
    isComplete &= LoadTable("Data/Tournaments/TournamentData", m_TournamentData);
    isComplete &= OnChallengeMainDataDownloaded();

    isComplete &= LoadTable("Data/GamePlay/CommentaryData", m_CommentaryData);
    isComplete &= LoadTable("Data/GamePlay/CutscenesNew", m_CutSceneData_New);
    isComplete &= LoadLettering();
    return isComplete;
}

bool GameDataReader::LoadAllPlayersDetail()
{
    // Invalidates references that LoadPlayerDetails has returned for a squad, so nobody may hold
    // one across a new load.
    m_allPlayersDetailsDict.clear();
    bool                           isComplete = true;
    const std::vector<std::string> files      = Resources::Get().GetPathsIn(SquadFolder, Ending);
    LoggerUtil::Log("Files :: " + std::to_string(files.size()));
    for (const std::string& file : files)
    {
        // "Data/Squad_new/X_Test.table" becomes the path "Data/Squad_new/X_Test" and the name
        // "X_Test", which is the key that LoadPlayerDetails builds for a Test.
        const std::string path = file.substr(0, file.size() - Ending.size());
        // Without a slash, rfind returns npos, and npos + 1 is 0, so the whole path is the name.
        const std::string name = path.substr(path.rfind('/') + 1);
        LoggerUtil::Log("teamName :: " + name);
        // The brackets create the entry before the file is read, so a squad whose file is damaged
        // still has a key in the map.
        isComplete &= LoadTable(path, m_allPlayersDetailsDict[name]);
    }
    if (m_allPlayersDetailsDict.empty())
        Log::Error("There are no squads in " + std::string(SquadFolder) + ": no team can play.");
    // An empty folder runs no load that could fail, so it needs a check of its own to count as a
    // failure.
    return isComplete && !m_allPlayersDetailsDict.empty();
}

bool GameDataReader::FetchLegendaryData()
{
    LoggerUtil::Log("Fetch Legendary data started");
    const std::string folder     = "Data/ElvaneLegendaryData/";
    bool              isComplete = LoadTable(folder + "LegendaryMatchInfo", mList_LegendaryMatchInfo);
    isComplete &= LoadTable(folder + "LegendaryCampaignData", mList_LegendaryCampaignData);
    // Each campaign prepares itself from the values just read, so this has to follow the load of
    // the list.
    std::ranges::for_each(mList_LegendaryCampaignData, &LegendaryCampaignData::InItData);
    isComplete &= LoadById(folder + "LegendaryPlayersData", mDict_LegendaryPlayerData, &PlayerDetails::ID);
    isComplete &= LoadById(folder + "LegendaryTeamInfo", mDict_LegendaryTeamData, &LegendaryTeamInfo::teamId);
    isComplete &= LoadTable("Data/ElvaneStarData", *m_ElvaneData);
    LoggerUtil::Log("Fetch Legendary data finished");
    return isComplete;
}

bool GameDataReader::LoadStadiums()
{
    // A local holder protects the current stadiums: if the file can't be loaded, the lists and the
    // pointers to them stay as they were.
    StadiumDataHolder holder;
    if (!LoadTable("Data/StadiumData", holder))
        return false;

    stadiumDatas      = std::move(holder.stadiumDatas);
    weatherImagesData = std::move(holder.weatherImagesData);
    // Must come before the index is built. Sorting moves the stadiums between places in the
    // vector, so pointers taken earlier would lead to other stadiums.
    std::ranges::stable_sort(stadiumDatas, {}, &StadiumData::displayPriority);
    m_StadiumInfoDataDict.clear();
    // Its pointers lead into the list that has just been replaced. It stays empty until the
    // stadiums are sorted for a day again.
    m_SortedStadiumDataBasedOnDay.clear();
    // The loop goes by reference, because the index stores the addresses of the elements
    // themselves. Adding to, removing from or sorting stadiumDatas later would require a new
    // index. If two stadiums share a name, the later one in display order wins.
    for (const StadiumData& stadium : stadiumDatas)
        m_StadiumInfoDataDict.insert_or_assign(stadium.stadiumName, &stadium);
    return true;
}
