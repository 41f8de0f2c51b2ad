#pragma once

#include "engine/scenes/Component.h"

// The crowd follows the match: it sits while the bowler runs in, claps for runs, and leaps at sixes and wickets.
class CrowdMood : public Component
{
    REFLECTED(CrowdMood);

protected:
    void OnFrame() override;

private:
    float m_Joy = 0.35f;  // from 0, all sit, to 1, most of them leap
};
