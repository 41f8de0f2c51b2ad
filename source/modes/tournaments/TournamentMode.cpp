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
        Tournaments& tournaments = Tournaments::Instance();
        tournaments.RecordMatch(match, settlement.result);

        // Only who lifts the cup in this match is shown with it.
        const TournamentPrefs* run = tournaments.GetRun();
        if (CutScenesController* scenes = CutScenesController::Instance();
            scenes && run && run->tournamentWinner >= 0 && run->tournamentWinner == settlement.result.winner)
            scenes->SetTrophyWinner(run->tournamentWinner);
    }

    Defines::SceneID GetSceneAfterMatch() const override { return Defines::SceneID::UI_TOURNAMENT_MENU; }
};

const bool IsTournamentModeRegistered =
    RegisterMatchMode(Defines::GameMode::TOURNAMENT, [] { return std::make_unique<TournamentMode>(); });
}
