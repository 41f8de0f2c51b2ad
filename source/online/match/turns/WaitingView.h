#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

// While another player's device loads the ground or comes to a cut scene, or he chooses who bats or bowls next, nobody stands ready yet:
// the ground is seen from the stands.
class WaitingView : public Component
{
    REFLECTED(WaitingView);

protected:
    void OnFrame() override;
    void OnDestroy() override { Show(false); }

private:
    bool GetIsDue() const;
    void Show(bool isShown);

    Handle<GameObject> m_View;
    float              m_DueSeconds = 0;
};
