#pragma once

#include "engine/Handle.h"
#include "frontend/settings/SettingsScreen.h"

class GameObject;
class Text;
class Toggle;

namespace Orvel::UI
{
// The settings of the main menu.
class SettingView : public SettingsScreen
{
    REFLECTED(SettingView);

public:
    void OnClickSupport() { m_OpensOnSupport = true; }  // call it before the screen is shown

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnUpdate() override;

private:
    void OnPrivacyPolicyClick();
    void OnClickHelp();
    void OnClickSignOut();
    void OnStatisticsChanged(bool isAllowed);

    Handle<Text>       m_VersionNumberText;
    Handle<GameObject> m_ControlsMark;
    Handle<GameObject> m_Help;
    Handle<Toggle>     m_Statistics;  // whether the game may record how it is used
    bool               m_OpensOnSupport = false;
};
}
