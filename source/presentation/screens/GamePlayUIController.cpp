#include "presentation/screens/GamePlayUIController.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "presentation/screens/InGameState.h"
#include "presentation/screens/UIBatsmanSelection.h"
#include "presentation/screens/UIBowlerSelection.h"
#include "presentation/screens/UIInningsSummary.h"
#include "presentation/screens/UIMatchResult.h"
#include "presentation/screens/UIScoreCard.h"
#include "ui/SceneParts.h"
#include "ui/framework/HardwareBackButtonController.h"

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
        play->GetPresenters().screens = this;
}

void GamePlayUIController::OnDestroyStateMachine()
{
    Orvel::HardwareBackButtonController::Dispose();
}

void GamePlayUIController::ShowBlackBg(bool isShown)
{
    SetShown(blackBg, isShown);
}

void GamePlayUIController::ShowScoreCard(ScoreCardEvent, Resume done)
{
    m_Done = done;
    if (UIScoreCard* card = SwitchScreen<UIScoreCard>())
        card->ShowScoreCard(GamePlayController::Instance()->GetFlow().GetStoppage());
}

void GamePlayUIController::ShowSummary(Resume done)
{
    m_Done = done;
    SwitchScreen<UIInningsSummary>();
}

void GamePlayUIController::ShowSelection(Resume done)
{
    m_Done = done;
    if (GamePlayController::Instance()->GetIsUserBatting())
        SwitchScreen<UIBatsmanSelection>();
    else
        SwitchScreen<UIBowlerSelection>();
}

void GamePlayUIController::ShowPlay()
{
    if (!CheckIsCurrentState<InGameState>())
        SwitchScreen<InGameState>();
}

void GamePlayUIController::ShowResult()
{
    SwitchScreen<UIMatchResult>();
}
