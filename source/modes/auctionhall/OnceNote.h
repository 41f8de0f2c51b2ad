#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class TapPrompt;

// A hint that the player sees only once, until he taps it.
class OnceNote : public Component
{
    REFLECTED(OnceNote);

protected:
    void OnEnable() override;

private:
    void OnRead();

    std::string       m_Key;
    Handle<TapPrompt> m_Prompt;
};
