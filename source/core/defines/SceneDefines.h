#pragma once

#include <array>
#include <string_view>

// The scenes of the game. Numbers are saved and sent, names are keys of files: never change either.
namespace Defines
{
// Indices into SceneNames.
enum class SceneID {
    MAIN_MENU,
    GAMEPLAY,
    NETS,
    UI_TEAMSELECTION,
    UI_TOURNAMENT_MENU,
    UI_STATISTIC,
    LOGIN_SCREEN,
    UI_MATCHREWARD,
    UI_MULTIPLAYER_HOME,
    UI_RANKEDMULTIPLAYER_MENU,
    UI_MULTIPLAYER_MENU,
    UI_WC19_ROUNDTABLE,
    UI_WC19_UK_VIEW,
    WC19_PREMATCHCONF,
    AUCTION_SCENE,
    QUIZ,
    UI_CHALLENGE_MODE,
    KV_STADIUM_MERROWIND,
    KV_STADIUM_SOUTHAFRICA,
    KV_STADIUM_SHARJAH,
    KV_STADIUM_NEWZEALAND,
    KV_STADIUM_EDENGARDENS,
    KV_STADIUM_BARBADOS,
    KV_STADIUM_LORDS,
    MUSEUM,
    AccountLinkScene
};

inline constexpr std::array<std::string_view, 26> SceneNames{ "Main_Menu",
                                                              "Mode_Gameplay",
                                                              "Mode_Nets",
                                                              "UI_MenuScreens",
                                                              "UI_TournamentMenuScene",
                                                              "UI_Statistic",
                                                              "LoginScene",
                                                              "UI_MatchReward",
                                                              "UI_Multiplayer_Home",
                                                              "UI_RankedMultiplayer_Menu",
                                                              "UI_Multiplayer_Menu",
                                                              "RoundtableSceneCopy",
                                                              "UKTravelCutscene",
                                                              "PreMatchPressConf",
                                                              "Auction",
                                                              "Quiz",
                                                              "UI_ChallengeMode",
                                                              "Merrowind_Stadium",
                                                              "SouthAfrica_Stadium",
                                                              "Sharjah_Stadium",
                                                              "Newzealand_Stadium",
                                                              "EdenGardens",
                                                              "Barbados_Stadium",
                                                              "Lords_Stadium",
                                                              "Museum_Day",
                                                              "AccountLinkScene" };

inline std::string_view GetSceneName(SceneID scene)
{
    return SceneNames[static_cast<std::size_t>(scene)];
}
}
