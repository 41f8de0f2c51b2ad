#pragma once

#include "engine/scenes/Component.h"

// Stands on the object of a virtual camera that shows an umpire. While that is the live one, all players are hidden, because they
// may stand right in front of it after a ball, or half in the picture.
class ClearView : public Component
{
    REFLECTED(ClearView);

protected:
    void OnLateFrame() override;
    void OnDisable() override;

private:
    void SetLive(bool isLive);

    bool m_IsLive = false;
};
