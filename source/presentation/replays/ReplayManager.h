#pragma once

#include "core/defines/CameraDefines.h"
#include "core/singletons/Manager.h"

struct BallContact;
struct ReplayData;
struct ReplayShot;

inline constexpr float SlowMotionSpeed = 0.4f;

// Plays a recorded ball again, silently and without the HUD. It ends by itself shortly after the ball is dead.
class ReplayManager : public Manager<ReplayManager>
{
    REFLECTED(ReplayManager);

public:
    bool isReplay = false;  // who plays sounds, scores or decides must do nothing then: it has all happened already

    // Under the camera that its outcome calls for, and in slow motion from the release on. A highlight has its sounds and its pace.
    void startReplay(const ReplayData& record, bool isHighlight = false);
    // The caller chooses cameras and speeds.
    void StartDirectedReplay(const ReplayData& record);
    void stopReplay();

    void SetSpeed(float speed);  // 1 is life; 0 freezes the picture, and stops the fixed step
    void ShowCamera(Defines::ReplayCameraType camera, GameObject* target = nullptr) const;

protected:
    void OnCreate() override;
    void OnStep() override;
    void OnFrame() override { FollowMatch(); }

private:
    void enableReplayCamera(const ReplayShot& shot) const;
    void setBallReleased();
    void OnBallContact(const BallContact& contact);
    void LeaveHit();
    void StayWithBatsman();
    void FollowMatch();
    void MeetBallAtWicket();
    bool GetIsBeforeRunOut() const;  // its wicket is still to be broken
    void SetIsReplay(bool isOn);

    Defines::ReplayCameraType m_WicketView = Defines::ReplayCameraType::None;  // still to come

    float m_Speed          = 1;
    bool  m_SlowsAtRelease = false;
    bool  m_LingersOnHit   = false;
    bool  m_IsOfFour       = false;
};
