#include "match/umpiring/ClearView.h"

#include "engine/animation/CameraBrain.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/drawing/Camera.h"
#include "engine/reflection/Reflect.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchVisibility.h"

REFLECT(ClearView)
{
    HookOrder(1001);  // after the camera's brain, so that no frame shows them
}

void ClearView::OnLateFrame()
{
    const Camera*      main  = Camera::GetMain();
    const CameraBrain* brain = main ? main->GetComponent<CameraBrain>() : nullptr;
    SetLive(brain && brain->GetLive() == GetComponent<VirtualCamera>());
}

void ClearView::OnDisable()
{
    SetLive(false);
}

void ClearView::SetLive(bool isLive)
{
    constexpr Sight Players = Sight::Batsmen | Sight::Bowler | Sight::Keeper | Sight::Fielders;

    GamePlayController* play = GamePlayController::Instance();
    if (play && std::exchange(m_IsLive, isLive) != isLive)
        play->GetVisibility().Hide(*this, isLive ? Players : Sight::None);
}
