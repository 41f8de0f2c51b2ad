#pragma once

#include "core/defines/CameraDefines.h"
#include "engine/Handle.h"
#include "engine/Random.h"
#include "engine/scenes/Component.h"
#include "engine/time/RoutineId.h"
#include "presentation/cameras/FieldingCameraChoice.h"

#include <memory>
#include <vector>

class BowlerCameraController;
class GameObject;
class ReplayCamType;
class Routine;
class VirtualCamera;
struct BallOutcome;
struct BallPlayed;
struct FieldingCameraDataHolder;

// Every view of a match is chosen here: one of the virtual cameras below its object, by the kind of view. Nobody else switches
// them.
class ReplayCameraController : public Component
{
    REFLECTED(ReplayCameraController);

public:
    // Of several cameras with that view, the first. `target` is what it looks at; none: what its file says.
    void ActivateCamera(Defines::ReplayCameraType type, GameObject* target = nullptr);
    void DeActivateAll();  // somebody else films

    VirtualCamera*            CurrentCamera() const { return m_CurrentCamera.Get(); }
    Defines::ReplayCameraType CurrentCamType() const { return currentCamType; }  // the latest, also when it is off again
    BowlerCameraController*   GetBowlerCameraController() const;
    void                      setLookTarget(GameObject* target);

    // The ball was hit and will be fielded there: in a moment a camera follows it.
    void ActivateFieldingCamera(const FieldedBall& ball);
    void ResetFielderList();  // the next ball

    // A wicket: who has taken it, or none, and then the stumps. What happens now is seen to its end.
    void ShowWicket(GameObject* taker);

protected:
    void OnCreate() override;

private:
    void    OnActorsPlaced();
    void    OnBallPlayed(const BallPlayed& ball);
    void    OnBallDead(const BallOutcome& ball);
    void    SwitchLater(Defines::ReplayCameraType view, float delay, GameObject* faced = nullptr);
    Routine SwitchAfter(Defines::ReplayCameraType view, float delay, Handle<GameObject> faced);
    void    showCameraFacingTransform(const Transform& who);

    std::vector<Handle<ReplayCamType>>        cameras;
    Handle<VirtualCamera>                     m_CurrentCamera;
    Defines::ReplayCameraType                 currentCamType = Defines::ReplayCameraType::None;
    std::shared_ptr<FieldingCameraDataHolder> fieldingCameraData;
    RoutineId                                 m_NextSwitch = RoutineId::None;
};
