#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/ball/BallPath.h"
#include "match/fielding/FielderType.h"
#include "match/fielding/IntersectionInfo.h"

#include <vector>

class FielderController;
struct PlayerDetails;

// The nine fielders as one. When a ball is hit it sends whoever can stop it, and the others to where they are needed.
class FieldingManager : public Component
{
    REFLECTED(FieldingManager);

public:
    using IntersectionInfo = ::IntersectionInfo;

    void Reset();  // before every ball
    void SetFielderAttributes(const std::vector<PlayerDetails>& fielderDetails);

    const std::vector<Handle<FielderController>>& GetFielders() const { return m_Fielders; }
    bool                                          isFielderInPlace(FielderType type) const;

    void OnBowlingStarted();

    // The ball has met something, and its path is known. `isKeeperFielding`: he takes it himself.
    Routine SetBallData(int firstBounceIndex, bool isKeeperFielding, bool isDummy);

    // Somebody has it: the others stop. None: the ball is dead.
    void OnBallCollection(const GameObject* sender, bool bStopKeeper);

    void PlayAppealAnimation();
    void PlayResetIdleAnimation();
    void PlayWicketCelebrationAnim(const GameObject* wicketTaker);  // none: nobody caught it

    // Of the ball that is chased

    bool                     GetIsBoundary() const { return mb_IsBoundary; }  // nobody will stop it
    Vector3                  GetBallFielderIntersectionPoint() const { return BallFielderIntersectionPoint; }
    const SimulatedBallData& GetSimulatedBallData() const { return m_SimulatedBallData; }  // of the same moment
    bool                     GetIsCloseInFielderActivated() const { return isCloseInFielderActivated; }
    bool                     GetWillHitStumps() const { return willHitStumps; }  // the striker's

private:
    std::vector<Handle<FielderController>> m_Fielders;
    bool                                   mb_IsBoundary                = false;
    Vector3                                BallFielderIntersectionPoint = Zero;
    SimulatedBallData                      m_SimulatedBallData;
    bool                                   isCloseInFielderActivated = false;
    bool                                   willHitStumps             = false;
};
