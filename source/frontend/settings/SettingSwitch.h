#pragma once

#include "core/settings/Settings.h"
#include "engine/scenes/Component.h"

// Stands on a toggle: shows and changes one of the settings.
class SettingSwitch : public Component
{
    REFLECTED(SettingSwitch);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnChanged(bool isOn) { Settings::SetIsOn(m_Setting, isOn); }

    Settings::Switch m_Setting = Settings::Switch::Sound;
};
