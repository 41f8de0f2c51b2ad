#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class MatchInfo;
class MeshRenderer;
struct BallOutcome;

// One side's dancers, on their podium beyond the rope. They wear its kit, and dance to music for its boundaries and wickets.
// Tests have none.
class CheerleadersController : public Component
{
    REFLECTED(CheerleadersController);

protected:
    void OnCreate() override;

private:
    void Dress(const MatchInfo& match);
    void OnBallDead(const BallOutcome& ball);
    void SetTrigger();  // the next dance
    void StartEffects();
    void Rest();

    bool m_IsForUser    = true;  // otherwise for his opponent
    int  totalNoOfClips = 3;

    Handle<GameObject>   m_Troupe;
    Handle<MeshRenderer> m_Podium;
    bool                 m_IsBatting = false;
    int                  clipIndex   = 0;  // of the latest dance, from 1
};
