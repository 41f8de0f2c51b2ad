#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

class Button;

// Beside the kit bag: a new player fills each of its slots once, with gear that he is given. Left unfinished, it starts again.
class KitBagTutorial : public Component
{
    REFLECTED(KitBagTutorial);

public:
    Listeners<> onFinished;

    bool CheckFTUE();  // true if it has started
    void Leave();      // for good: the gear is his all the same

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    void Advance();
    void Finish();
    void End();

    Handle<Button> m_TutorialButton;  // answers the first hint
    Handle<Button> m_LeaveButton;     // lies above all of them
    bool           m_IsRunning = false;
};
