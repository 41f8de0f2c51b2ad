#pragma once

#include "core/defines/CameraDefines.h"
#include "core/singletons/Manager.h"
#include "engine/Math.h"

struct BallContact;
struct ChasePlanned;
struct ReplayData;
struct ReplayShot;

inline constexpr float SlowMotionSpeed = 0.4f;

// Plays a recorded ball again, without sound and HUD. It ends shortly after the ball is dead.
class ReplayManager : public Manager<ReplayManager>
{
    REFLECTED(ReplayManager);

public:
    bool isReplay = false;  // code that plays sounds, scores or decides must check this and do nothing

    // With the camera for its outcome, and in slow motion after the release. A highlight has sound and plays at normal speed.
    void startReplay(const ReplayData& record, bool isHighlight = false);
    // The caller controls cameras and speeds.
    void StartDirectedReplay(const ReplayData& record);
    void stopReplay();

    void SetSpeed(float speed);  // 1 is normal; 0 freezes the picture, and stops the fixed step
    void ShowCamera(Defines::ReplayCameraType camera, GameObject* target = nullptr) const;

protected:
    void OnCreate() override;
    void OnStep() override;
    void OnFrame() override { FollowMatch(); }

private:
    void enableReplayCamera(const ReplayShot& shot) const;
    void setBallReleased();
    void OnBallContact(const BallContact& contact);
    void OnChasePlanned(const ChasePlanned& chase);
    void ShowCatch();
    void LeaveHit();
    void ShowRope();
    void PlayAtUsualSpeed();
    void EndSoon();
    void StayWithBatsman();
    void FollowMatch();
    void MeetBallAtWicket();
    bool GetIsBeforeRunOut() const;  // its wicket is still to be broken
    void SetIsReplay(bool isOn);

    Defines::ReplayCameraType m_WicketView = Defines::ReplayCameraType::None;  // the camera that will take over at the wicket

    float m_Speed          = 1;
    bool  m_SlowsAtRelease = false;
    bool  m_LingersOnHit   = false;
    bool  m_IsOfFour       = false;
    bool  m_IsOfCatch      = false;

    Vector3 m_CatchPlace = Zero;
};
