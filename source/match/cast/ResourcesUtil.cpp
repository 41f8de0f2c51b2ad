/*
 * Turns the file names of jerseys, logos and faces into paths below Textures/, and loads jerseys
 * with a fallback. The current match's mode, type and tournament choose the folder, with the
 * team's type as a further key in some modes. The functions that return a string don't check that
 * the file exists; the two that return a texture try several paths in order through LoadFirst.
 */
#include "match/cast/ResourcesUtil.h"

#include "core/context/GameContext.h"
#include "core/defines/MatchTerms.h"
#include "engine/drawing/Texture.h"
#include "engine/resources/Resources.h"

#include <fmt/format.h>

using Defines::GameMode;
using Defines::MatchType;
using Defines::TeamType;

namespace
{
constexpr std::string_view OtherFolder = "Player/Jersey/1024_N";

template <class Key>
struct Folder
{
    Key              key;
    std::string_view path;
};

constexpr Folder<TeamType> TeamFolders[] = {
    { TeamType::International, "Jerseys/QuickMatch" },
    { TeamType::PremierLeague, "Jerseys/IPL/2022" },
    { TeamType::Legendary, "Jerseys/Legendary" },
};

constexpr Folder<TournamentType> TournamentFolders[] = {
    { TournamentType::IPL_2022, "Jerseys/IPL/2022" },         { TournamentType::IPL_2021, "Jerseys/IPL/2021" },
    { TournamentType::IPL_2013, "Jerseys/IPL/2013" },         { TournamentType::IPL_2023, "Jerseys/IPL/2023" },
    { TournamentType::WORLD_CUP_2011, "Jerseys/WC/2011" },    { TournamentType::WORLD_CUP_2015, "Jerseys/WC/2015" },
    { TournamentType::WORLD_CUP_2019, "Jerseys/WC/2019" },    { TournamentType::T20_WORLD_CUP_2022, "Jerseys/WC/2022" },
    { TournamentType::ASIA_CUP_2023, "Jerseys/AsiaCup2023" }, { TournamentType::WORLD_CUP_2023, "Jerseys/WC/2023" },
};

// A linear search; a key without a row gets OtherFolder, so a new tournament needs a row above to
// have its own jerseys.
template <class Key, std::size_t Count>
std::string_view FindFolder(const Folder<Key> (&folders)[Count], Key key)
{
    const auto found = std::ranges::find(folders, key, &Folder<Key>::key);
    return found == std::end(folders) ? OtherFolder : found->path;
}

std::string GetPath(std::string_view folder, std::string_view fileName)
{
    return fmt::format("Textures/{}/{}", folder, fileName);
}

std::string GetWhitesPath(std::string_view fileName)
{
    return GetPath("Jerseys/Test", fileName) + "_T";
}

std::shared_ptr<Texture> LoadFirst(const std::vector<std::string>& paths)
{
    Resources& resources = Resources::Get();
    // Paths carry no extension, so it is added for this test only. The first hit wins, which makes
    // the order of the list the order of preference.
    const auto found = std::ranges::find_if(paths, [&](const std::string& path) { return resources.GetExists(path + ".png"); });
    return resources.Load<Texture>(found == paths.end() ? ResourcesUtil::FallbackJersey : *found);
}
}

bool ResourcesUtil::GetIsJerseyFolder(std::string_view folder)
{
    const auto contains = [folder](const auto& folders) {
        return std::ranges::find(folders, folder, [](const auto& one) { return one.path; }) != std::end(folders);
    };
    return folder == OtherFolder || contains(TeamFolders) || contains(TournamentFolders);
}

std::string ResourcesUtil::GetPlayerJerSey(std::string_view fileName, TeamType teamType)
{
    const MatchKind& match = GameContext::Get().GetMatchTerms().kind;
    const GameMode   mode  = match.gameMode;
    const MatchType  type  = match.matchType;
    // The order of these tests matters: nets and legend mode come before the test for whites, so a
    // Test match in either of them still uses that mode's own folder.
    if (mode == GameMode::NETS)
        return GetPath("Jerseys/Nets", fileName);
    if (mode == GameMode::LEGEND_MODE)
    {
        std::string name(fileName);
        // A slash would lead into a subfolder: "a/b" becomes the single file name "a_b".
        std::ranges::replace(name, '/', '_');
        return GetPath("Jerseys/ElvaneLegendJersey", name);
    }
    if (type == MatchType::TEST_MATCH)
        return GetWhitesPath(fileName);
    if ((mode == GameMode::QUICK_MATCH || mode == GameMode::SUPER_OVER) && type == MatchType::NORMAL)
        return GetPath(FindFolder(TeamFolders, teamType), fileName);
    return GetPath(mode == GameMode::TOURNAMENT ? FindFolder(TournamentFolders, match.tournamentType) : OtherFolder, fileName);
}

std::shared_ptr<Texture> ResourcesUtil::GetPlayerJerseyTexture(std::string_view fileName, TeamType teamType)
{
    // For a file X in the Asia Cup of 2023, this tries Jerseys/AsiaCup2023/X, then X in the
    // folders of TeamFolders from top to bottom. In a quick match one folder comes up twice, which
    // only costs a second lookup.
    std::vector<std::string> paths{ GetPlayerJerSey(fileName, teamType) };
    for (const auto& usual : TeamFolders)
        paths.push_back(GetPath(usual.path, fileName));
    return LoadFirst(paths);
}

std::shared_ptr<Texture> ResourcesUtil::GetWhitesTexture(std::string_view fileName)
{
    // The second path takes the part after the last slash, Uniform_MP_3, and gives
    // Textures/Jerseys/Test/Uniform_MP_3_T. If that doesn't exist either, LoadFirst ends with the
    // coloured fallback.
    return LoadFirst({ GetWhitesPath(fileName), GetWhitesPath(FallbackJersey.substr(FallbackJersey.rfind('/') + 1)) });
}

std::string ResourcesUtil::GetTeamLogo(std::string_view logoName)
{
    return GetPath("Logo", logoName);
}

std::string ResourcesUtil::GetPlayerFaceTexture(std::string_view fileName)
{
    return GetPath("FaceMaps", fileName);
}
