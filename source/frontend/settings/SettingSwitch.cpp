#include "frontend/settings/SettingSwitch.h"

#include "engine/reflection/Reflect.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Toggle.h"
#include "match/bowling/PitchCursor.h"

REFLECT_ENUM(Settings::Switch, Sound, Music, Commentary, TimingMeter, PitchCursor, BallTrail, BallType, GreenBar, Tutorial,
             Vibration)

REFLECT(SettingSwitch)
{
    FIELD(m_Setting);
}

void SettingSwitch::OnEnable()
{
    Toggle& toggle = *GetComponent<Toggle>();
    toggle.SetIsOn(Settings::GetIsOn(m_Setting));
    toggle.onChanged.Add(this, &SettingSwitch::OnChanged);
}

void SettingSwitch::OnDisable()
{
    if (Toggle* toggle = GetComponent<Toggle>())
        toggle->onChanged.RemoveAll(this);
}
