/*
 * Ties a match to the tournament run that is being played. When the mode joins a match, the story
 * of the current tournament type may add its scenes, and a handler waits for the match to begin;
 * it then reads the run to tell the cut scenes whether to show the trophy. Afterwards SaveProgress
 * passes the result to Tournaments, which may name a champion, and the player goes to the
 * tournament menu.
 */
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/Settlement.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/TournamentStory.h"
#include "modes/tournaments/Tournaments.h"
#include "presentation/cutscenes/CutScenesController.h"
#include "user/manager/GameManager.h"

namespace
{
// The trophy is shown before the player's first match and before his final.
bool GetIsTrophyOnShow(const TournamentPrefs& run)
{
    const auto isUsers = [&](const TournamentFactory::Match& fixture) {
        return TournamentFactory::GetIsPlaying(fixture, run.userTeam);
    };
    const auto first = std::ranges::find_if(run.fixtures, isUsers);
    // An empty list of fixtures ends at the first condition, so back() is never called on it. A
    // tied first match counts as played, because MATCH_TIE (-2) differs from NOT_DECIDED (-1).
    return first == run.fixtures.end() || first->winner == TournamentFactory::NOT_DECIDED ||
           (isUsers(run.fixtures.back()) && TournamentFactory::GetIsDue(run.fixtures.back()));
}

// A match of the tournament that MatchKind::tournamentType names.
class TournamentMode : public MatchMode
{
    void Join(GamePlayController& play) override
    {
        Tournaments::Instance().isLastGameSeen = true;
        const TournamentStory::Plan* story     = TournamentStory::Find(GameManager::Instance()->GetMatchKind().tournamentType);
        if (story && story->onMatchJoined)
            story->onMatchJoined(play);
        MatchEvents::Get().onMatchBegun.Add(play, [](const MatchInfo&) {
            const TournamentPrefs* run    = Tournaments::Instance().GetRun();
            CutScenesController*   scenes = CutScenesController::Instance();
            if (run && scenes)
                scenes->SetIsTrophyOnShow(GetIsTrophyOnShow(*run));
        });
    }

    void SaveProgress(const MatchInfo& match, const Settlement& settlement) override
    {
        // The trophy is only shown with a team that wins it in this match.
        const int champion = Tournaments::Instance().RecordMatch(match, settlement.result);
        // RecordMatch returns -1 unless one of the two sides has won the title with this match.
        if (CutScenesController* scenes = CutScenesController::Instance(); scenes && champion >= 0)
            scenes->SetTrophyWinner(champion);
    }

    Defines::SceneID GetSceneAfterMatch() const override { return Defines::SceneID::UI_TOURNAMENT_MENU; }
};

// The mode registers itself while this constant is initialised, so no other code has to name the
// class.
const bool IsTournamentModeRegistered =
    RegisterMatchMode(Defines::GameMode::TOURNAMENT, [] { return std::make_unique<TournamentMode>(); });
}
