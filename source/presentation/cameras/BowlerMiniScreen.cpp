/*
 * Switches an inset camera on and off each frame, and keeps it on the bowler's side with the
 * bowler as its target. The inset is wanted only while the virtual camera on this object is the
 * live one, before the ball is released, outside replays and while the controls aren't hidden.
 */
#include "presentation/cameras/BowlerMiniScreen.h"

#include "engine/animation/CameraBrain.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/drawing/Camera.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/ball/Ball.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchVisibility.h"
#include "presentation/cameras/CameraLookat.h"
#include "presentation/cameras/CameraSubjects.h"

REFLECT(BowlerMiniScreen)
{
    FIELD(cameraBowlerScreen);
}

bool BowlerMiniScreen::GetIsWanted() const
{
    const GamePlayController* play  = GamePlayController::Instance();
    const Ball*               ball  = play ? play->GetBallController() : nullptr;
    const Camera*             main  = Camera::GetMain();
    const CameraBrain*        brain = main ? main->GetComponent<CameraBrain>() : nullptr;
    return ball && !ball->GetIsBallReleased() && !play->GetIsReplay() && !play->GetVisibility().GetIsHidden(Sight::Controls) &&
           brain && brain->GetLive() == GetComponent<VirtualCamera>();
}

void BowlerMiniScreen::OnFrame()
{
    CameraLookat* inset = cameraBowlerScreen.Get();
    if (!inset)
        return;
    inset->GetGameObject().SetActive(GetIsWanted());

    Vector3 place = inset->GetTransform().GetPosition();
    // Changes only the sign: an x of -3 becomes 3 for side 1, and the distance stays.
    place.x       = std::copysign(place.x, GetSideX(CameraSide::BowlersSide));
    inset->GetTransform().SetPosition(place);
    // Tried again each frame until a bowler is found.
    if (!inset->GetTarget())
        inset->SetTarget(FindCameraSubject(CameraSubject::Bowler));
}
