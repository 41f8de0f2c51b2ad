#include "presentation/screens/GamePlayUIController.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/Scoring.h"
#include "presentation/screens/InGameState.h"
#include "presentation/screens/UIBatsmanSelection.h"
#include "presentation/screens/UIBowlerSelection.h"
#include "presentation/screens/UIInningsSummary.h"
#include "presentation/screens/UIScoreCard.h"
#include "ui/SceneParts.h"
#include "ui/framework/HardwareBackButtonController.h"
#include "user/manager/GameManager.h"

REFLECT(GamePlayUIController)
{
    Base<Orvel::UI::StateMachine>();
    FIELD(blackBg);
}

void GamePlayUIController::OnStart()
{
    InitializeStateMachine();
    if (!CurrentState())
        SwitchScreen<InGameState>();
    if (GamePlayController* play = GamePlayController::Instance())
        play->onStoppage.Add(this, &GamePlayUIController::OnStoppage);
}

void GamePlayUIController::OnDestroyStateMachine()
{
    Orvel::HardwareBackButtonController::Dispose();
}

void GamePlayUIController::ShowBlackBg(bool isShown)
{
    SetShown(blackBg, isShown);
}

void GamePlayUIController::OnStoppage(Stoppage stoppage)
{
    const MatchInfo&   match   = *GamePlayController::Instance()->GetMatchInfo();
    const InningsData& innings = match.GetInnings();
    const Moment       moment{ match.currentInningsIndex, innings.TeamBallsFaced, innings.TeamWickets };
    const bool         hasBegun  = innings.TeamBallsFaced > 0 || innings.TotalRuns > 0 || innings.TeamWickets > 0;
    const bool         isCardDue = hasBegun && moment != std::exchange(m_LastCard, moment);
    UIScoreCard*       card      = isCardDue ? SwitchScreen<UIScoreCard>() : nullptr;
    if (card)
        card->ShowScoreCard(stoppage);
    else if (stoppage >= Stoppage::Rain)
        SwitchScreen<UIInningsSummary>();
    else
        ShowPlayerSelectionScreen();
}

void GamePlayUIController::ShowPlayerSelectionScreen()
{
    const MatchInfo& match = *GamePlayController::Instance()->GetMatchInfo();
    GameManager*     game  = GameManager::Instance();
    if (game && std::exchange(game->skipsFirstSelection, false))
        EndStoppage(false);
    else if (match.GetIsUserBatting() && !match.isBatsmanSelected && GetNextBatsman(match) >= 0)
        SwitchScreen<UIBatsmanSelection>();
    else if (!match.GetIsUserBatting() && !match.isBowlerSelected)
        SwitchScreen<UIBowlerSelection>();
    else
        EndStoppage(false);
}

void GamePlayUIController::EndStoppage(bool isFollowOn)
{
    GamePlayController& play = *GamePlayController::Instance();
    play.EndStoppage(isFollowOn);
    // Else the next screen has come already.
    if (GetStoppage(*play.GetMatchInfo()) == Stoppage::None)
        SwitchScreen<InGameState>();
}
