#include "core/defines/MatchSettings.h"
#include "core/scenes/SceneLoader.h"
#include "data/tables/GameDataReader.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Type.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchSetup.h"
#include "modes/tournaments/Leaders.h"
#include "modes/tournaments/TournamentStory.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/worldcup/PostmatchConfHandler.h"
#include "user/manager/GameManager.h"

// The story around the matches of a world cup: first the selectors and the flight; before each match the trip to its stadium
// and a press conference, and another one after it.
namespace
{
using Orvel::UI::LoadingScreenType;
using Orvel::UI::SceneLoader;

bool GoToRoundTable(Defines::SceneID)
{
    // If the squad is chosen, or a match was set up without one, the selectors' scene isn't needed.
    const TournamentPrefs& run = GetShownRun();
    if (!run.worldCupProbables.empty() || run.activeFixture >= 0 ||
        TournamentFactory::GetTeamRecord(run, run.userTeam).played > 0)
        return false;
    Preferences::Get().SetInt("WorldCupTeam", run.userTeam);
    SceneLoader::Instance().LoadScene(Defines::SceneID::UI_WC19_ROUNDTABLE, LoadingScreenType::Default);
    return true;
}

bool TravelToMatch(Defines::SceneID)
{
    const GameManager&   game  = *GameManager::Instance();
    const MatchSettings* match = game.GetMatchSettings();
    const std::string    tag   = match ? ToText(static_cast<StadiumTags>(match->stadium)) : "";
    Preferences::Get().SetText("StadiumAlloted", tag.substr(tag.rfind('_') + 1));
    SceneLoader::Instance().LoadScene(Defines::SceneID::UI_WC19_UK_VIEW, LoadingScreenType::Default);
    return true;
}

void InvitePress(GamePlayController& play)
{
    play.GetStages().Add(Stage::MatchEnd, play, &PostmatchConfHandler::Begin);
}

const std::vector<TournamentType> WorldCups{ TournamentType::WORLD_CUP_2011, TournamentType::WORLD_CUP_2015,
                                             TournamentType::WORLD_CUP_2019, TournamentType::T20_WORLD_CUP_2022,
                                             TournamentType::WORLD_CUP_2023 };

// Only the fifteen chosen players can play for the user's team.
std::optional<std::vector<PlayerDetails>> FindTravellers(const MatchTerms& match, int team)
{
    if (!match.GetIsMode(Defines::GameMode::TOURNAMENT) || std::ranges::count(WorldCups, match.kind.tournamentType) == 0)
        return {};
    const TournamentPrefs* run = Tournaments::Instance().GetRun();
    if (!run || team != run->userTeam || run->worldCupProbables.empty())
        return {};
    std::vector<PlayerDetails> squad = GameDataReader::Instance().LoadPlayerDetails(team, true);
    std::erase_if(squad, [run](const PlayerDetails& player) { return !std::ranges::count(run->worldCupProbables, player.ID); });
    return squad;
}

const bool AreTravellersRegistered = RegisterSquads(&FindTravellers);

const TournamentStory s_WorldCup({
    .types         = WorldCups,
    .onEntered     = &GoToRoundTable,
    .onSquadChosen = &TravelToMatch,
    .onMatchJoined = &InvitePress,
});
}
