#pragma once

#include "core/defines/MatchDefines.h"
#include "core/defines/MatchSettings.h"
#include "engine/Handle.h"
#include "setup/teams/MatchDraft.h"
#include "ui/framework/AnimatableState.h"

class ChoiceRow;
class GameObject;
class StadiumInfo;
class TeamSign;

// The match that a tournament is about to play.
struct FixtureSetup
{
    int                userTeam     = -1;
    int                opponentTeam = -1;
    Defines::MatchType type         = Defines::MatchType::NORMAL;
    MatchSettings      settings;             // with the fixture's ground and overs
    bool               offersPitch = false;  // tours let the player choose it
    FixtureTerms       terms;
};

// Before a tournament's match: shows the ground that the fixture has, lets the player choose the conditions, writes the match
// entry and goes on to the squad selection.
class UIStadiumSelection : public Orvel::UI::AnimatableState
{
    REFLECTED(UIStadiumSelection);

public:
    void SetFixture(FixtureSetup fixture) { m_Fixture = std::move(fixture); }  // before it is shown

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    void ShowGround();
    void OnNext();

    Handle<StadiumInfo> m_PresetStadiumPanel;
    Handle<TeamSign>    m_UserSign;
    Handle<TeamSign>    m_OpponentSign;
    Handle<ChoiceRow>   m_DayTimePanel;
    Handle<ChoiceRow>   m_RainPanel;
    Handle<GameObject>  m_PitchGroup;
    Handle<ChoiceRow>   m_Pitches;  // in the order of PitchType

    FixtureSetup m_Fixture;
};
