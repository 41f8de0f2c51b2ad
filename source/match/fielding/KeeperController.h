#pragma once

#include "match/fielding/FielderControllerBase.h"
#include "match/fielding/FielderStats.h"
#include "match/fielding/KeeperAnimation.h"

struct PlayerDetails;

// The wicket-keeper. As soon as a ball is bowled, or edged, he knows where it will reach him and begins to move there. He runs
// to his stumps when it is hit, and breaks the wicket when somebody is out of his ground.
class KeeperController : public FielderControllerBase
{
    REFLECTED(KeeperController);

public:
    using AnimationIndex = ::KeeperAnimation;
    using KeeperStats    = ::FielderStats;

    void               Reset();  // before every ball
    void               SetInitialPosition();
    void               SetKeeperAttributes(const PlayerDetails& details);
    const KeeperStats& GetKeeperStats() const { return m_KeeperStats; }

    GameObject* GetKeeperRoot() const { return m_KeeperRoot.Get(); }  // his body, which leaves this object
    Vector3     GetRootPosition() const;
    float       GetRandomiser() const { return m_Randomiser; }  // of this ball, from 0 to 1
    void        SetRandomiser(float randomiser) { m_Randomiser = randomiser; }

    void OnBowlingStarted();

    // The ball reaches him at `ballPos` in `time` seconds, unless somebody hits it. True if he goes for an edge.
    bool ResolveKeeperAnimation(float time, Vector3 ballPos, bool isEdgeCatch, bool bIsOneBounce);
    bool GetCanCollectBall() const { return mb_CanCollectBall; }
    bool GetIsEdgeCatch() const { return mb_DoEdgeCatch; }

    // He has the ball. Only the first time counts.
    void SetHandsBallObjectActive(HandType type, bool bIsBatsmanRunning, bool isThrowFromFielder, bool isDRSQuickReplay);

    using FielderControllerBase::SetHandsBallObjectActive;
    bool ActivateFielder(const IntersectionInfo& intersectionData, const std::vector<SimulatedBallData>& data,
                         int firstBounceIndex, bool isBowlerFielding) override;
    void catchTheBall() override;
    void DropTheCatch() override;

    // At his stumps

    void                   MoveToStumps(Vector3 intersectionPoint, float delay);
    void                   stopBallChase();
    bool                   IsKeeperReadyAroundStumps() const;
    Vector3                GetTargetPositionForBallCollect() const;
    static constexpr float GetTimeToCollectAroundStumps() { return 0.162f; }
    void                   OnStumpingEvent(bool bIsDirectThrow);  // his wicket is broken

    void    PlayAnimation(AnimationIndex animation);
    Routine PlayAnimationWithDelay(AnimationIndex animation, float delay, float perfectTime);
    void    PlayWicketCelebrationAnim(bool bIsCatchTakenByThisObject);

private:
    Handle<GameObject> m_KeeperRoot;
    KeeperStats        m_KeeperStats;
    float              m_Randomiser      = 0;
    bool               mb_CanCollectBall = false;
    bool               mb_DoEdgeCatch    = false;
};
