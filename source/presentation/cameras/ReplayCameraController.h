#pragma once

#include "core/defines/CameraDefines.h"
#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <optional>
#include <vector>

class GameObject;
class ReplayCamType;
class VirtualCamera;

// Switches between the match's cameras, which are the objects below its own, and keeps the live one on the ball: through the
// hands that take it, and over to the spider camera when it leaves the square. Which camera to cut to is decided by LiveCoverage,
// or by whoever shows a replay.
class ReplayCameraController : public Component
{
    REFLECTED(ReplayCameraController);

public:
    static ReplayCameraController* Instance() { return s_Instance.Get(); }  // none outside a match scene

    // Call it with the actors in their places: they decide on which side a camera stands. `target` replaces the camera's usual
    // first subject.
    void ActivateCamera(Defines::ReplayCameraType type, GameObject* target = nullptr);
    void setLookTarget(GameObject* target);

    VirtualCamera*            CurrentCamera() const;                             // none while nothing films
    Defines::ReplayCameraType CurrentCamType() const { return currentCamType; }  // the latest, also when it is off again

    // Whether a cut there would leave something running to the same side of the picture.
    bool GetKeepsDirection(Defines::ReplayCameraType next, Vector3 place, Vector3 way) const;

    bool GetLingersOnHit(Defines::ReplayCameraType type) const;

    // Close views, each from where nobody is in the way.
    void showCameraFacingTransform(GameObject& person);
    void ShowBallArriving(Defines::ReplayCameraType type, Vector3 from, Vector3 at);  // from behind whoever takes it there
    void ShowAppeal();                                                                // the bowler's, as the umpire sees it

    Listeners<> onSwitched;

protected:
    void OnCreate() override;
    void OnStep() override;

private:
    ReplayCamType*         FindCamera(Defines::ReplayCameraType type) const;
    std::optional<Vector3> GetEye() const;  // of the live camera

    void Listen();
    void SwitchOff();
    void PlaceSpider(std::optional<Vector3> lastEye);
    void PlaceBesideWicket();
    void OnBallReleased();
    void SetBallSubjects(GameObject* carrier, GameObject* companion);
    void LeadToChase();
    void FollowBall();

    static inline Handle<ReplayCameraController> s_Instance;

    std::vector<Handle<ReplayCamType>> cameras;
    Handle<ReplayCamType>              currentCamera;
    Defines::ReplayCameraType          currentCamType    = Defines::ReplayCameraType::None;
    bool                               m_IsFollowingBall = false;

    Handle<GameObject> m_BallCarrier;    // none while the ball is on its own
    Handle<GameObject> m_BallCompanion;  // whom it is on its way to
    Handle<GameObject> m_RopeMark;
};
