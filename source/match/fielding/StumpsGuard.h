#pragma once

#include "match/fielding/FielderControllerBase.h"

// The keeper and the bowler: each has a wicket. He runs there when somebody else goes for the ball, takes the throw, and breaks the
// wicket while the batsmen run.
class StumpsGuard : public FielderControllerBase
{
public:
    void        Reset(float randomiser) override;
    FieldPlayer GetFieldPlayer() const override;

    void    MoveToStumps(Vector3 intersectionPoint);                                 // where the ball is met
    void    StandDown();                                                             // no throw will come
    bool    GetIsReadyForThrow() const { return m_IsGuarding && !GetBallCaught(); }  // or will be, when one comes
    Vector3 GetTargetPositionForBallCollect() const;                                 // where he wants the throw

    static constexpr float GetTimeToCollectAroundStumps() { return 0.162f; }

    void ExpectThrow(float seconds);  // one is in the air
    void TakeThrow();                 // and here it is
    void AwaitLob(Vector3 from);      // of a dead ball, wherever he stands
    void TakeLob() { SetHandsBallObjectActive(HandType::kRight); }
    void OnStumpingEvent();  // his wicket is broken while the batsmen may be running

    Vector3 fielderPositionWhoHasThrownTheBallTowardsWicket = Zero;

protected:
    // What the two of them do in their own ways
    struct Movements
    {
        std::string_view run, ready, stumping, settle, appeal, idle;
    };
    virtual const Movements& GetMovements() const = 0;
    virtual bool             GetIsKeeper() const  = 0;

    Vector3 GetStumps() const;
    bool    GetIsWicketBroken() const { return m_IsBroken; }
    void    PutWicketDown();
    Routine AppealToUmpire(BattingStatus appeal);  // the one who judges his end

private:
    Routine RunToStumps();
    Routine Collect(float seconds);
    Routine BreakWicket();
    Routine Settle();
    Routine AppealForRunOut();

    Vector3 m_Place      = Zero;  // beyond his stumps
    Vector3 m_Towards    = Forward;
    bool    m_IsGuarding = false;
    bool    m_IsBroken   = false;  // his wicket, on this ball
};
