#pragma once

#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "online/team/PlayerManagementView.h"

// Listens to the screen for the team, on whose object it stands: guides a new player through all that it can do, and once to the
// renewal of contracts.
class TeamGuide : public Component
{
    REFLECTED(TeamGuide);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void    OnEvent(PlayerManagementView::Event event);
    void    Begin();
    void    ShowStep(int step);
    Routine PointAtFirstCard();
    void    EndStep();
    void    ResetFTUE();
    void    ReportStep(int number, bool isTimed) const;

    int    m_Step             = -1;  // an index of the steps; -1: no guide
    double m_StepStartSeconds = 0;
};
