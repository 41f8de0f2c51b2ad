#include "presentation/scoreboard/LiveImage.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/UiRect.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchVisibility.h"
#include "user/manager/GameManager.h"

REFLECT(LiveImage)
{}

namespace
{
std::string_view ChooseLiveImage(const GameManager& game)
{
    if (game.GetMatchTerms().isHighlightMatch)
        return "";
    if (game.isTournament() && game.GetMatchKind().tournamentType == TournamentType::ASIA_CUP_2023)
        return "Asia_Cup_Live_Image";
    if (game.isTournament() && game.GetMatchKind().tournamentType == TournamentType::WORLD_CUP_2023)
        return "World_Cup_Live_Image";
    const GamePlayController* play  = GamePlayController::Instance();
    const MatchInfo*          match = play ? play->GetMatchInfo() : nullptr;
    return match && match->GetIsSuperOver() ? "Super_Over_Live_Image" : "";
}
}

void LiveImage::OnStart()
{
    MatchEvents::Get().onBookChanged.Add(*this, [this](const MatchInfo&) { DisplayLiveImage(); });
    if (const GamePlayController* play = GamePlayController::Instance())
    {
        play->GetVisibility().Attach(Sight::LiveBadge, GetGameObject());
        play->GetVisibility().onChanged.Add(this, &LiveImage::Place);
    }
    Place();
    DisplayLiveImage();
}

void LiveImage::DisplayLiveImage()
{
    const GameManager* game = GameManager::Instance();
    for (GameObject* badge : GetGameObject().GetChildren())
        badge->SetActive(game && badge->GetName() == ChooseLiveImage(*game));
}

// In scenes and replays the badge is in the corner. During play the pause button and the bowler's controls are there, so it
// moves below the score bar's notes.
void LiveImage::Place()
{
    constexpr Vector2         TopLeft{ 0, 1 }, TopRight{ 1, 1 }, BelowNotes{ 520, -206 }, InCorner{ -96, -44 };
    const GamePlayController* play = GamePlayController::Instance();
    const bool                isInPlay =
        play && !(play->GetVisibility().GetIsHidden(Sight::ScoreBar) && play->GetVisibility().GetIsHidden(Sight::PauseButton));
    UiRect&       rect   = UiRect::Of(GetGameObject());
    const Vector2 corner = isInPlay ? TopLeft : TopRight;
    rect.SetAnchors(corner, corner);
    rect.SetPivot(corner);
    rect.SetPosition(isInPlay ? BelowNotes : InCorner);
}
