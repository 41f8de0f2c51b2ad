#pragma once

#include "engine/scenes/Component.h"

struct ChasePlanned;
struct CutSceneStart;

enum class CrowdReactionType { Default, Four, Six, HalfCentury, Century, Wicket, MatchWon, MatchLost, Count };

// Makes the crowd react to the match: it sits while the bowler runs in, stands up when a ball nears the rope, claps for runs,
// and jumps for sixes, wickets, milestones and wins. In a replay it starts seated.
class CrowdMood : public Component
{
    REFLECTED(CrowdMood);

public:
    void  PlayAnimation(CrowdReactionType reaction);  // lasts until the next ball
    float GetJoy() const { return m_Joy; }            // from 0, all sit, to 1, most of them jump

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnActorsPlaced();
    void OnChasePlanned(const ChasePlanned& chase);
    void OnSceneBegan(const CutSceneStart& scene);
    void StandForBoundary();

    float m_Joy        = 0.35f;
    float m_LeastJoy   = 0;  // the minimum until the next ball
    float m_SecondsOut = 0;  // since a batsman got out on this ball
};
