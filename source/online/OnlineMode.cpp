#include "core/events/EventManager.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchMode.h"
#include "online/match/MatchLink.h"
#include "online/match/RoleOwners.h"
#include "online/match/turns/FieldClock.h"
#include "online/match/turns/JoinTurns.h"
#include "online/match/turns/OnlinePause.h"
#include "online/match/turns/ScenesInStep.h"
#include "online/match/turns/TurnTimers.h"
#include "online/match/turns/WaitingView.h"
#include "online/results/MatchConcluder.h"
#include "online/session/MLManager.h"
#include "online/spectate/SpectateView.h"
#include "presentation/cameras/LiveCoverage.h"
#include "ui/framework/ResuableUIContainer.h"

namespace
{
// A match between players on several devices.
class OnlineMode : public MatchMode
{
public:
    ModeFeatures GetFeatures() const override
    {
        return { .isSaved          = false,
                 .hasReplays       = false,  // the other player would have to wait
                 .hasPlayerScenes  = false,
                 .hasFillUpScenes  = false,
                 .hasOverEndGraphs = false,
                 .hasResultScreen  = false,
                 .hasMatchRewards  = false,
                 .hasAutoPlay      = false };
    }
    void Join(GamePlayController& play) override
    {
        const bool isSpectating      = MLManager::Instance().GetIsSpectating();
        LiveCoverage::isForSpectator = isSpectating;
        play.isPlayedByComputer      = isSpectating;  // a watched match doesn't count for the player's career
        if (isSpectating)
            Orvel::UI::SpectateView::Join(play);
        else
            play.GetGameObject().Add<MatchConcluder>().Join(play);  // first: it reports the result to the server
        m_Link = &play.GetGameObject().Add<MatchLink>();
        m_Link.Get()->Join(play);
        if (isSpectating)  // spectators have no turns, and don't use buffs
        {
            play.GetGameObject().Add<TurnTimers>().Join(play);
            play.GetGameObject().Add<WaitingView>();
            play.GetGameObject().Add<OnlinePause>();
            play.GetGameObject().Add<FieldClock>();
            play.GetGameObject().Add<ScenesInStep>();
        }
        else
            JoinTurns(play);
        EventManager::TriggerEvent(GameEvents::ON_MATCH_STARTED);
    }

    void PrepareMatch(MatchInfo& match) override
    {
        if (MatchLink* link = m_Link.Get())
            link->GoOnWith(match);
    }

    // A spectator can't hold up the players: the pause button leads him out of the match.
    bool AskForPause() override
    {
        if (!LiveCoverage::isForSpectator)
            return GamePlayController::Instance()->GetComponent<OnlinePause>()->AskForPause();
        ResuableUIContainer::Get<Orvel::UI::SpectateView>()->AskToLeave();
        return false;
    }

    void AdjustDrivers(Drivers& drivers) const override
    {
        if (const MatchInfo* match = GamePlayController::Instance()->GetMatchInfo())
            drivers = GetSeatDrivers(*match, MLManager::Instance().GetSeats());
    }

    Defines::SceneID GetSceneAfterMatch() const override { return Defines::SceneID::MAIN_MENU; }

private:
    Handle<MatchLink> m_Link;
};

const bool s_IsRegistered =
    RegisterMatchMode(Defines::GameMode::QUICK_MATCH, [] { return std::make_unique<OnlineMode>(); }, true);
}
