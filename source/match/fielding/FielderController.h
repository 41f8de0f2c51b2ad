#pragma once

#include "match/fielding/FielderAnimation.h"
#include "match/fielding/FielderControllerBase.h"
#include "match/fielding/FielderStats.h"
#include "match/fielding/FielderType.h"

struct PlayerDetails;

// One of the nine. FieldingManager says who goes for a ball; he runs there, takes it and throws it in.
class FielderController : public FielderControllerBase
{
    REFLECTED(FielderController);

public:
    using FielderType    = ::FielderType;
    using AnimationIndex = ::FielderAnimation;
    using FielderStats   = ::FielderStats;

    void Reset();  // before every ball: back to his place

    // His place in the field. None: he keeps the type that he has.
    void        SetInitialParameters(Vector3 position, FielderType type);
    FielderType GetInitialFielderType() const { return m_FielderType; }
    Vector3     GetInitialPosition() const { return m_InitialPosition; }
    bool        isCloseFielder() const;

    void                SetFielderAttributes(const PlayerDetails& details);
    const FielderStats& GetFielderStats() const { return m_FielderStats; }

    float GetRandomiser() const { return m_Randomiser; }  // of this ball, from 0 to 1
    void  SetRandomiser(float randomiser) { m_Randomiser = randomiser; }

    bool ActivateFielder(const IntersectionInfo& intersectionData, const std::vector<SimulatedBallData>& data,
                         int firstBounceIndex, bool isBowlerFielding) override;
    void StopBallChase(bool isSender);
    void SetHandsBallObjectActive(HandType type) override;
    void catchTheBall() override;
    void DropTheCatch() override;

    void OnBowlingStarted();
    void PlayAnimation(AnimationIndex animation);
    void PlayAppealAnimation();
    void PlayWicketCelebrationAnim(const GameObject* wicketTaker);

private:
    FielderType  m_FielderType     = FielderType::None;
    Vector3      m_InitialPosition = Zero;
    FielderStats m_FielderStats;
    float        m_Randomiser = 0;
};
