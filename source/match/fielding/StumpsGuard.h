#pragma once

#include "match/fielding/FielderControllerBase.h"

// The keeper or the bowler, each at his own wicket. When another fielder goes for the ball, the guard runs to the stumps, takes
// the throw, and breaks the wicket while the batsmen run.
class StumpsGuard : public FielderControllerBase
{
public:
    void        Reset(float randomiser) override;
    FieldPlayer GetFieldPlayer() const override;

    void    MoveToStumps(Vector3 intersectionPoint);                                 // the place where the ball is fielded
    void    StandDown();                                                             // there will be no throw
    bool    GetIsReadyForThrow() const { return m_IsGuarding && !GetBallCaught(); }  // at the stumps, or on the way there
    Vector3 GetTargetPositionForBallCollect() const;                                 // where the throw should arrive

    static constexpr float GetTimeToCollectAroundStumps() { return 0.162f; }

    void ExpectThrow(float seconds);  // the throw has begun
    void TakeThrow();                 // the throw has arrived
    void AwaitLob(Vector3 from);      // for a dead ball, wherever the guard stands
    void TakeLob() { SetHandsBallObjectActive(HandType::kRight); }
    void OnStumpingEvent();  // the wicket is broken, and the batsmen may be running

    Vector3 fielderPositionWhoHasThrownTheBallTowardsWicket = Zero;

protected:
    // Animations and places that the keeper and the bowler don't share
    struct Movements
    {
        std::string_view run, ready, stumping, settle, appeal, idle;
    };
    virtual const Movements& GetMovements() const = 0;
    virtual bool             GetIsKeeper() const  = 0;

    Vector3 GetStumps() const;
    bool    GetIsWicketBroken() const { return m_IsBroken; }
    void    PutWicketDown();
    Routine AppealToUmpire(BattingStatus appeal);  // to the umpire who decides at this end

private:
    Routine RunToStumps();
    Routine Collect(float seconds);
    Routine BreakWicket();
    Routine Settle();
    Routine AppealForRunOut();

    Vector3 m_Place      = Zero;  // beyond the stumps
    Vector3 m_Towards    = Forward;
    bool    m_IsGuarding = false;
    bool    m_IsBroken   = false;  // whether this wicket was broken on this ball
};
