#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "match/ball/BallPath.h"
#include "match/batting/BattingStatus.h"
#include "match/fielding/ChasePlan.h"

#include <vector>

class BatsmanController;
class FielderController;
class FielderControllerBase;
class FieldingBowler;
class KeeperController;
class StumpsGuard;

// The fielding side as one. When a ball is hit it sends whoever can stop it, and the others to where they are needed.
class FieldingManager : public Component
{
    REFLECTED(FieldingManager);

public:
    void Reset();  // before every ball

    std::vector<FielderController*> GetFielders() const;  // the nine

    void OnBowlingStarted();

    void SetBallData();  // the ball has met something, and its path is known

    void OnBallCollection();  // somebody has it: the others stop

    // A catch. False if nobody can be out off this ball; whoever has it then plays on.
    bool ClaimCatch(const FielderControllerBase& catcher, BattingStatus how);

    void PlayAppealAnimation();
    void PlayWicketCelebrationAnim(const GameObject* wicketTaker);  // none: nobody caught it

    // Of the ball that is chased

    FielderControllerBase* GetTaker() const { return m_Taker.Get(); }  // none: it goes over the rope
    Vector3                GetBallFielderIntersectionPoint() const { return Vector3(m_SimulatedBallData.pos); }
    bool                   GetIsCloseInFielderActivated() const { return isCloseInFielderActivated; }

    StumpsGuard* GetGuard(bool isAtKeepersEnd) const;

    const TakeBook& GetTakes();

    static bool GetAreBatsmenRunning();

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    std::vector<FielderControllerBase*> GetAll() const;  // with bowler and keeper
    void                                Send(const ChasePlan& plan, const std::vector<FielderControllerBase*>& players);

    std::vector<Handle<FielderController>> m_Fielders;
    Handle<KeeperController>               m_Keeper;
    Handle<FieldingBowler>                 m_Bowler;
    Handle<FielderControllerBase>          m_Taker;
    TakeBook                               m_Takes;
    bool                                   m_HasTakes                = false;
    bool                                   isCloseInFielderActivated = false;
    SimulatedBallData                      m_SimulatedBallData;
};
