#include "ui/animation/Blinkers.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Routine.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Image.h"

REFLECT(BlinkSprite)
{
    FIELD(m_Sprite1);
    FIELD(m_Sprite2);
    FIELD(m_Delay);
}

REFLECT(ColorBlinker)
{
    FIELD(m_BlinkColor);
}

void BlinkSprite::OnEnable()
{
    if (GetComponent<Image>())
        StartRoutine(Blink());
}

Routine BlinkSprite::Blink()
{
    for (bool isFirst = false;; isFirst = !isFirst)
    {
        co_await RealSeconds(m_Delay);
        GetComponent<Image>()->SetSprite(isFirst ? m_Sprite1 : m_Sprite2);
    }
}

void ColorBlinker::Blink(float delaySeconds, float seconds, int times, std::function<void()> onEnd)
{
    Graphic* graphic = GetComponent<Graphic>();
    if (!graphic)
        return;
    // One that still runs ends here, so that its colour isn't taken for the graphic's own.
    Tweens::Get().Finish(m_Blinking);
    const Color own = graphic->GetColor();
    const auto  end = [graphic, own, onEnd = std::move(onEnd)] {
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
