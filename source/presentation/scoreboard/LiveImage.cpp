#include "presentation/scoreboard/LiveImage.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "user/manager/GameManager.h"

REFLECT(LiveImage)
{}

namespace
{
std::string_view ChooseLiveImage(const GameManager& game)
{
    if (game.isTournament() && game.tournamentType == TournamentType::ASIA_CUP_2023)
        return "Asia_Cup_Live_Image";
    if (game.isTournament() && game.tournamentType == TournamentType::WORLD_CUP_2023)
        return "World_Cup_Live_Image";
    return game.GetGameMode() == Defines::GameMode::SUPER_OVER ? "Super_Over_Live_Image" : "";
}
}

void LiveImage::OnEnable()
{
    const GameManager* game = GameManager::Instance();
    for (GameObject* badge : GetGameObject().GetChildren())
        badge->SetActive(game && badge->GetName() == ChooseLiveImage(*game));
}
