#pragma once

#include "core/defines/CameraDefines.h"
#include "engine/scenes/Component.h"
#include "engine/time/RoutineId.h"
#include "match/gameplay/MatchEvents.h"

#include <functional>
#include <memory>

class ReplayCameraController;
class Routine;
struct FieldingCameraDataHolder;

// Beside the ReplayCameraController: makes the cuts of a live ball. It begins with the view that the player has chosen, goes wide
// after the shot, and comes close for the pick-up, the catch and the throw's arrival. It makes no cuts in a replay, and a cut that
// it has planned is dropped as soon as anybody else switches cameras.
class LiveCoverage : public Component
{
    REFLECTED(LiveCoverage);

public:
    // An online match of others: then the chosen camera is for both sides.
    static inline bool isForSpectator = false;

    LiveCoverage();
    ~LiveCoverage() override;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    template <class... Arguments>
    void ListenLive(Listeners<Arguments...>& event, void (LiveCoverage::*method)(Arguments...));

    void setStartCamera();
    void OnBallContact(const BallContact& contact);
    void OnBallPlayed(const BallPlayed& ball);
    void OnBallTaken(const BallFielded& taken);
    void OnBallThrown(const BallThrown& thrown);
    void OnAppeal(BattingStatus appeal);
    void OnBallDead(const BallOutcome& ball);
    void OnSwitched();

    void    PlanCloseView(float secondsSinceShot);
    void    PlanCutToStumps(float seconds);
    void    PlanCut(float seconds, std::function<void()> cut);  // in place of the one before
    void    DropCut();
    Routine CutAfter(float seconds, std::function<void()> cut);

    ReplayCameraController& GetCameras() const;

    std::unique_ptr<FieldingCameraDataHolder> fieldingCameraData, goProfieldingCameraData;

    RoutineId                 m_NextCut     = RoutineId::None;
    Defines::ReplayCameraType m_StartCamera = Defines::ReplayCameraType::None;
    ChasePlanned              m_Chase;
    bool                      m_IsBeforeRunUp = false;
    bool                      m_IsViewSettled = false;  // by a body contact or an appeal: no fielding camera follows
    bool                      m_IsHeldInField = false;  // by anybody but the keeper
    bool                      m_HidesHud      = false;
};
