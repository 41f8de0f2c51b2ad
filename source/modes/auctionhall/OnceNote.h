#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class TapPrompt;

// A hint that is shown once on this device, until it is tapped.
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
