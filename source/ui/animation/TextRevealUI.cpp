/*
 * Gives the label its whole text at once and then tweens the number of visible characters from
 * zero upwards. The tween belongs to the group of this component, through which a new reveal or
 * Finish stops it.
 */
#include "ui/animation/TextRevealUI.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Text.h"

REFLECT(TextRevealUI)
{
    FIELD(m_StartWaitTime);
    FIELD(m_CharactersPerSecond);
    METHOD(Finish);
}

namespace
{
std::string BreakLines(std::string text)
{
    // The step past the new line break continues the search behind it: a break found at 1 is
    // replaced there, and the search goes on at 2.
    for (std::size_t at = 0; (at = text.find("\\n", at)) != std::string::npos; ++at)
        text.replace(at, 2, "\n");
    return text;
}
}

void TextRevealUI::RevealCharacter(std::string_view words)
{
    Text* text = GetComponent<Text>();
    if (!text)
        return;
    text->SetText(BreakLines(std::string(words)));
    text->SetVisibleCharacters(0);

    // Counts the characters each time, because the language or the width may change the text meanwhile.
    const auto write = [text](double part, bool /*isFirst*/) {
        text->SetVisibleCharacters(static_cast<int>(part * static_cast<double>(text->GetCharacterCount())));
    };
    // 120 characters at 60 per second take 2 seconds, after the start delay.
    const float seconds = static_cast<float>(text->GetCharacterCount()) / m_CharactersPerSecond;
    // Otherwise an earlier reveal would go on writing its own count into the same label.
    Tweens::Get().StopGroup(this);
    Tweens::Get().Start(
        Tween(write, seconds,
              { .delaySeconds = m_StartWaitTime, .ease = Ease::Linear, .target = text, .group = this, .onEnd = [this] {
                   Finish();
               } }));
}

void TextRevealUI::Finish()
{
    Tweens::Get().StopGroup(this);
    if (Text* text = GetComponent<Text>())
        text->SetVisibleCharacters(std::nullopt);
}
