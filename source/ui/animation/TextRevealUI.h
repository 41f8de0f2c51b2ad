#pragma once

#include "engine/scenes/Component.h"

#include <string_view>

// Stands on a text: shows it character by character.
class TextRevealUI : public Component
{
    REFLECTED(TextRevealUI);

public:
    // A line break may also be written as a backslash and an n, as in language files.
    void RevealCharacter(std::string_view text);
    void Finish();  // shows the whole text at once

private:
    float m_StartWaitTime       = 0.5f;
    float m_CharactersPerSecond = 60;
};
