/*
 * Three components that draw attention with repeated changes: one swaps icons in a routine, one
 * tweens its scale while enabled, and one tweens a colour for a number of loops. The two that use
 * tweens keep the id, so that they can end a running one.
 */
#include "ui/animation/Blinkers.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Routine.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Icon.h"

REFLECT(BlinkSprite)
{
    FIELD(m_OtherIcon);
    FIELD(m_Delay);
}

REFLECT(Pulse)
{}

REFLECT(ColorBlinker)
{
    FIELD(m_BlinkColor);
}

void BlinkSprite::OnEnable()
{
    if (GetComponent<Icon>())
        StartRoutine(Blink());
}

Routine BlinkSprite::Blink()
{
    while (true)
    {
        co_await RealSeconds(m_Delay);
        Icon&             icon = *GetComponent<Icon>();
        const std::string seen = icon.GetIcon();
        icon.SetIcon(m_OtherIcon);
        // The two names swap places, so the member holds whichever icon isn't shown, and no
        // separate state is needed.
        m_OtherIcon = seen;
    }
}

void Pulse::OnEnable()
{
    constexpr float Largest = 1.2f, BeatSeconds = 0.45f;

    m_Beat = Tweens::Get().Start({ GetTransform(),
                                   &Transform::GetLocalScale,
                                   &Transform::SetLocalScale,
                                   Vector3(Largest),
                                   BeatSeconds,
                                   { .loops = -1, .loop = TweenOptions::Loop::BackAndForth } });
}

void Pulse::OnDisable()
{
    // The beat has endless loops, so it has to be stopped here. It may stop at any size, and
    // without the reset the next beat would swing from there.
    Tweens::Get().Stop(m_Beat);
    GetTransform().SetLocalScale(Vector3(1));
}

void ColorBlinker::Blink(float delaySeconds, float seconds, int times, std::function<void()> onEnd)
{
    // Without a graphic nothing starts, and `onEnd` isn't called.
    Graphic* graphic = GetComponent<Graphic>();
    if (!graphic)
        return;
    // Ends a running blink first, because its colour would otherwise be used as the graphic's own.
    Tweens::Get().Finish(m_Blinking);
    const Color own = graphic->GetColor();
    const auto  end = [graphic, own, onEnd = std::move(onEnd)] {
        // Restored before the callback, which therefore finds the graphic in its own colour,
        // whichever colour the last loop ended on.
        graphic->SetColor(own);
        if (onEnd)
            onEnd();
    };
    m_Blinking = Tweens::Get().Start({ *graphic,
                                       &Graphic::GetColor,
                                       &Graphic::SetColor,
                                       m_BlinkColor,
                                       seconds,
                                       { .delaySeconds = delaySeconds, .loops = times, .onEnd = end } });
}
