#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class IUIStateMachine;

// What the hub has to tell the player when he comes, one thing at a time: a decision of the moderators, a new season, a new level.
// Then it leads him to an eleven that can't play, or guides a new player to his team, and from there to his first match. Stands beside
// the hub.
class HubGuide : public Component
{
    REFLECTED(HubGuide);

public:
    bool ShowBan(IUIStateMachine& menu);          // false, and nothing happens, if the player may play
    void ShowSecondLogin(IUIStateMachine& menu);  // and leaves the hub: a new try would throw the other device out
    void Begin(IUIStateMachine& menu);
    void ShowNews();                           // that have come since
    void OnWayChosen(const std::string& way);  // the name of a button; ends the guidance that pointed there

protected:
    void OnDisable() override;

private:
    bool LeadToIncompleteEleven();
    void CheckFTUE();
    void PointAt(const std::string& way, const char* hint);
    void ResetFTUE();

    Handle<IUIStateMachine> m_Menu;
    std::string             m_GuidedWay;  // empty: nobody is guided
    double                  m_StepStartSeconds = 0;
    int                     m_ReportedStep     = 0;  // the last one
    bool                    m_HasCheckedEleven = false;
};
