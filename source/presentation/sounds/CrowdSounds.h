#pragma once

#include "engine/scenes/Component.h"

enum class UmpireSignal;
struct BallOutcome;
struct BallPassed;
struct ChasePlanned;

// The sound of the crowd: a murmur, a louder part that follows the tension of the match, and single cheers, gasps and groans.
// All of it gets quieter while somebody speaks.
class CrowdSounds : public Component
{
    REFLECTED(CrowdSounds);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void OnChasePlanned(const ChasePlanned& chase);
    void OnBallPassed(const BallPassed& passed);
    void OnBallDead(const BallOutcome& outcome);
    void OnSignal(UmpireSignal signal);

    void RiseTo(float tension, float seconds);
    void UpdateSwell(float seconds);
    void UpdateDucking(float seconds);

    float m_Tension          = 0;  // from 0 to 1
    float m_WantedTension    = 0;
    float m_TensionPerSecond = 1;
    float m_Ducking          = 1;
};
