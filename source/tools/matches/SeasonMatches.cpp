/*
 * Makes a season's list of matches, each as a name, a function that starts it and perhaps a part
 * for the computer to play. Nothing starts while the list is made: all choices follow from the
 * season's number, and each entry keeps what it needs until its function is called. That function
 * fills the shared managers of the game, the tournaments, the tours or the career, and then loads
 * the match scene or hands over to the mode's own start. The managers keep their state between
 * entries, and a tournament's second match builds on its first, so the order of the list matters.
 */
#include "tools/matches/SeasonMatches.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/defines/MatchLaws.h"
#include "core/defines/SceneDefines.h"
#include "data/tables/ChallengeData.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/LegendaryCampaign.h"
#include "data/tables/TournamentData.h"
#include "engine/Random.h"
#include "modes/auction/AuctionFloor.h"
#include "modes/auction/AuctionLeague.h"
#include "modes/challenges/ChallengeStart.h"
#include "modes/legend/LegendMatch.h"
#include "modes/legend/LegendProgress.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/tours/TourManager.h"
#include "modes/tours/TourPlan.h"
#include "setup/options/Grounds.h"
#include "tools/matches/UnattendedMatch.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

using Defines::GameMode;
using Defines::MatchType;

namespace
{
constexpr int OversInATestDay = 90;

// The drawn number is used as an index, so this relies on Int leaving out its upper bound: three
// grounds allow 0, 1 and 2.
int DrawGround(Random& random)
{
    const std::vector<StadiumTags> grounds = ListGroundTags();
    return static_cast<int>(grounds[static_cast<std::size_t>(random.Int(0, static_cast<int>(grounds.size())))]);
}

// Over many seasons, each ground occurs with each difficulty, pitch and so on.
MatchSettings DrawSettings(int overs, Random& random)
{
    // Values in braces are evaluated in the order written. Another order of these lines would give
    // other matches for the same season.
    MatchSettings settings{ .overs             = overs,
                            .stadium           = DrawGround(random),
                            .stadiumMode       = random.Int(0, 2),
                            .pitchType         = static_cast<PitchType>(random.Int(0, 7)),
                            .maxOversPerBowler = GetOversPerBowler(overs),
                            .weatherCondition  = random.Int(0, 5) };
    settings.SetDifficulty(random.Int(0, 3));
    // Must follow SetDifficulty, because it copies the difficulty chosen there to batting and
    // bowling.
    settings.difficulty_batting = settings.difficulty_bowling = settings.difficulty;
    return settings;
}

// Takes the generator by value, so calling the same entry again draws the same teams and settings.
void BeginSingleMatch(GameMode mode, MatchType type, int overs, Random random)
{
    GameManager& game = *GameManager::Instance();
    game.SetMatchKind({ .gameMode = mode, .matchType = type });
    const auto [userTeam, opponentTeam] = DrawTeams(random);
    // The teams and settings must be in the manager before the scene is loaded, since the scene
    // gets no arguments.
    game.BeginMatch({ .userTeam      = userTeam,
                      .opponentTeam  = opponentTeam,
                      .matchSettings = DrawSettings(overs, random),
                      .isMatchActive = true });
    game.LoadLevelAsync(Defines::SceneID::GAMEPLAY);
}

// The player's next match of the current tournament.
void BeginFixture(Random& random)
{
    GameManager&                    game    = *GameManager::Instance();
    TournamentPrefs&                run     = *Tournaments::Instance().GetRun();
    // Needs a fixture of the user that is still to be played; value() throws if there is none.
    // Callers therefore come here only after startTournament has returned true.
    const std::size_t               index   = TournamentFactory::FindUserFixture(run).value();
    const TournamentFactory::Match& fixture = run.fixtures[index];
    // Set before Save, so that the saved tournament knows which fixture is being played.
    run.activeFixture                       = static_cast<int>(index);
    Tournaments::Instance().Save(game.GetMatchKind().tournamentType);
    game.SetMatchType(fixture.matchType);
    // A fixture's own length goes first, and the tournament's is used if it has none: with 0 in
    // the fixture and 2 in the tournament, 2 overs are played.
    MatchSettings settings = DrawSettings(fixture.overs > 0 ? fixture.overs : run.tournamentSettings.overs, random);
    if (fixture.matchType == MatchType::TEST_MATCH)
        settings.overs = OversInATestDay;
    // Replaces the ground that DrawSettings has drawn, because the tournament decides where a
    // fixture is played.
    settings.stadium = TournamentFactory::GetGround(run, index);
    game.BeginMatch({ .userTeam      = run.userTeam,
                      .opponentTeam  = fixture.Team1 == run.userTeam ? fixture.Team2 : fixture.Team1,
                      .matchSettings = settings,
                      .isMatchActive = true });
    game.LoadLevelAsync(Defines::SceneID::GAMEPLAY);
}

// Runs a whole auction without its screens: choose a team, let the other teams retain players,
// sell the rest, save. The book's state has to move along with these steps. If the league can't
// begin, nothing is changed here.
void HoldAuction(Random& random)
{
    AuctionLeague& league = AuctionLeague::Instance();
    if (!league.Begin())
        return;
    const std::vector<int> teams = league.GetTeams();
    league.ChooseTeam(teams[static_cast<std::size_t>(random.Int(0, static_cast<int>(teams.size())))]);
    AuctionBook& book = *league.GetBook();
    book.retainRandomPlayersForAI(random);
    book.setAuctionState(AuctionManager::Auction_State::Auction_InProgress);
    AuctionFloor(book, random).FinishAtOnce();
    book.setAuctionState(AuctionManager::Auction_State::TournamentStarted);
    league.Save();
}

// An auction chooses the user's team itself; for other types the run is reset first, and a team is
// drawn from those taking part. The settings are stored in the run, where BeginFixture finds the
// overs for fixtures without their own.
void BeginTournament(TournamentType type, int overs, Random random)
{
    Tournaments& tournaments = Tournaments::Instance();
    if (type == AuctionLeague::Type)
        HoldAuction(random);
    else
    {
        tournaments.setTournamentType(type);
        tournaments.ResetTournamentPrefs();
    }
    TournamentPrefs& run = *tournaments.GetRun();
    if (type != AuctionLeague::Type)
        run.userTeam =
            run.teamsInTournament[static_cast<std::size_t>(random.Int(0, static_cast<int>(run.teamsInTournament.size())))];
    run.tournamentSettings = DrawSettings(overs, random);
    if (tournaments.startTournament())
        BeginFixture(random);
}

// Continues the run that an earlier entry of the same type left behind. If that is finished, a new
// one begins with the same overs, which are read before the reset.
void GoOnWithTournament(TournamentType type, Random random)
{
    Tournaments::Instance().setTournamentType(type);
    // A crusade ends with the first defeat.
    if (Tournaments::Instance().GetCurrent().isTournamentFinished)
        return BeginTournament(type, Tournaments::Instance().GetRun()->tournamentSettings.overs, random);
    if (Tournaments::Instance().startTournament())
        BeginFixture(random);
}

// Plays one match of this format; the tour's other matches stay open.
void BeginTour(SeriesSequence format, Random random)
{
    // Indexed by the value of SeriesSequence, so the order here must be that of the enum, with
    // Test first.
    constexpr int Overs[] = { OversInATestDay, 50, 20 };

    Tournaments& tournaments = Tournaments::Instance();
    tournaments.setTournamentType(TournamentType::CAMPAIGN_MODE);
    tournaments.ResetTournamentPrefs();
    const auto [user, opponent] = DrawTeams(random);
    TourManager::Instance().Begin(user, opponent);
    _Tour_Prefs& tour = TourManager::Instance().GetTour();
    AddMatch(tour, format);
    AddMatch(tour, format);
    tour.Get(format).overs = Overs[static_cast<int>(format)];
    for (int& ground : tour.Get(format).stadiums)
        ground = DrawGround(random);
    TourManager::Instance().saveData();

    TournamentPrefs& run  = *tournaments.GetRun();
    run.userTeam          = user;
    run.teamsInTournament = { user, opponent };
    // The fixtures are made from the tour, so its matches, overs and grounds have to be complete
    // by now.
    if (tournaments.startTournament(MakeTourFixtures(tour)))
        BeginFixture(random);
}

// Any innings of the career, as if all earlier ones were finished.
void BeginLegendMatch(std::uint64_t season)
{
    const auto&                  eras = GameDataReader::Instance().mList_LegendaryCampaignData;
    // Steps through the eras first, then through the matches of each. With 3 eras, season 7 takes
    // era 1 (7 % 3) and match 2 of its list (7 / 3), wrapped to the list's length. The table must
    // be loaded, and not empty.
    const LegendaryCampaignData& era  = eras[season % eras.size()];
    const int                    id   = era.matchIDsList[season / eras.size() % era.matchIDsList.size()];

    LegendaryUserProgressionData progress = LoadLegendProgress();
    // try_emplace leaves an existing entry as it is, so progress already made in this match isn't
    // overwritten.
    progress.Find(era.campaignId)->legendaryMatchProgressions.try_emplace(id, LegendaryMatchProgression{ .matchId = id });
    SaveLegendProgress(progress);
    PlayLegendMatch(era.campaignId, id, LegendStart::Anew);
}

// Takes the challenges in turn and starts again after the last: with 10 of them, seasons 3 and 13
// play the same one.
void BeginChallenge(std::uint64_t season)
{
    const std::vector<ChallengeData>& challenges = GameDataReader::Instance().GetChallengesData();
    StartChallenge(challenges[season % challenges.size()].ChallengeNo, ChallengeStart::Anew);
}
}

std::vector<SeasonMatch> PlanSeason(std::uint64_t season)
{
    using enum SimulationType;
    using enum TournamentType;
    constexpr TournamentType Leagues[] = {
        IPL_2023,    T20_WORLD_CUP_2022,      IPL_2022,       ASIA_CUP_2023,  IPL_2021,      IPL_2013, CUSTOM, WORLD_CUP_2011,
        LEGENDS_CUP, PAKISTAN_PREMIER_LEAGUE, WORLD_CUP_2015, WORLD_CUP_2019, WORLD_CUP_2023
    };
    // Season 14 gives T20_WORLD_CUP_2022, as 14 % 13 is 1, and 50 overs below, as 14 % 3 is 2.
    const TournamentType     league = Leagues[season % std::size(Leagues)];
    const SeriesSequence     series = AllSeries[season % AllSeries.size()];
    constexpr int            Long[] = { 10, 20, 50 };
    const int                overs  = Long[season % std::size(Long)];
    Random                   random(season);
    std::vector<SeasonMatch> matches;
    // The generator is passed after the arguments in `with`, so each begin function must take it
    // last.
    const auto               add = [&](std::string name, std::optional<SimulationType> autoPlay, auto begin, auto... with) {
        // One number is drawn for each match when it is added. A match inserted in the middle
        // therefore changes the luck of those added after it.
        const Random luck(static_cast<std::uint64_t>(random.Int(0, 1 << 30)));
        matches.push_back({ std::move(name), [=] { begin(with..., luck); }, autoPlay });
    };
    const auto addSingle = [&](std::string name, GameMode mode, MatchType type, int length,
                               std::optional<SimulationType> autoPlay = {}) {
        add(std::move(name), autoPlay, &BeginSingleMatch, mode, type, length);
    };

    addSingle("Super over", GameMode::SUPER_OVER, MatchType::NORMAL, 1);
    addSingle("2 overs", GameMode::QUICK_MATCH, MatchType::NORMAL, 2);
    addSingle(fmt::format("{} overs", overs), GameMode::QUICK_MATCH, MatchType::NORMAL, overs, SIMULATE_FIVE_OVERS);
    addSingle("Test", GameMode::QUICK_MATCH, MatchType::TEST_MATCH, OversInATestDay, SIMULATE_END_OF_SESSION);
    add(ToText(league), std::nullopt, &BeginTournament, league, 2);
    // Has to stay behind the entry above, whose run it continues. Its name begins with that
    // entry's name, so choosing by that name selects both.
    add(ToText(league) + ", next match", std::nullopt, &GoOnWithTournament, league);
    add("Test Championship", SIMULATE_FULL_INNINGS_TEST, &BeginTournament, TEST_CHAMPIONSHIP, OversInATestDay);
    add(std::string("Tour, ") + GetLabel(series), series == SeriesSequence::Test ? SIMULATE_END_OF_DAY : SIMULATE_FULL_INNINGS,
        &BeginTour, series);
    matches.push_back({ "Legend", [season] { BeginLegendMatch(season); } });
    matches.push_back({ "Challenge", [season] { BeginChallenge(season); } });
    return matches;
}
