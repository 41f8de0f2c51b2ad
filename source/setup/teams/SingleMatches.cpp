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
#include "setup/options/SetUpFeatures.h"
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
    const char*        card;
    Defines::GameMode  mode;
    Defines::MatchType type;
    SetUpFeatures      features;
};
constexpr SingleMatchKind QuickMatch{ "QuickMatch", Defines::GameMode::QUICK_MATCH, Defines::MatchType::NORMAL, {} };
constexpr SingleMatchKind TestMatch{
    "TESTMATCH",
    Defines::GameMode::QUICK_MATCH,
    Defines::MatchType::TEST_MATCH,
    { .title = "TEST MATCH SETUP", .isTest = true, .hasKitBag = false, .grounds = { .allowsNight = false } }
};
constexpr SingleMatchKind SuperOver{ "SUPEROVER",
                                     Defines::GameMode::SUPER_OVER,
                                     Defines::MatchType::NORMAL,
                                     { .title = "SUPER OVER MATCH SETUP", .isSuperOver = true } };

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
std::string DescribeSavedMatch(const SingleMatchKind& kind)
{
    // Saves are named after the current mode, so it is changed for the look and then put back.
    GameManager&             game       = *GameManager::Instance();
    const Defines::GameMode  modeBefore = game.GetGameMode();
    const Defines::MatchType typeBefore = game.GetMatchType();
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
    game.SetGameMode(modeBefore);
    game.SetMatchType(typeBefore);
    return words;
}

void EnterSingleMatch(const SingleMatchKind& kind)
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

ModeEntry::Plan MakeCard(const SingleMatchKind& kind)
{
    return { .card = kind.card,
             .open = [&kind](Orvel::UI::StateMachine&) { EnterSingleMatch(kind); },
             .getNote = [&kind] { return DescribeSavedMatch(kind); },
             .getRibbon = [&kind] { return std::string(DescribeSavedMatch(kind).empty() ? "" : "Resume"); } };
}

const ModeEntry s_QuickMatchCard(MakeCard(QuickMatch));
const ModeEntry s_TestMatchCard(MakeCard(TestMatch));
const ModeEntry s_SuperOverCard(MakeCard(SuperOver));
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

SetUpFeatures GetSingleMatchFeatures()
{
    const GameManager& game = *GameManager::Instance();
    for (const SingleMatchKind* kind : { &TestMatch, &SuperOver })
        if (game.GetGameMode() == kind->mode && game.GetMatchType() == kind->type)
            return kind->features;
    return QuickMatch.features;
}
