#pragma once

#include "engine/scenes/Component.h"

struct ChasePlanned;
struct CutSceneStart;

// The crowd follows the match: it sits while the bowler runs in, rises as a ball nears the rope, claps for runs, and leaps at
// sixes, wickets, milestones and wins. A replay begins with it seated.
class CrowdMood : public Component
{
    REFLECTED(CrowdMood);

public:
    void  Leap() { m_LeastJoy = 1; }        // until the next ball
    float GetJoy() const { return m_Joy; }  // from 0, all sit, to 1, most of them leap

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnActorsPlaced();
    void OnChasePlanned(const ChasePlanned& chase);
    void OnSceneBegan(const CutSceneStart& scene);
    void StandForBoundary();

    float m_Joy      = 0.35f;
    float m_LeastJoy = 0;  // until the next ball, whatever comes of this one
};
