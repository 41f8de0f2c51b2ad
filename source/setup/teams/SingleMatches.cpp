#include "setup/teams/SingleMatches.h"

#include "core/defines/MatchDefines.h"
#include "core/defines/MatchLaws.h"
#include "core/defines/SceneDefines.h"
#include "data/saves/GamePrefsManager.h"
#include "data/tables/GameDataReader.h"
#include "match/gameplay/InningsData.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchSave.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/framework/StateMachine.h"
#include "user/home/ModeEntry.h"
#include "user/manager/GameEntryPrefs.h"
#include "user/manager/GameManager.h"
#include "user/manager/ResumePopup.h"

#include <fmt/format.h>

namespace
{
struct SingleMatchKind
{
    Defines::GameMode  mode;
    Defines::MatchType type;
};

// "IND 34/2 (3.1)". Empty before the first ball.
std::string DescribeSavedScore()
{
    const std::optional<MatchInfo> match = LoadMatch();
    if (!match)
        return "";
    const InningsData& innings = match->inningsData[static_cast<std::size_t>(match->currentInningsIndex)];
    return fmt::format("{} {}/{} ({}.{})", GetTeamAbbreviation(innings.teamId_Batting), innings.TotalRuns, innings.TeamWickets,
                       innings.TeamBallsFaced / BallsPerOver, innings.TeamBallsFaced % BallsPerOver);
}

// For its card. Empty if no match of that kind is saved.
std::string DescribeSavedMatch(SingleMatchKind kind)
{
    // Saves are named after the current mode, so it is changed for the look and then put back.
    GameManager&          game = *GameManager::Instance();
    const SingleMatchKind before{ game.GetGameMode(), game.GetMatchType() };
    game.SetGameMode(kind.mode);
    game.SetMatchType(kind.type);

    std::string words;
    if (const auto entry =
            GamePrefsManager::Instance().Load<GameEntryPrefs>({ .mode = GameManager::Instance()->GetDocumentMode() });
        entry && entry->isMatchActive)
    {
        words = DescribeSavedScore();
        if (words.empty())
            words = fmt::format("{} v {}", GetTeamAbbreviation(entry->userTeam), GetTeamAbbreviation(entry->opponentTeam));
    }
    game.SetGameMode(before.mode);
    game.SetMatchType(before.type);
    return words;
}

void EnterSingleMatch(SingleMatchKind kind)
{
    GameManager& game = *GameManager::Instance();
    game.SetGameMode(kind.mode);
    game.SetMatchType(kind.type);
    game.Initialize(false, {}, false);
    GameDataReader::Instance().InitSingleMatchInfo(kind.mode);

    const auto chooseTeams = [] { GameManager::Instance()->LoadLevelAsync(Defines::SceneID::UI_TEAMSELECTION); };
    if (game.GetMatchEntry().isMatchActive)
        return OfferSavedMatch(chooseTeams);
    game.Reset();
    chooseTeams();
}

ModeEntry::Plan MakeSingleMatchCard(std::string card, SingleMatchKind kind)
{
    return { .card = std::move(card),
             .open = [kind](Orvel::UI::StateMachine&) { EnterSingleMatch(kind); },
             .getNote = [kind] { return DescribeSavedMatch(kind); },
             .getRibbon = [kind] { return std::string(DescribeSavedMatch(kind).empty() ? "" : "Resume"); } };
}

const ModeEntry s_QuickMatchCard(MakeSingleMatchCard("QuickMatch",
                                                     { Defines::GameMode::QUICK_MATCH, Defines::MatchType::NORMAL }));
const ModeEntry s_TestMatchCard(MakeSingleMatchCard("TESTMATCH",
                                                    { Defines::GameMode::QUICK_MATCH, Defines::MatchType::TEST_MATCH }));
const ModeEntry s_SuperOverCard(MakeSingleMatchCard("SUPEROVER",
                                                    { Defines::GameMode::SUPER_OVER, Defines::MatchType::NORMAL }));
}

void OfferSavedMatch(std::function<void()> onNew, std::function<void()> onCancel)
{
    const auto resume    = [] { GameManager::Instance()->LoadLevelAsync(Defines::SceneID::GAMEPLAY); };
    const auto startAnew = [onNew = std::move(onNew)] {
        GameManager::Instance()->Reset();
        if (onNew)
            onNew();
    };
    ShowREsumePopup(resume, startAnew, std::move(onCancel), DescribeSavedScore());
}
