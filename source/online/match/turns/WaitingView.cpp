#include "online/match/turns/WaitingView.h"

#include "engine/animation/VirtualCamera.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchVisibility.h"
#include "online/match/MatchLink.h"
#include "presentation/cutscenes/CutScenesController.h"
#include "presentation/screens/CameraMove.h"
#include "presentation/screens/GamePlayUIController.h"

REFLECT(WaitingView)
{}

namespace
{
constexpr float SettleSeconds = 0.2f;  // waits a moment, because a scene may begin

bool GetIsScreenShown()
{
    const GamePlayUIController* screens = GamePlayUIController::Instance();
    return screens && screens->GetIsScreenOpen();
}
}

bool WaitingView::GetIsDue() const
{
    const GamePlayController*  play   = GamePlayController::Instance();
    const MatchInfo*           match  = play ? play->GetMatchInfo() : nullptr;
    const CutScenesController* scenes = CutScenesController::Instance();
    if (GetIsScreenShown())
        return false;
    // The others are only a little late for a scene, so it follows the last picture directly. Behind a screen there is none.
    if (scenes && scenes->GetIsAwaited())
        return m_View || m_IsAfterScreen;
    if (!match || play->GetIsReplay() || (scenes && scenes->CurrentCutSceneID() != CutSceneID::kNone))
        return false;
    const Drivers drivers = play->GetDrivers();
    return (!match->isBatsmanSelected && drivers.striker == Driver::Remote) ||
           (!match->isBowlerSelected && drivers.field == Driver::Remote);
}

void WaitingView::OnLateFrame()
{
    const MatchLink* link       = GetComponent<MatchLink>();
    const bool       isEntering = link && link->GetIsAwaitingEntry();  // at that point there is no score, and nothing to pause
    m_DueSeconds                = GetIsDue() ? m_DueSeconds + Clock::Get().GetUnscaledFrameSeconds() : 0;
    const float settleSeconds   = m_View || m_IsAfterScreen ? 0 : SettleSeconds;
    if (const bool isShown = isEntering || m_DueSeconds > settleSeconds; isShown != static_cast<bool>(m_View))
        Show(isShown);
    m_IsAfterScreen = GetIsScreenShown();
}

void WaitingView::Show(bool isShown)
{
    constexpr float FieldOfViewDegrees = 46;

    const GamePlayController* play = GamePlayController::Instance();
    if (play)
        play->GetVisibility().Hide(*this, isShown ? Sight::ForCutScenes : Sight::None);
    if (GameObject* view = m_View.Get(); view && !isShown)
        view->Destroy();
    m_View = nullptr;
    if (!isShown)
        return;
    m_View = &GameObject::Create("WaitingView");
    m_View.Get()->Add<VirtualCamera>().SetFieldOfView(FieldOfViewDegrees);
    m_View.Get()->Add<CameraMove>();
}
