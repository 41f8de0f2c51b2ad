#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <functional>

// The view from behind the bowler. It comes close to the pitch while he aims, goes back, and follows his run-up. Its ways go
// between places that are objects of the scene; round the wicket they are mirrored.
class BowlerCameraController : public Component
{
    REFLECTED(BowlerCameraController);

public:
    // From a part of the way, 0 to 1. Speed 1 takes the usual time, less than 0 goes back, and 0 stays there.
    void PlayBowlingCameraAnimation(bool isIdleAnim, float normalisedTime, float speedMultiplier, float delay);
    void PlayBattingCameraAnimation(float normalisedTime, float speedMultiplier);

    // Called once, when the way that was begun last is at its end.
    void AddCallbackAction(std::function<void()> action) { m_OnArrived = std::move(action); }
    void Reset() { m_OnArrived = nullptr; }

    // Where the run-up begins. From the other side of the wicket everything is mirrored.
    void SetMark(Vector3 mark, bool isMirrored);

protected:
    void OnFrame() override;

private:
    // Where a way begins or ends.
    struct Shot
    {
        Vector3    place    = Zero;
        Quaternion rotation = NoRotation;
    };

    static Shot GetShot(const Handle<GameObject>& place);
    void        SetLens(float fieldOfViewDegrees) const;

    void Start(const Shot& from, const Shot& to, float seconds, float part, float speed, float delay);
    void Show();

    Handle<GameObject> m_BehindBowler;  // seen from his mark
    Handle<GameObject> m_AbovePitch;
    Handle<GameObject> m_BehindRelease;
    Handle<GameObject> m_BattingEnd;  // the same from both sides of the wicket

    // Degrees, from below to above. The batting player needs a longer lens: he watches the other end.
    float m_FieldOfView        = 20.8f;
    float m_BattingFieldOfView = 16.5f;

    Shot                  m_From;
    Shot                  m_To;
    Vector3               m_Mark       = Zero;
    float                 m_Seconds    = 1;
    float                 m_Part       = 0;
    float                 m_Speed      = 0;
    float                 m_Delay      = 0;
    bool                  m_IsMirrored = false;
    std::function<void()> m_OnArrived;
};
