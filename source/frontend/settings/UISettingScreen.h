#pragma once

#include "frontend/settings/SettingsScreen.h"

#include <string>
#include <vector>

// The settings of a paused match. The pause screen opens it by name; back leads there again.
class UISettingScreen : public SettingsScreen
{
    REFLECTED(UISettingScreen);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    std::vector<std::string> m_SettingsWhenShown;  // to tell the analytics whether anything was changed
};
