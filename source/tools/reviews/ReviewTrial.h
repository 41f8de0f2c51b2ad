#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

// The computer plays until a ball of the chosen kind occurs, and gets some help with it. All other balls are dot balls.
class ReviewTrial : public Component
{
    REFLECTED(ReviewTrial);

protected:
    void OnStart() override;
    void OnStep() override;

private:
    enum class Wanted { None, Boundary, Wicket, LegBefore, Edge, RunOut, Stumping, NotOut, BatPad, FullToss, Missed };

    void Ask(int wanted);
    void OnBallReleased();
    void StepIntoLine();
    void GiveReviewToPlayer(bool isPlayers);
    void OnBallDead();
    bool StageBall() const;  // false if the ball is of another kind

    Handle<GameObject> m_Cases;
    Wanted             m_Wanted          = Wanted::None;
    bool               m_IsFullToss      = false;  // about the last live ball, for its replay
    bool               m_HasChangedSides = false;
};
