#pragma once

#include "engine/scenes/Component.h"

class Routine;

// The crowd follows the match: it sits while the bowler runs in, claps for runs, and leaps at sixes and wickets.
class CrowdMood : public Component
{
    REFLECTED(CrowdMood);

protected:
    void OnFrame() override;

private:
    float m_Joy = 0.35f;  // from 0, all sit, to 1, most of them leap
};

// The particles below its object go up for a six; in short matches only, or they would never end.
class Fireworks : public Component
{
    REFLECTED(Fireworks);

protected:
    void OnFrame() override;

private:
    Routine Burn();

    bool m_IsSix = false;
};
