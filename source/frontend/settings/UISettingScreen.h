#pragma once

#include "engine/Handle.h"
#include "frontend/settings/SettingsScreen.h"

#include <string>
#include <vector>

class Toggle;

// The settings during a match. The pause screen opens it by name, and the back button returns there at once, because the tabs
// stay in sight beside the open panel.
class UISettingScreen : public SettingsScreen
{
    REFLECTED(UISettingScreen);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    Handle<Toggle>           m_Misc;               // the tab of the gameplay aids
    std::vector<std::string> m_SettingsWhenShown;  // to report only changes to the analytics
};
