#pragma once

#include "ui/framework/AnimatableState.h"

// What the homes of a tournament share: the ways to the next match, to the result, and out.
class TournamentHome : public Orvel::UI::AnimatableState
{
    REFLECTED(TournamentHome);

public:
    void OnClickBack() override;

protected:
    void OnPlay();
};
