#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class IUIStateMachine;

// Shows what is new when the player opens the multiplayer home, one thing at a time: a ban, a new season, a new level. Then it
// opens an eleven that can't play, or guides a new player to the team, the first match and the first pack. It stands on the same
// object as that screen.
class HubGuide : public Component
{
    REFLECTED(HubGuide);

public:
    static bool GetIsBanned();
    void        ShowBan(IUIStateMachine& menu);
    void        ShowSecondLogin(IUIStateMachine& menu);  // and closes the screen: connecting would disconnect that device
    void        Begin(IUIStateMachine& menu);
    void        ShowNews();                           // everything that is new
    void        OnWayChosen(const std::string& way);  // the name of the pressed button; ends the guide to it

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    bool LeadToIncompleteEleven();
    void ResetFTUE();
    void GiveUp();

    Handle<IUIStateMachine> m_Menu;
    bool                    m_MayGuide = false;  // there is no other news
    std::string             m_GuidedWay;         // the button to which the guide points; empty: no guide
    double                  m_StepStartSeconds = 0;
    int                     m_ReportedStep     = 0;  // the last step sent to the analytics
    bool                    m_HasCheckedEleven = false;
};
