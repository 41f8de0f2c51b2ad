#pragma once

#include "ui/framework/AnimatableState.h"

struct MatchSettings;

// Plays a small tournament's part, so that the set-up screens that modes reuse can be tried without one.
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
