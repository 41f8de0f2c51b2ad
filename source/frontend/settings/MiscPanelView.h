#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Toggle;

namespace Orvel::UI
{
// The gameplay aids. During a match it locks those that the match's rules decide.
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
