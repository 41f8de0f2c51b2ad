#include "presentation/screens/UIGameSetting.h"

#include "core/settings/Settings.h"
#include "core/sound/SoundManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Toggle.h"
#include "presentation/screens/GamePlayUIController.h"
#include "presentation/screens/UIPauseScreen.h"

REFLECT(UIGameSetting)
{
    Base<MatchScreen>();
    FIELD(m_Switches);
    METHOD(OnClick);
}

namespace
{
// The last switch, auto replay, has no setting.
constexpr std::array PanelSettings{ Settings::Switch::Sound, Settings::Switch::BallTrail, Settings::Switch::TimingMeter,
                                    Settings::Switch::PitchCursor, Settings::Switch::Commentary };
}

void UIGameSetting::Fill(MatchInfo&)
{
    for (std::size_t i = 0; i < std::min(PanelSettings.size(), m_Switches.size()); ++i)
        m_Switches[i].Get()->SetIsOn(Settings::GetIsOn(PanelSettings[i]));
    if (Settings::GetIsOn(Settings::Switch::Sound))
        SoundManager::Instance().PlaySoundOfCrowd();  // to hear what the switch is about
}

void UIGameSetting::OnClick(int index)
{
    const auto i = static_cast<std::size_t>(index);
    if (i >= std::min(PanelSettings.size(), m_Switches.size()))
        return;
    const bool isOn = m_Switches[i].Get()->GetIsOn();
    Settings::SetIsOn(PanelSettings[i], isOn);
    if (PanelSettings[i] != Settings::Switch::Sound)
        return;
    SoundManager& sound   = SoundManager::Instance();
    sound.isSoundButtonOn = isOn;
    isOn ? sound.PlaySoundOfCrowd() : sound.StopAllSound();
}

void UIGameSetting::OnClickBack()
{
    GamePlayUIController::Instance()->SwitchScreen<UIPauseScreen>();
}
