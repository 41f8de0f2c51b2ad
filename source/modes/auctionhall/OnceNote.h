#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class TapPrompt;

// A hint that is shown only once on this device, until the player taps it.
class OnceNote : public Component
{
    REFLECTED(OnceNote);

protected:
    void OnEnable() override;

private:
    void OnRead();

    std::string       m_Preference;
    Handle<TapPrompt> m_Prompt;
};
