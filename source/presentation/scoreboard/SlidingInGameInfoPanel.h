#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Tweens.h"

#include <deque>
#include <string>

class Text;
class UiRect;

// Short news during play, one after another: "New shot discovered". While nobody sees the panel, they wait.
class SlidingInGameInfoPanel : public Component
{
    REFLECTED(SlidingInGameInfoPanel);

public:
    void UpdateView(const std::string& data);  // nothing is told twice in a row

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void SetIsPanelActive(bool isActive);
    void SlideTo(float place, float seconds, Ease ease, float delay);

    Handle<UiRect> panelMain;  // stands left of the edge, and slides in by its width
    Handle<Text>   textField;
    float          hideDelay = 2.5f;  // seconds in sight

    std::deque<std::string> m_Waiting;
    bool                    isPanelActive  = false;
    float                   panelStartPosX = 0;
};
