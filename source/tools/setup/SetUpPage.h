#pragma once

#include "ui/framework/AnimatableState.h"

struct MatchSettings;

// Replaces a tournament, for testing the set-up screens that several modes use.
class SetUpPage : public Orvel::UI::AnimatableState
{
    REFLECTED(SetUpPage);

protected:
    void OnInitialize() override;

private:
    void EnterTournament() { Enter(false); }
    void BeginTour() { Enter(true); }
    void Enter(bool isTour);
    void ShowFixture(int team, const MatchSettings& settings);
    void GiveMoney();
    void ShowChallengeHeader();
    void ShowSyncFailure();
};
