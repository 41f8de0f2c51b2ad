#pragma once

#include "engine/scenes/Component.h"

#include <string_view>

// Beside a text: it writes itself, a character at a time.
class TextRevealUI : public Component
{
    REFLECTED(TextRevealUI);

public:
    // "\n" may also stand there as a backslash and an n, as language files have it.
    void RevealCharacter(std::string_view text);
    void Finish();  // for the impatient

private:
    float m_StartWaitTime       = 0.5f;
    float m_CharactersPerSecond = 60;
};
