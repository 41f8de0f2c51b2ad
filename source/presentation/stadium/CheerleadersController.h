#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class MatchInfo;
class MeshRenderer;
struct BallOutcome;

// One side's cheerleaders, on their podium outside the rope. They wear its kit, and dance for its boundaries and wickets. There
// are none in Tests.
class CheerleadersController : public Component
{
    REFLECTED(CheerleadersController);

protected:
    void OnCreate() override;

private:
    void Dress(const MatchInfo& match);
    void OnBallDead(const BallOutcome& ball);
    void SetTrigger();  // starts the next dance
    void StartEffects();
    void Rest();

    bool m_IsForUser    = true;  // for the user's side, not the opponent's
    int  totalNoOfClips = 3;

    Handle<GameObject>   m_Troupe;
    Handle<MeshRenderer> m_Podium;
    bool                 m_IsBatting = false;
    int                  clipIndex   = 0;  // the number of the last dance, from 1
};
