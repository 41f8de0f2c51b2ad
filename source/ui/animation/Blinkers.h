#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <functional>
#include <string>

enum class TweenId : std::uint64_t;

// Beside an icon: it takes turns with another one.
class BlinkSprite : public Component
{
    REFLECTED(BlinkSprite);

protected:
    void OnEnable() override;

private:
    Routine Blink();

    std::string m_OtherIcon;
    float       m_Delay = 0.3f;
};

// Grows and shrinks as long as it is seen, for what should be pressed.
class Pulse : public Component
{
    REFLECTED(Pulse);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    TweenId m_Beat = {};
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
