#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <functional>
#include <string>

enum class TweenId : std::uint64_t;

// Stands on an icon: alternates between two icons.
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

// Grows and shrinks while it is visible. For controls that the player should press.
class Pulse : public Component
{
    REFLECTED(Pulse);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    TweenId m_Beat = {};
};

// Stands on a graphic: blinks in another colour, and then shows its own again.
class ColorBlinker : public Component
{
    REFLECTED(ColorBlinker);

public:
    void Blink(float delaySeconds, float seconds, int times, std::function<void()> onEnd = {});

private:
    Color   m_BlinkColor{ 1, 0.773f, 0.239f, 1 };
    TweenId m_Blinking = {};
};
