#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

class Button;

// On the same object as the kit bag: a new player fills each slot once, with free gear. If he doesn't finish, it starts again.
class KitBagTutorial : public Component
{
    REFLECTED(KitBagTutorial);

public:
    Listeners<> onFinished;

    bool CheckFTUE();  // true if it has started
    void Leave();      // ends it for good; the player keeps the gear

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    void Advance();
    void Finish();
    void End();

    Handle<Button> m_TutorialButton;  // answers the first hint
    Handle<Button> m_LeaveButton;     // above all hints
    bool           m_IsRunning = false;
};
