#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

class LeaningSplit;
class PlayerPreview;
class TeamPicker;

// The player chooses the two teams of a new tour.
class TournamentTeamSelection : public Orvel::UI::AnimatableState
{
    REFLECTED(TournamentTeamSelection);

public:
    void OnClickBack() override;

protected:
    void OnInitialize() override;

private:
    void OnTeamsChanged();
    void OnNext();

    Handle<TeamPicker>    m_UserSide;
    Handle<TeamPicker>    m_OpponentSide;
    Handle<PlayerPreview> m_Captains;
    Handle<LeaningSplit>  m_Split;
};
