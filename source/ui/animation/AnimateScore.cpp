/*
 * Counts a text's number from one value to another with a linear tween.
 */
#include "ui/animation/AnimateScore.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Text.h"
#include "ui/widgets/CurrencyIcons.h"

REFLECT(AnimateScore)
{}

void AnimateScore::StartCount(int from, int to, float seconds, float delaySeconds)
{
    Text* text = GetComponent<Text>();
    if (!text)
        return;
    const auto count = [this, text, from, to](double part, bool /*isFirst*/) {
        // The difference is taken in 64 bits, as it may not fit an int. From 100 to 250, a part of
        // 0.5 shows 175.
        m_Shown = static_cast<int>(std::lround(from + part * (std::int64_t{ to } - from)));
        text->SetText(FormatAmount(m_Shown));
    };
    // Shows the first value at once, even while the tween waits for its delay.
    count(0, true);
    Tweens::Get().StopGroup(this);
    Tweens::Get().Start(
        Tween(count, seconds, { .delaySeconds = delaySeconds, .ease = Ease::Linear, .target = text, .group = this }));
}
