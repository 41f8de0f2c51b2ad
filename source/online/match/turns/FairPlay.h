#pragma once

#include "engine/scenes/Component.h"

struct BallScored;

// Whoever bowls three wides or no-balls in a row only wants to spoil the match, and has lost it.
class FairPlay : public Component
{
    REFLECTED(FairPlay);

protected:
    void OnCreate() override;

private:
    void OnBallScored(const BallScored& ball);
    void GiveUp();

    int m_ConsecutiveExtraCounts = 0;
};
