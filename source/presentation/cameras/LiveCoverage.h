#pragma once

#include "core/defines/CameraDefines.h"
#include "engine/scenes/Component.h"
#include "engine/time/RoutineId.h"
#include "match/gameplay/MatchEvents.h"

#include <functional>
#include <memory>

class ReplayCameraController;
class Routine;
enum class Sight : unsigned;
struct FieldingCameraDataHolder;

// Chooses the cameras during a live ball; it stands on the object of the ReplayCameraController. It begins with the camera that
// the player has chosen, shows the whole field after the shot, and comes closer for the pick-up, the catch and the arrival of a
// throw. It does nothing in a replay, and a planned cut is cancelled if other code switches the camera.
class LiveCoverage : public Component
{
    REFLECTED(LiveCoverage);

public:
    // For a spectator of an online match: the chosen camera is then used for both sides.
    static inline bool isForSpectator = false;

    LiveCoverage();
    ~LiveCoverage() override;

    void setStartCamera();  // the one that the player has chosen for the time before a ball

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    template <class... Arguments>
    void ListenLive(Listeners<Arguments...>& event, void (LiveCoverage::*method)(Arguments...));

    void OnBallContact(const BallContact& contact);
    void OnBallPlayed(const BallPlayed& ball);
    void OnBallTaken(const BallFielded& taken);
    void OnBallThrown(const BallThrown& thrown);
    void OnAppeal(BattingStatus appeal);
    void OnBallDead(const BallOutcome& ball);
    void OnSwitched();

    void    PlanCloseView(float secondsSinceShot);
    void    PlanCutToStumps(float seconds);
    void    PlanCut(float seconds, std::function<void()> cut);  // replaces the last planned one
    void    DropCut();
    Routine CutAfter(float seconds, std::function<void()> cut);

    ReplayCameraController& GetCameras() const;

    std::unique_ptr<FieldingCameraDataHolder> fieldingCameraData, goProfieldingCameraData;

    RoutineId                 m_NextCut     = RoutineId::None;
    Defines::ReplayCameraType m_StartCamera = Defines::ReplayCameraType::None;
    ChasePlanned              m_Chase;
    bool                      m_IsBeforeRunUp = false;
    bool                      m_IsPlayed      = false;  // the ball has left the batsman
    bool                      m_IsViewSettled = false;  // after a body contact or an appeal no fielding camera follows
    bool                      m_IsHeldInField = false;  // a fielder other than the keeper has the ball
    Sight                     m_Hidden{};               // by the live view
};
