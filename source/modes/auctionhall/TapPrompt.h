#pragma once

#include "engine/scenes/Component.h"

// "Press to continue" below a hint. It appears after two seconds, so that the player reads the hint, and blinks. Only then does a
// tap count.
class TapPrompt : public Component
{
    REFLECTED(TapPrompt);

public:
    void Restart();  // when the hint changes
    bool GetIsShown() const;

protected:
    void OnEnable() override { Restart(); }
    void OnFrame() override;

private:
    float m_Seconds = 0;  // in real time, because the auction is paused
};
