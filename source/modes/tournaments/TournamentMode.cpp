#include "match/gameplay/MatchMode.h"
#include "match/gameplay/Settlement.h"
#include "modes/tournaments/TournamentStory.h"
#include "modes/tournaments/Tournaments.h"
#include "presentation/cutscenes/CutScenesController.h"
#include "user/manager/GameManager.h"

namespace
{
// A match of the tournament that GameManager::tournamentType names.
class TournamentMode : public MatchMode
{
    void Join(GamePlayController& play) override
    {
        Tournaments::Instance().isLastGameSeen = true;
        const TournamentStory::Plan* story     = TournamentStory::Find(GameManager::Instance()->tournamentType);
        if (story && story->onMatchJoined)
            story->onMatchJoined(play);
    }

    void Settle(const MatchInfo& match, Settlement& settlement) override
    {
        // Only who lifts the cup in this match is shown with it.
        const int champion = Tournaments::Instance().RecordMatch(match, settlement.result);
        if (CutScenesController* scenes = CutScenesController::Instance(); scenes && champion >= 0)
            scenes->SetTrophyWinner(champion);
    }

    Defines::SceneID GetSceneAfterMatch() const override { return Defines::SceneID::UI_TOURNAMENT_MENU; }
};

const bool IsTournamentModeRegistered =
    RegisterMatchMode(Defines::GameMode::TOURNAMENT, [] { return std::make_unique<TournamentMode>(); });
}
