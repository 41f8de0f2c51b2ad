#include "frontend/menu/MainMenuStateMachine.h"

#include "core/events/EventManager.h"
#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/GameDataReader.h"
#include "engine/app/Engine.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "frontend/highlights/HighlightsMenuView.h"
#include "frontend/menu/HomePanelView.h"
#include "match/statistics/PlayerStatsManager.h"
#include "presentation/replays/HighlightsManager.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/framework/HardwareBackButtonController.h"
#include "ui/popup/PopupBuilder.h"
#include "user/home/ModeEntry.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

REFLECT(Orvel::UI::MainMenuStateMachine)
{
    Base<Orvel::UI::StateMachine>();
    FIELD(m_EnableHomePanelDefault);
}

namespace Orvel::UI
{
namespace
{
// From the first splash until the menu can be used.
void ReportLoading(GameManager& game)
{
    if (!std::exchange(game.isSplashLoadingInIt, false))
        return;
    const float now = static_cast<float>(Clock::Get().GetRealSeconds());
    AnalyticsEvent::Instance().SplashLoadingComplete(fmt::format("{}", now - game.buttonClickedTimeStamp));
}

// The cards and careers of the last match's sides must not turn up in the next one.
void ForgetLastMatchsPlayers()
{
    if (RankedDataUpdater::IsIntanceCreated())
        RankedDataUpdater::Instance().DestroyInstance();
    if (PlayerStatsManager::IsIntanceCreated())
        PlayerStatsManager::Instance().DestroyInstance();
}
}

void MainMenuStateMachine::OnStart()
{
    // Only a menu that was started by itself, without the scenes before it, lacks its tables.
    if (GameDataReader& tables = GameDataReader::Instance(); tables.m_allPlayersDetailsDict.empty())
        tables.LoadData();
    InitializeStateMachine();
    if (GameManager* game = GameManager::Instance())
    {
        game->SetTimeScale(1);  // a match that was left in its pause menu stood still
        ReportLoading(*game);
    }
    EventManager::StartListening(GameEvents::SWITCH_TO_SINGLEPLAYER, this, &MainMenuStateMachine::SwitchToSinglePlayerHandler);
    if (m_EnableHomePanelDefault)
        SwitchScreen<HomePanelView>();
    ForgetLastMatchsPlayers();
    SwitchStatesAccordingToTheirPreviousMatchType();
}

// Each mode knows whether the player is coming back from it.
void MainMenuStateMachine::SwitchStatesAccordingToTheirPreviousMatchType()
{
    // Each mode sets its own kind when it is entered. Until then clothes and squads are those of an ordinary match.
    GameManager&    game = *GameManager::Instance();
    const MatchKind last = game.GetMatchKind();
    game.SetMatchKind({});
    for (const ModeEntry::Plan& mode : ModeEntry::GetAll())
        if (mode.onMenuLoaded)
            mode.onMenuLoaded(*this, last);
    if (HighlightsManager::TakeSwitchToHighlightsMenu())
    {
        game.Reset();
        SwitchState<HighlightsMenuView>();
    }
}

void MainMenuStateMachine::OnExitStateMachine()
{
    PopupBuilder::ShowQuitAppPOpup([] { Engine::Get().Quit(); });  // also when the menu has gone meanwhile
}

// An online match was given up. A guided tour is not interrupted.
void MainMenuStateMachine::SwitchToSinglePlayerHandler()
{
    GameManager* game = GameManager::Instance();
    if (!game || game->isFTUEPlaying)
        return;
    const FTUEState step = game->GetUserProfile().multiplayerFTUEState;
    if (step < FTUEState::Multiplayer_WelcomeScreen || step > FTUEState::Multiplayer_1V1)
        SwitchScreen<HomePanelView>();
}

void MainMenuStateMachine::OnDestroyStateMachine()
{
    HardwareBackButtonController::Dispose();
    EventManager::StopListening(GameEvents::SWITCH_TO_SINGLEPLAYER, this, &MainMenuStateMachine::SwitchToSinglePlayerHandler);
}
}
