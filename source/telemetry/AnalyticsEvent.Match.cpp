/*
 * Reports the course of a match: teams, toss, batting order, autoplay, leaving and rewards.
 * Details come from the caller or from GameManager, whose mode and type also select the event name
 * or a readable mode. Several events share one method, since GetVariant puts the kind of match in
 * front of the name. Apart from TeamSelection, which sends nothing without a game manager, missing
 * data becomes empty text or a default.
 */
#include "telemetry/AnalyticsEvent.h"
#include "core/defines/MatchSettings.h"
#include "engine/reflection/Type.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

using Defines::GameMode;
using Defines::MatchType;

namespace
{
// The variant of an event's name for quick matches, Tests and super overs. Empty for other matches, which don't send it.
std::string GetVariant(std::string_view event)
{
    const GameManager* game = GameManager::Instance();
    if (!game)
        return "";
    // The order of the tests matters. A super over wins over everything else, and a tournament is
    // recognised before the match type, so its matches keep the tournament name even if they are
    // Tests. A Test outside a tournament turns "toss" into "test_match_toss".
    if (game->GetGameMode() == GameMode::SUPER_OVER)
        return fmt::format("super_over_{}", event);
    if (game->isTournament())
        return fmt::format("tournament_match_{}", event);
    if (game->GetMatchType() == MatchType::TEST_MATCH)
        return fmt::format("test_match_{}", event);
    return game->GetMatchType() == MatchType::NORMAL ? fmt::format("quick_match_{}", event) : "";
}

// A super over has no name here and gives an empty text, as does a quick match of a type other
// than NORMAL or TEST_MATCH.
std::string GetMatchMode(GameMode mode, MatchType type)
{
    if (mode == GameMode::TOURNAMENT)
        return "Tournament";
    if (mode != GameMode::QUICK_MATCH)
        return "";
    return type == MatchType::NORMAL ? "QuickMatch" : type == MatchType::TEST_MATCH ? "TestMatch" : "";
}

std::string GetMatchMode()
{
    const GameManager* game = GameManager::Instance();
    return game ? GetMatchMode(game->GetGameMode(), game->GetMatchType()) : "";
}

// Joins the display name and the type with an underscore. An unknown team gives an empty text.
std::string GetTeamWithType(int teamId)
{
    const GameManager* game = GameManager::Instance();
    const TeamInfo*    team = game ? game->GetTeamInfo(teamId) : nullptr;
    return team ? team->m_DisplayName + "_" + ToText(static_cast<Defines::TeamType>(team->m_TeamType)) : "";
}
}

void AnalyticsEvent::TeamSelection(int userTeam, int opponentTeam)
{
    const GameManager* game = GameManager::Instance();
    if (game)
        Send("team_selection",
             { GetMatchNumber(), ToText(game->GetGameMode()), GetTeamWithType(userTeam), GetTeamWithType(opponentTeam) },
             Tail::Full);
}

void AnalyticsEvent::QuickTestMatchTossAnalytics(Words toss_call, Words toss_status, Words action_choose)
{
    const GameManager*   game       = GameManager::Instance();
    const MatchSettings* match      = game ? game->GetMatchSettings() : nullptr;
    // A match without settings reports an empty difficulty, while the online events fall back to
    // "EASY".
    const std::string    difficulty = match ? match->difficulty : "";
    Send(GetVariant("toss"), { GetMatchContext(), GetFixture(), difficulty, toss_call, toss_status, action_choose },
         Tail::Full);
}

void AnalyticsEvent::QuickTestBattingOrderAnalytics(Words matchName, Words difficulty, Names playerData, Words squad_selection)
{
    // Three values are sent below and the list gets 4; the online batting order sends four and
    // passes 5. Slot 15 is set afterwards because this assignment fills the whole record.
    Record rest = ListPlayers(playerData, 4);
    rest[15]    = squad_selection;
    Send(GetVariant("batting_order"), { GetMatchContext(), matchName, difficulty }, Tail::Full, rest);
}

void AnalyticsEvent::MatchAutoplay(Words autoplay_type)
{
    Send("match_autoplay", { GetMatchNumber(), GetMatchMode(), autoplay_type }, Tail::Full);
}

void AnalyticsEvent::MatchRestart()
{
    const GameManager* game = GameManager::Instance();
    Send("match_restart", { "", game ? GetMatchMode(game->GetGameMode(), MatchType::NORMAL) : "" }, Tail::Full);
}

void AnalyticsEvent::MatchExit()
{
    Send("match_exit", { GetMatchNumber(), GetMatchMode() }, Tail::Full);
}

// The name depends on the arguments and not on the game manager. For a super over or a tournament
// the match type is ignored; a quick match needs it to tell a Test from a normal match.
void AnalyticsEvent::MatchWinAnalyticsReward(GameMode gameMode, MatchType matchType, Rewards rewardsList)
{
    std::string name;
    if (gameMode == GameMode::SUPER_OVER)
        name = "super_over_reward";
    else if (gameMode == GameMode::TOURNAMENT)
        name = "tournament_reward";
    else if (gameMode == GameMode::QUICK_MATCH && matchType == MatchType::TEST_MATCH)
        name = "test_match_reward";
    else if (gameMode == GameMode::QUICK_MATCH && matchType == MatchType::NORMAL)
        name = "quick_match_reward";
    Send(name, { GetMatchNumber(), "SOURCE", "MATCH_WIN" }, Tail::Full, GetRewardSlots("source|", rewardsList));
}

void AnalyticsEvent::PracticeMatchEnter(Words loading_time)
{
    GameManager* game  = GameManager::Instance();
    const int    level = game ? game->GetUserProfile().playerLevel : 1;
    Record       rest;
    // The level shares a slot with the environment: level 12 gives "12 | " and then
    // EnvironmentName. Without a game manager the level is 1.
    rest[EnvironmentSlot] = fmt::format("{} | {}", level, EnvironmentName);
    Send("practice_match_enter", { loading_time }, Tail::Full, rest);
}

void AnalyticsEvent::PracticeMatchDetails(Words actionChosen, Words batsmanDetails, Words bowlerDetails)
{
    Send("practice_match_details", { actionChosen, batsmanDetails, bowlerDetails }, Tail::Full);
}

void AnalyticsEvent::LegendaryProgression(Words journey_name, Words completed_matches, Words target_matches)
{
    Send("legendary_progression", { journey_name, completed_matches, target_matches }, Tail::Full);
}

void AnalyticsEvent::LegendaryReward(Rewards wonRewardList)
{
    Send("legendary_reward", { "true", "source", "match_win" }, Tail::Full, GetRewardSlots("source|", wonRewardList));
}
