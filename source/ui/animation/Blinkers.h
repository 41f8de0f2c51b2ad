#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <functional>
#include <memory>

enum class TweenId : std::uint64_t;
struct Sprite;

// Beside an image: two pictures take turns.
class BlinkSprite : public Component
{
    REFLECTED(BlinkSprite);

protected:
    void OnEnable() override;

private:
    Routine Blink();

    std::shared_ptr<Sprite> m_Sprite1;
    std::shared_ptr<Sprite> m_Sprite2;  // comes first
    float                   m_Delay = 0.3f;
};

// Beside anything that is seen: flashes in another colour and has its own again at the end.
class ColorBlinker : public Component
{
    REFLECTED(ColorBlinker);

public:
    void Blink(float delaySeconds, float seconds, int times, std::function<void()> onEnd = {});

private:
    Color   m_BlinkColor{ 1, 0.773f, 0.239f, 1 };
    TweenId m_Blinking = {};
};
