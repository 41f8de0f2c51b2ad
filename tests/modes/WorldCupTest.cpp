/*
 * Tests the World Cup mode: the rules for its squad of fifteen, and the story scenes around it.
 * The squad tests call the rules directly, or put a squad into the run of the Tournaments
 * singleton and read it back through GetSquad. The story tests play scripts against scenes and
 * wait for the text, focus or object that has to follow.
 */
#include "engine/files/Preferences.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/MatchSetup.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/worldcup/PrematchConfHandler.h"
#include "modes/worldcup/SquadRules.h"
#include "tests/ExpectedError.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"

TEST(WorldCupSquad, HasFifteenPlayersWithFiveBowlersAndAKeeper)
{
    TestGame                         game;
    const std::vector<PlayerDetails> candidates = GetSquadCandidates(2);
    const std::vector<int>           squad      = GetRecommendedSquad(candidates);
    ASSERT_EQ(VerifySelection(candidates, squad), "");

    EXPECT_EQ(VerifySelection(candidates, { squad.begin(), squad.end() - 1 }), "YOU MUST SELECT EXACTLY 15 PLAYERS");
    // Takes the players for whom getIsOut holds out of a copy of the squad. That leaves fewer than
    // fifteen as well, yet the messages expected below name the missing role, so the roles have to
    // be checked before the number.
    const auto selectWithout = [&](auto getIsOut) {
        std::vector<int> rest = squad;
        for (const PlayerDetails& player : candidates)
            if (getIsOut(player))
                std::erase(rest, player.ID);
        return VerifySelection(candidates, rest);
    };
    EXPECT_EQ(selectWithout([](const PlayerDetails& player) { return player.BowlingSkill > 0; }),
              "MUST HAVE ATLEAST 5 BOWLERS IN THE SQUAD!");
    EXPECT_EQ(selectWithout([](const PlayerDetails& player) { return player.PlayerCategory == Defines::PlayerCategory::kWK; }),
              "MUST HAVE ATLEAST 1 WICKET-KEEPER IN THE SQUAD");
}

TEST(WorldCupSquad, OnlyItsFifteenCanPlay)
{
    TestGame     game;
    Tournaments& cups = Tournaments::Instance();
    cups.setTournamentType(TournamentType::WORLD_CUP_2023);
    TournamentPrefs& run  = *cups.GetRun();
    run.userTeam          = run.teamsInTournament.front();
    run.worldCupProbables = GetRecommendedSquad(GetSquadCandidates(run.userTeam));

    const GameManager& match = *GameManager::Instance();
    EXPECT_EQ(GetSquad(match.GetMatchTerms(), run.userTeam, true).size(), 15u);
    EXPECT_GT(GetSquad(match.GetMatchTerms(), run.teamsInTournament.back(), false).size(), 15u);

    // Ten can't fill a team of eleven, so GetSquad must fall back on the wider list, as the
    // opponent has it.
    run.worldCupProbables.resize(10);
    EXPECT_GT(GetSquad(match.GetMatchTerms(), run.userTeam, true).size(), 15u) << "an update has left too few of them";
}

TEST(WorldCupStory, AGameThatWasClosedAtTheRoundTableGoesBackToIt)
{
    TestGame     game;
    Tournaments& cups = Tournaments::Instance();
    cups.setTournamentType(TournamentType::WORLD_CUP_2023);
    TournamentPrefs& run = *cups.GetRun();
    run.userTeam         = run.teamsInTournament.front();
    // Started, but with no squad chosen here: from this state the resume button has to lead to the
    // round table.
    ASSERT_TRUE(cups.startTournament());
    EXPECT_TRUE(game.Play("scene UI_TournamentMenuScene\ntap ResumeButton\n"
                          "wait \"Fifteen seats on the plane, and eighteen people who deserve one.\" 30"));
}

TEST(WorldCupStory, TheRoundTableWaitsForAnAnswerAndLeavesTheKeysWhereTheyAre)
{
    TestGame game;
    game.LoadScene("RoundtableSceneCopy");
    // The focus must be on No both before and after the wait, so time alone may neither move it
    // nor close the question.
    EXPECT_TRUE(game.Play("tap Skip\nfocus Yes\nkey Right 2\nfocus No\nwait 15\nfocus No"));
}

TEST(WorldCupStory, ATripEndsWithThePressAlsoWithoutARouteOrWhenItIsSkipped)
{
    // Exactly one: none would mean that the press never came, two that it was opened twice.
    const auto getIsPressThere = [] { return GameObject::FindAll<PrematchConfHandler>().size() == 1; };
    for (const char* script : { "wait \"Greetings from\" 20", "tap Skip" })
    {
        TestGame            game;
        // Declared before the scene is loaded, so that it is in place when the unknown stadium is
        // looked up.
        const ExpectedError noRoute("Stadium name :Nowhere Not added to this scene!");
        Preferences::Get().SetText("StadiumAlloted", "Nowhere");
        game.LoadScene("UKTravelCutscene");
        EXPECT_TRUE(game.Play(script));
        EXPECT_TRUE(game.RunUntil(getIsPressThere, 30)) << script;
    }
}
