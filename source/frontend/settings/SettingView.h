#pragma once

#include "ui/framework/AnimatableState.h"

class Toggle;

namespace Orvel::UI
{
// The settings of the main menu. Each panel on it looks after itself.
class SettingView : public AnimatableState
{
    REFLECTED(SettingView);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    Handle<Toggle> m_Statistics;  // whether the game may note how it is used
};
}
