#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

class Crest;
class RotateGlobe;
class TeamPicker;

// The player chooses a country for the Test championship. The globe turns to it.
class TourTeamSelection : public Orvel::UI::AnimatableState
{
    REFLECTED(TourTeamSelection);

public:
    void OnClickBack() override;

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnUpdate() override;

private:
    void OnNext();
    void ShowTeam();

    Handle<RotateGlobe> m_Globe;
    Handle<Crest>       m_Marker;
    Handle<TeamPicker>  m_Picker;
};
