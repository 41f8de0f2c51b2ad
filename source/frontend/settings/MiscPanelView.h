#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Toggle;

namespace Orvel::UI
{
// The settings for gameplay aids. During a match, some are locked by its rules.
class MiscPanelView : public Component
{
    REFLECTED(MiscPanelView);

protected:
    void OnEnable() override;

private:
    Handle<Toggle> m_BallType;
    Handle<Toggle> m_Green;
};
}
