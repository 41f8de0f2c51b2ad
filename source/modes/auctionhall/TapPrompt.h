#pragma once

#include "engine/scenes/Component.h"

// "Tap to continue" below a hint: comes after two seconds, so that the hint is read, and blinks. Only then does a tap count.
class TapPrompt : public Component
{
    REFLECTED(TapPrompt);

public:
    void Restart();  // another hint stands above it
    bool GetIsShown() const;

protected:
    void OnEnable() override { Restart(); }
    void OnFrame() override;

private:
    float m_Seconds = 0;  // real ones: the auction stands still
};
