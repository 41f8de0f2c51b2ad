#pragma once

#include "core/defines/FielderAnimation.h"
#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "match/ball/BallPath.h"
#include "match/ball/BallTypes.h"
#include "match/batting/BattingStatus.h"
#include "match/fielding/ChasePlan.h"

#include <vector>

class FielderController;
class FielderControllerBase;
class FieldingBowler;
class KeeperController;
class StumpsGuard;

// The whole fielding side. When a ball is hit, this class has the chase planned, carries it out, and tells the batsmen and the
// umpire.
class FieldingManager : public Component
{
    REFLECTED(FieldingManager);

public:
    void Reset();  // before every ball

    std::vector<FielderController*> GetFielders() const;  // the nine
    StumpsGuard*                    GetGuard(bool isAtKeepersEnd) const;
    std::vector<Vector3>            GetPlacesInTheMiddle() const;  // of batsmen, umpires, keeper and bowler

    void OnBowlingStarted();
    void SetBallData();  // the ball was hit or touched, and its new path is known

    // For the fielders

    void OnBallCollection(const FielderControllerBase& sender, bool isCatch);  // stops the other fielders
    void OnThrow(Vector3 from, ThrowType type);
    void OnBallKept();  // no throw follows

    // False if no catch is possible off this ball; the fielder then plays on.
    bool ClaimCatch(const FielderControllerBase& catcher, BattingStatus how);

    FielderAnimation TakeNextIdle();  // fielders use different idles in turn
    const TakeBook&  GetTakes();
    static bool      GetAreBatsmenRunning();  // and could be run out
    static bool      GetIsDirectHitWorthIt();
    static bool      GetIsFreeHit();
    static bool      GetIsOnline();

    // The whole side

    void PlayAppealAnimation(BattingStatus appeal = BattingStatus::kLBW);
    void PlayWicketCelebrationAnim(const GameObject* wicketTaker);  // null: nobody caught the ball
    void PlayResetIdleAnimation();

    // The ball that is being chased

    FielderControllerBase* GetTaker() const { return m_Taker.Get(); }  // null: the ball goes over the rope
    Vector3                GetBallFielderIntersectionPoint() const { return Vector3(m_SimulatedBallData.pos); }
    bool                   GetIsCloseInFielderActivated() const { return isCloseInFielderActivated; }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnLateFrame() override;

private:
    std::vector<FielderControllerBase*> GetAll() const;  // including keeper and bowler
    ChaseSituation                      GetSituation() const;

    void NoteMeeting(const ChasePlan& plan, const std::vector<FielderControllerBase*>& players);
    void Send(const ChasePlan& plan, const std::vector<FielderControllerBase*>& players);
    void ManStumps(const ChasePlan& plan);
    void Announce(const ChasePlan& plan);

    Routine TellBatsmen();

    float fielderDelayInnerCircle = ChaseSituation().fielderDelayInnerCircle;
    float fielderDelayOuterCircle = ChaseSituation().fielderDelayOuterCircle;

    std::vector<Handle<FielderController>> m_Fielders;
    Handle<KeeperController>               m_Keeper;
    Handle<FieldingBowler>                 m_Bowler;
    Handle<GameObject>                     m_ArrowPointer;  // on the ground below m_Marked
    Handle<FielderControllerBase>          m_Taker, m_Marked;
    TakeBook                               m_Takes;
    bool                                   m_HasTakes                = false;
    bool                                   isCloseInFielderActivated = false;
    int                                    idleIndex                 = 0;
    SimulatedBallData                      m_SimulatedBallData;
    RoutineId                              m_TellingBatsmen;
};
