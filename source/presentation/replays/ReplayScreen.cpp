#include "presentation/replays/ReplayScreen.h"

#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchVisibility.h"
#include "match/gameplay/ReplayData.h"
#include "presentation/replays/ReplayChoice.h"
#include "presentation/replays/ReplayManager.h"
#include "presentation/screens/UIPauseInterruptPopup.h"
#include "ui/SceneParts.h"

REFLECT(ReplayScreen)
{
    HookOrder(-2);  // before the match, so that its next part begins in the frame in which the replay ends
    FIELD(m_ReplayPanel);
    METHOD(Skip);
}

void ReplayScreen::OnStart()
{
    if (const GamePlayController* play = GamePlayController::Instance())
        play->GetPresenters().replays = this;
}

void ReplayScreen::ShowReplay(const ReplayData& record, Resume done)
{
    const TransitionId transition = ChooseReplayTransition(record.outcome);
    if (transition == TransitionId::None)
        return done();

    GamePlayController::Instance()->GetVisibility().Hide(*this, Sight::ForFillUpCams);
    TransitionController::showTransition(transition, [this, record, done] {
        GamePlayController::Instance()->GetVisibility().Restore(*this);
        m_Done = done;
        ReplayManager::Instance().startReplay(record);
        SetShown(m_ReplayPanel, true);
    });
}

void ReplayScreen::OnLateFrame()
{
    if (!m_Done)
        return;
    if (!ReplayManager::Instance().isReplay)
        End();
    else if (Input::Get().GetConfirmWentDown() && !UIPauseInterruptPopup::GetIsOpen())
        Skip();
}

void ReplayScreen::Skip()
{
    GamePlayController::Instance()->GetFlow().SkipShow();
    End();
}

void ReplayScreen::End()
{
    ReplayManager::Instance().stopReplay();
    SetShown(m_ReplayPanel, false);
    if (const std::optional<Resume> done = std::exchange(m_Done, {}))
        (*done)();
}
