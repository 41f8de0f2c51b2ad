#include "presentation/scoreboard/LiveImage.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/UiRect.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchVisibility.h"
#include "user/manager/GameManager.h"

REFLECT(LiveImage)
{}

namespace
{
std::string_view ChooseLiveImage(const GameManager& game)
{
    if (game.isHighlightMatch)
        return "";
    if (game.isTournament() && game.GetMatchKind().tournamentType == TournamentType::ASIA_CUP_2023)
        return "Asia_Cup_Live_Image";
    if (game.isTournament() && game.GetMatchKind().tournamentType == TournamentType::WORLD_CUP_2023)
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

void LiveImage::OnStart()
{
    m_Corner = UiRect::Of(GetGameObject()).GetPosition();
    if (const GamePlayController* play = GamePlayController::Instance())
    {
        play->GetVisibility().Attach(Sight::LiveBadge, GetGameObject());
        play->GetVisibility().onChanged.Add(this, &LiveImage::Place);
    }
    Place();
}

// In scenes and replays the badge is in the corner. During play the pause button and the bowler's controls are there, so it
// moves.
void LiveImage::Place()
{
    constexpr Vector2         AwayFromControls{ -404, -272 };
    const GamePlayController* play = GamePlayController::Instance();
    const bool                isInPlay =
        play && !(play->GetVisibility().GetIsHidden(Sight::ScoreBar) && play->GetVisibility().GetIsHidden(Sight::PauseButton));
    UiRect::Of(GetGameObject()).SetPosition(isInPlay ? m_Corner + AwayFromControls : m_Corner);
}
