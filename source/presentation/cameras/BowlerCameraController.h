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

// The view from behind the bowler. The animator beside it plays the clips of his action: to the pitch while he aims, back to his
// mark, and along with his run-up. It follows BowlerController::GetView. Switched on again, it shows what it was last asked for.
class BowlerCameraController : public Component
{
    REFLECTED(BowlerCameraController);

public:
    void SetAnimationClipInfoSO(const BowlerCameraAnimationClipSO* clips);  // none: the last ones stay

    // From a part of the clip, 0 to 1. Speed 1 takes the usual time, less than 0 goes back, and 0 stays there. Each takes the place
    // of whatever was playing or waiting to. A camera that is off plays nothing, and calls nobody.
    void PlayBowlingCameraAnimation(bool isIdleAnim, float normalisedTime, float speedMultiplier, float delay);
    void PlayBattingCameraAnimation(float normalisedTime, float speedMultiplier);

    // Called once, when the bowling clip has reached the end that it moves to.
    void AddCallbackAction(std::function<void()> action) { callbackAction = std::move(action); }
    void Reset();  // forgets what it was asked for, and its callback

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

    // All that decides which clip is wanted.
    struct Subject
    {
        BowlingView              view;
        Defines::BowlingAnimType action;
        BowlerArmAndSide         armAndSide;
        bool                     isForBowler;

        bool operator==(const Subject&) const = default;
    };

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
