#include "setup/teams/SingleMatches.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/defines/MatchKind.h"
#include "core/defines/MatchLaws.h"
#include "core/defines/SceneDefines.h"
#include "data/saves/GamePrefsManager.h"
#include "data/tables/GameDataReader.h"
#include "engine/ui/Language.h"
#include "match/gameplay/InningsData.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchSave.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/options/SetUpFeatures.h"
#include "setup/teams/UITeamSelection.h"
#include "ui/framework/StateMachine.h"
#include "user/home/ModeEntry.h"
#include "user/manager/GameManager.h"
#include "user/manager/ResumePopup.h"

#include <fmt/format.h>

namespace
{
struct SingleMatch
{
    const char*   card;
    MatchKind     kind;
    SetUpFeatures features;
};
constexpr SingleMatch QuickMatch{ "QuickMatch", {}, {} };
constexpr SingleMatch TestMatch{
    "TESTMATCH",
    { .matchType = Defines::MatchType::TEST_MATCH },
    { .title = "TEST MATCH SETUP", .isTest = true, .hasKitBag = false, .grounds = { .allowsNight = false } }
};
constexpr SingleMatch SuperOver{ "SUPEROVER",
                                 { .gameMode = Defines::GameMode::SUPER_OVER },
                                 { .title = "SUPER OVER MATCH SETUP", .isSuperOver = true } };

// "IND 34/2 (3.1)", or "SUPER OVER IND 4/0 (0.2)". Empty before the first ball.
std::string DescribeSavedScore()
{
    const std::optional<MatchInfo> match = LoadMatch();
    if (!match)
        return "";
    const InningsData& innings = match->inningsData[static_cast<std::size_t>(match->currentInningsIndex)];
    const std::string  score =
        fmt::format("{} {}/{} ({}.{})", GetTeamAbbreviation(innings.teamId_Batting), innings.TotalRuns, innings.TeamWickets,
                    innings.TeamBallsFaced / BallsPerOver, innings.TeamBallsFaced % BallsPerOver);
    return match->isSuperOverInProgress ? Language::Get().TranslateWords("SUPER OVER") + " " + score : score;
}

// For its card. Empty if no match of that kind is saved.
std::string DescribeSavedMatch(const MatchKind& kind)
{
    // LoadMatch searches for the current kind of match, so this changes the kind and then restores it.
    GameManager&    game   = *GameManager::Instance();
    const MatchKind before = game.GetMatchKind();
    game.SetMatchKind(kind);

    std::string words;
    if (const auto entry = GamePrefsManager::Instance().Load<GameEntryPrefs>({ .match = kind }); entry && entry->isMatchActive)
    {
        words = DescribeSavedScore();
        if (words.empty())
            words = fmt::format("{} v {}", GetTeamAbbreviation(entry->userTeam), GetTeamAbbreviation(entry->opponentTeam));
    }
    game.SetMatchKind(before);
    return words;
}

void EnterSingleMatch(const MatchKind& kind)
{
    GameManager& game = *GameManager::Instance();
    game.SetMatchKind(kind);
    game.Initialize(false, {}, false);
    GameDataReader::Instance().InitSingleMatchInfo(kind.gameMode);

    const auto chooseTeams = [] {
        UITeamSelection::ForgetLegendsVideo();
        GameManager::Instance()->LoadLevelAsync(Defines::SceneID::UI_TEAMSELECTION);
    };
    if (game.GetMatchEntry().isMatchActive)
        return OfferSavedMatch(chooseTeams);
    game.Reset();
    chooseTeams();
}

ModeEntry::Plan MakeCard(const SingleMatch& match)
{
    return { .card = match.card,
             .open = [&match](Orvel::UI::StateMachine&) { EnterSingleMatch(match.kind); },
             .getNote = [&match] { return DescribeSavedMatch(match.kind); },
             .getRibbon = [&match] { return std::string(DescribeSavedMatch(match.kind).empty() ? "" : "Resume"); } };
}

const ModeEntry s_QuickMatchCard(MakeCard(QuickMatch));
const ModeEntry s_TestMatchCard(MakeCard(TestMatch));
const ModeEntry s_SuperOverCard(MakeCard(SuperOver));
}

void OfferSavedMatch(std::function<void()> onNew, std::function<void()> onCancel)
{
    const auto resume    = [] { GameManager::Instance()->LoadLevelAsync(Defines::SceneID::GAMEPLAY); };
    const auto startAnew = [onNew = std::move(onNew)] {
        GameManager::Instance()->Initialize(false, {}, true);
        if (onNew)
            onNew();
    };
    ShowREsumePopup(resume, startAnew, std::move(onCancel), DescribeSavedScore());
}

SetUpFeatures GetSingleMatchFeatures()
{
    const GameManager& game = *GameManager::Instance();
    for (const SingleMatch* match : { &TestMatch, &SuperOver })
        if (game.GetGameMode() == match->kind.gameMode && game.GetMatchType() == match->kind.matchType)
            return match->features;
    return QuickMatch.features;
}
