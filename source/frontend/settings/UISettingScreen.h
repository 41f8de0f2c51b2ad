#pragma once

#include "frontend/settings/SettingsScreen.h"

#include <string>
#include <vector>

// The settings during a match. The pause screen opens it by name, and the back button returns there.
class UISettingScreen : public SettingsScreen
{
    REFLECTED(UISettingScreen);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    std::vector<std::string> m_SettingsWhenShown;  // to report only changes to the analytics
};
