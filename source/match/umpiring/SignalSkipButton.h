#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Button;

// Shows its button while an umpire signals, except online. Space, Enter and A press it too.
class SignalSkipButton : public Component
{
    REFLECTED(SignalSkipButton);

protected:
    void OnFrame() override;

private:
    void OnSkip();

    Handle<Button> m_SkipSignal;
};
