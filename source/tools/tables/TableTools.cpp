/*
 * Checks squads, exports tables and invented data as files, and unpacks texts pasted into a field.
 * The reflected methods are separate entry points, and each reports to ReportPanel. Those that
 * export build a whole text first and hand it to Write, which saves it and reports the outcome.
 * CheckTeamSheets works with the tables that OnStart loads. DecriptText and DecriptProfile read
 * m_EncriptedData, which must be set before they are called.
 */
#include "tools/tables/TableTools.h"

#include "data/tables/AesEncryptor.h"
#include "data/tables/BattingTables.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/SquadRules.h"
#include "data/tables/TeamInfo.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/drawing/Mesh.h"
#include "engine/files/Encoding.h"
#include "engine/files/Files.h"
#include "engine/reflection/Graph.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/ui/InputField.h"
#include "online/leagues/LeagueRecords.h"
#include "tools/clips/ResourceNames.h"
#include "tools/menu/ReportPanel.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <numeric>

REFLECT(TableTools)
{
    FIELD(m_EncriptedData);
    METHOD(CheckTeamSheets);
    METHOD(ConvertShotGrids);
    METHOD(WriteUVMaps);
    METHOD(GenerateDummyLeague);
    METHOD(GenerateBulkScores);
    METHOD(DecriptText);
    METHOD(DecriptProfile);
}

namespace
{
struct UVMaps
{
    std::string          letter;  // as in the name of the mesh
    std::vector<Vector2> uv;
};

struct DummyLeague
{
    std::vector<PlayerLBLeague> playerLeagueList;
};

struct MPLeagueDummyDataClass
{
    std::string                 BaseCollectionName = "MPRankBaseLeaderBoardStaging";
    std::string                 PlayerRank         = "Beginner3";
    int                         bucketSize         = 50;
    std::vector<PlayerLBLeague> User;
};

constexpr int DummyPlayers = 50;

// The type of a row in the teams' table whose squad isn't ready.
constexpr auto TeamNotInUse = static_cast<Defines::TeamType>(-2);

std::string MakeGuid()
{
    std::string id;
    // Five groups make 32 random digits and, with the hyphens, 36 characters. No version bits are
    // set, so the id only has the shape of a GUID.
    for (const int digits : { 8, 4, 4, 4, 12 })
    {
        id += id.empty() ? "" : "-";
        for (int i = 0; i < digits; ++i)
            id += "0123456789abcdef"[Random::Other().Int(0, 16)];
    }
    return id;
}

std::vector<PlayerLBLeague> GenerateDummyData(int count, bool skipRank)
{
    // Both limits can occur: the draw below adds 1 to the upper one, which Int excludes.
    constexpr int LowestScore = 10, HighestScore = 500;

    std::vector<int> ranks(static_cast<std::size_t>(count));
    std::iota(ranks.begin(), ranks.end(), 1);
    // Swaps each place, from the last down, with a random one at or before it, so each rank from 1
    // to count still occurs exactly once. With 50 ranks, the first draw is from 0 to 49.
    for (std::size_t i = ranks.size(); i > 1; --i)
        std::swap(ranks[i - 1], ranks[static_cast<std::size_t>(Random::Other().Int(0, static_cast<int>(i)))]);

    std::vector<PlayerLBLeague> players;
    // Ranks and scores are drawn independently, so the first rank needn't have the highest score.
    // With skipRank, the rank is 0 for all.
    for (int i = 0; i < count; ++i)
        players.push_back({ MakeGuid(), fmt::format("Player{}", i + 1), skipRank ? 0 : ranks[static_cast<std::size_t>(i)],
                            Random::Other().Int(LowestScore, HighestScore + 1) });
    return players;
}

bool Write(const std::string& file, const std::string& text)
{
    const bool isWritten = WriteFile(std::filesystem::path(file), std::string_view(text));
    // Rounds up: 1 byte counts as 1 kB, and 1025 bytes as 2 kB.
    ReportPanel::Write(isWritten ? fmt::format("{} is written: {} kB.", file, (text.size() + 1023) / 1024)
                                 : file + " can't be written here.");
    return isWritten;
}
}

REFLECT(UVMaps)
{
    FIELD(letter);
    FIELD(uv);
}
REFLECT(DummyLeague)
{
    FIELD(playerLeagueList);
}
REFLECT(MPLeagueDummyDataClass)
{
    FIELD(BaseCollectionName);
    FIELD(PlayerRank);
    FIELD(bucketSize);
    FIELD(User);
}

std::string ConvertShotGrids(const std::vector<std::vector<int>>& cellsOfShots)
{
    constexpr int Cells = 576;

    // Turns the table round, from the cells of each shot to the shots of each cell. Shots with the
    // cells {1,3} and {3} give "1 [0]", "2 []" and "3 [0,1]". The map keeps the lines in order of
    // cells.
    std::map<int, std::vector<int>> shots;
    // The bare index creates an empty entry, so a cell that no shot reaches still gets its line.
    for (int cell = 1; cell <= Cells; ++cell)
        shots[cell];
    for (std::size_t shot = 0; shot < cellsOfShots.size(); ++shot)
        for (const int cell : cellsOfShots[shot])
            shots[cell].push_back(static_cast<int>(shot));
    std::string text;
    for (const auto& [cell, indices] : shots)
        text += fmt::format("{} [{}]\n", cell, fmt::join(indices, ","));
    return text;
}

void TableTools::OnStart()
{
    if (!GameDataReader::Instance().LoadData())
        ReportPanel::Write("Tables are missing: the log names them.");
}

// With the rules and words of the build, which checks the squads of the repository.
void TableTools::CheckTeamSheets(int isTestmatch)
{
    const GameDataReader& tables = GameDataReader::Instance();
    int                   squads = 0, faults = 0;
    for (const TeamInfo& team : GameManager::Instance()->GetTeams())
    {
        // Any value but 0 means a Test match. Teams that aren't eligible for Tests are skipped
        // only then; their limited-overs squads are still checked.
        if (team.m_TeamType == TeamNotInUse || (isTestmatch != 0 && !team.isTestEligible()))
        {
            Log::Info("DisplayName: " + team.m_SquadFileName + " Not in use");
            continue;
        }
        ++squads;
        for (const SquadRules::Fault& fault :
             SquadRules::FindFaults(tables.LoadPlayerDetails(team, isTestmatch != 0),
                                    isTestmatch != 0 ? SquadRules::Format::Test : SquadRules::Format::Limited,
                                    team.m_TeamType == Defines::TeamType::PremierLeague))
        {
            ++faults;
            ReportPanel::WriteError(team.m_DisplayName + ": " + fault.problem);
        }
    }
    ReportPanel::Write(fmt::format("{} squads checked, {} faults found.", squads, faults));
}

void TableTools::ConvertShotGrids()
{
    const auto grids = Resources::Get().Load<ShotGridInfo>("Data/GamePlay/ShotGrids");
    if (!grids)
        return ReportPanel::Write("The shots have no grids: see the log.");
    std::vector<std::vector<int>> cells;
    // A grid's position here becomes the shot's number in the output, so the order must be kept.
    for (const GridInfo& grid : grids->grids)
        cells.push_back(grid.Grid);
    ReportPanel::Write(fmt::format("Grids Count:{}", cells.size()));
    // The :: is needed: inside the class, the plain name finds the member, which takes no
    // arguments.
    const std::string text = ::ConvertShotGrids(cells);
    // Each cell has one line, so this is the number of cells, at least 576, and not of shots.
    ReportPanel::Write(fmt::format("aIShotGrid.shots COUNT: {}", std::ranges::count(text, '\n')));
    Write("AI_GENERATED_DATA.txt", text);
}

void TableTools::WriteUVMaps()
{
    constexpr const char* Folder = "Models/Cast/Athletic";

    std::vector<UVMaps> maps;
    // Meshes with other names aren't loaded at all, and one that can't be loaded is left out of
    // the file.
    for (const std::string& name : FindNames(Folder, ".mesh"))
        if (const auto mesh = name.starts_with("ShirtText") || name.ends_with("Card")
                                  ? Resources::Get().Load<Mesh>(fmt::format("{}/{}", Folder, name))
                                  : nullptr)
        {
            // The whole name of the mesh is stored. The coordinates follow in the order of its
            // vertices, one for each.
            maps.push_back({ .letter = name });
            for (const MeshVertex& vertex : mesh->GetData().vertices)
                maps.back().uv.push_back(vertex.texture);
        }
    Write("UVMaps", WriteJson(maps));
}

void TableTools::GenerateDummyLeague()
{
    ReportPanel::Write(fmt::format("playerLeagueList :: {}", DummyPlayers));
    // Write has already reported a failure, so only success needs another line.
    if (Write("dummyGameData.json", WriteJson(DummyLeague{ GenerateDummyData(DummyPlayers, false) }, JsonLayout::Indented)))
        ReportPanel::Write("Dummy data generated and saved to dummyGameData.json");
}

void TableTools::GenerateBulkScores()
{
    // The ranks are 0 here, and the fields beside User keep the defaults of the struct.
    Write("dummyBulkData.json",
          WriteJson(MPLeagueDummyDataClass{ .User = GenerateDummyData(DummyPlayers, true) }, JsonLayout::Indented));
}

void TableTools::DecriptText()
{
    if (m_EncriptedData.Get()->GetText().empty())
        return ReportPanel::Write("Paste a packed text first.");
    const auto text = AesEncryptor::DecryptString(m_EncriptedData.Get()->GetText());
    ReportPanel::Write(text ? *text : "That is no packed text of this game.");
}

void TableTools::DecriptProfile()
{
    constexpr std::array Listed{ Wallet::Coins,  Wallet::Gems,     Wallet::VQTCoins, Wallet::Tickets,
                                 Wallet::Energy, Wallet::Trophies, Wallet::XP };

    const std::optional<Bytes> typed = FromBase64(m_EncriptedData.Get()->GetText());
    std::string                problem;
    // Only ReadGraph can fill in the problem; for a text that isn't Base64 it stays empty.
    const auto                 saved = typed && !typed->empty() ? ReadGraph<UserProfile>(*typed, problem) : std::nullopt;
    // An empty field is no error and leads to the current player's profile. Any other text without
    // a profile must stop here, or the current player's money would be shown as if it came from
    // that text.
    if (!saved && !m_EncriptedData.Get()->GetText().empty())
        return ReportPanel::Write("That is no saved profile in Base64. " + problem);
    const UserProfile& profile = saved ? *saved : GameManager::Instance()->GetUserProfile();
    for (const Wallet currency : Listed)
        ReportPanel::Write(fmt::format("{} : {}", ToText(currency), profile.userWallet.Get(currency)));
}
