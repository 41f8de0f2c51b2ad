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

// The fielding side as one. When a ball is hit it has the chase planned, carries the plan out, and tells the batsmen and the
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
    void SetBallData();  // the ball has met something, and its path is known

    // For the fielders themselves

    void OnBallCollection(const FielderControllerBase& sender, bool isCatch);  // the others stop
    void OnThrow(Vector3 from, ThrowType type);
    void OnBallKept();  // nobody throws

    // False if nobody can be out off this ball; the catcher then plays on.
    bool ClaimCatch(const FielderControllerBase& catcher, BattingStatus how);

    FielderAnimation TakeNextIdle();  // they take their idles in turn
    const TakeBook&  GetTakes();
    static bool      GetAreBatsmenRunning();  // and one of them could be run out
    static bool      GetIsDirectHitWorthIt();
    static bool      GetIsFreeHit();
    static bool      GetIsOnline();

    // The whole side

    void PlayAppealAnimation(BattingStatus appeal = BattingStatus::kLBW);
    void PlayWicketCelebrationAnim(const GameObject* wicketTaker);  // none: nobody caught it
    void PlayResetIdleAnimation();

    // The ball that is chased

    FielderControllerBase* GetTaker() const { return m_Taker.Get(); }  // none: it goes over the rope
    Vector3                GetBallFielderIntersectionPoint() const { return Vector3(m_SimulatedBallData.pos); }
    bool                   GetIsCloseInFielderActivated() const { return isCloseInFielderActivated; }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnLateFrame() override;

private:
    std::vector<FielderControllerBase*> GetAll() const;  // with keeper and bowler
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
    Handle<GameObject>                     m_ArrowPointer;  // on the ground under m_Marked
    Handle<FielderControllerBase>          m_Taker, m_Marked;
    TakeBook                               m_Takes;
    bool                                   m_HasTakes                = false;
    bool                                   isCloseInFielderActivated = false;
    int                                    idleIndex                 = 0;
    SimulatedBallData                      m_SimulatedBallData;
    RoutineId                              m_TellingBatsmen;
};
