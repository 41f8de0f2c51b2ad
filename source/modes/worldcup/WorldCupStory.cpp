#include "core/scenes/SceneLoader.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Type.h"
#include "match/gameplay/GamePlayController.h"
#include "modes/tournaments/TournamentStory.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/worldcup/PostmatchConfHandler.h"
#include "user/manager/GameManager.h"

// What a world cup tells around its matches: the selectors' table and the flight, then before each match the trip to its ground and
// the press, and the press again after it.
namespace
{
using Orvel::UI::LoadingScreenType;
using Orvel::UI::SceneLoader;

bool GoToRoundTable(Defines::SceneID)
{
    Preferences::Get().SetInt("WorldCupTeam", Tournaments::Instance().GetRun()->userTeam);
    SceneLoader::Instance().LoadScene(Defines::SceneID::UI_WC19_ROUNDTABLE, LoadingScreenType::Default);
    return true;
}

bool TravelToMatch(Defines::SceneID)
{
    const GameManager& game = *GameManager::Instance();
    const std::string  tag  = game.matchSettings ? ToText(static_cast<StadiumTags>(game.matchSettings->stadium)) : "";
    Preferences::Get().SetText("StadiumAlloted", tag.substr(tag.rfind('_') + 1));
    SceneLoader::Instance().LoadScene(Defines::SceneID::UI_WC19_UK_VIEW, LoadingScreenType::Default);
    return true;
}

void InvitePress(GamePlayController& play)
{
    play.GetStages().Add(Stage::MatchEnd, play, &PostmatchConfHandler::Begin);
}

const TournamentStory s_WorldCup({
    .types         = { TournamentType::WORLD_CUP_2011, TournamentType::WORLD_CUP_2015, TournamentType::WORLD_CUP_2019,
                       TournamentType::T20_WORLD_CUP_2022, TournamentType::WORLD_CUP_2023 },
    .onEntered     = &GoToRoundTable,
    .onSquadChosen = &TravelToMatch,
    .onMatchJoined = &InvitePress,
});
}
