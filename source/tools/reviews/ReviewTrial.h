#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

// The computer plays until the kind of ball comes that was asked for, and is helped towards it. Any other is a dot ball.
class ReviewTrial : public Component
{
    REFLECTED(ReviewTrial);

protected:
    void OnStart() override;
    void OnStep() override;

private:
    enum class Wanted { None, Boundary, Wicket, LegBefore, Edge, RunOut, Stumping, NotOut, BatPad, FullToss };

    void Ask(int wanted);
    void OnBallReleased();
    void StepIntoLine();
    void OnBallDead();
    bool StageBall() const;  // false if it is of another kind

    Handle<GameObject> m_Cases;
    Wanted             m_Wanted     = Wanted::None;
    bool               m_IsFullToss = false;  // the last live ball, and so its replay
};
