#pragma once

#include "core/defines/PlayerDefines.h"
#include "engine/scenes/Component.h"
#include "engine/time/RoutineId.h"
#include "match/bowling/BowlingTypes.h"

#include <functional>
#include <optional>

class Animator;
class BowlerController;
struct BowlerCameraAnimationClipSO;

// The camera behind the bowler. The animator on the same object plays the clips for his action: to above the pitch while the
// player aims, back to the mark, and along with the run-up. It follows BowlerController::GetView. When it is switched on again,
// it shows the last clip that was requested.
class BowlerCameraController : public Component
{
    REFLECTED(BowlerCameraController);

public:
    void SetAnimationClipInfoSO(const BowlerCameraAnimationClipSO* clips);  // null: the last ones stay

    // Plays a clip from this part, 0 to 1. Speed 1 takes the usual time, below 0 the clip runs backwards, and 0 holds it. Each
    // call replaces the last one, also if that is still waiting. While the camera is off, nothing is played and no callback is
    // called.
    void PlayBowlingCameraAnimation(bool isIdleAnim, float normalisedTime, float speedMultiplier, float delay);
    void PlayBattingCameraAnimation(float normalisedTime, float speedMultiplier);

    // Called once, when the bowling clip has reached its end, or its start when it runs backwards.
    void AddCallbackAction(std::function<void()> action) { callbackAction = std::move(action); }
    void Reset();  // forgets the requested clip and the callback

protected:
    void OnEnable() override;
    void OnDisable() override { StopWaiting(); }
    void OnStep() override;

private:
    enum class View { Idle, Follow, Batting };

    struct Request
    {
        View  view            = View::Idle;
        float normalisedTime  = 0;
        float speedMultiplier = 0;
        float delay           = 0;
    };

    // Everything that decides which clip is needed.
    struct Subject
    {
        BowlingView              view;
        Defines::BowlingAnimType action;
        BowlerArmAndSide         armAndSide;
        bool                     isForBowler;

        bool operator==(const Subject&) const = default;
    };

    void    FollowBowler();
    void    Film(const Subject& subject, BowlerController& bowler);
    void    Play(const Request& request);
    Routine Run(Request request);
    Routine CheckAnimationEnd(float endTime);
    void    StopWaiting();

    float bowlerIdleCamAnimSpeed = 1;

    std::optional<Subject> m_Subject;
    std::optional<Request> m_LastRequest;
    RoutineId              m_Routine = RoutineId::None;
    std::function<void()>  callbackAction;
};
