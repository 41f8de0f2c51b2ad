#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Tweens.h"

#include <deque>
#include <string>

class Text;
class UiRect;

// Shows short messages during play, one after another: "New shot discovered". While the panel is hidden, they wait.
class SlidingInGameInfoPanel : public Component
{
    REFLECTED(SlidingInGameInfoPanel);

public:
    void UpdateView(const std::string& data);  // ignores a message that is the same as the last one

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void SetIsPanelActive(bool isActive);
    void SlideTo(float place, float seconds, Ease ease, float delay);

    Handle<UiRect> panelMain;  // starts left of the screen, and slides in by its width
    Handle<Text>   textField;
    float          hideDelay = 2.5f;  // seconds for which a message stays

    std::deque<std::string> m_Waiting;
    bool                    isPanelActive  = false;
    float                   panelStartPosX = 0;
};
