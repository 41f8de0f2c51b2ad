#pragma once

#include "engine/Handle.h"
#include "setup/teams/MatchDraft.h"
#include "ui/framework/AnimatableState.h"

class ChoiceRow;
class GameObject;
class StadiumInfo;
class TeamSign;

// Shown before a tournament's match: the ground of the fixture and its conditions. Then it opens the squad selection.
class UIStadiumSelection : public Orvel::UI::AnimatableState
{
    REFLECTED(UIStadiumSelection);

public:
    void SetFixture(FixtureSetup fixture) { m_Fixture = std::move(fixture); }  // before it is shown

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnClickBack() override;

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
    Handle<ChoiceRow>   m_Intro;

    FixtureSetup m_Fixture;
};
