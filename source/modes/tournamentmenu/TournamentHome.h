#pragma once

#include "ui/framework/AnimatableState.h"

// The common part of all home screens of a tournament: the buttons for the next match, the result, and leaving.
class TournamentHome : public Orvel::UI::AnimatableState
{
    REFLECTED(TournamentHome);

public:
    void OnClickBack() override;

protected:
    void OnPlay();
};
