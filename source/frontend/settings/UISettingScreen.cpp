#include "frontend/settings/UISettingScreen.h"

#include "core/settings/Settings.h"
#include "engine/reflection/Reflect.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Toggle.h"
#include "match/bowling/PitchCursor.h"
#include "telemetry/AnalyticsEvent.h"
#include "user/manager/ActiveQuality.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(UISettingScreen)
{
    Base<SettingsScreen>();
    FIELD(m_Misc);
}

namespace
{
// In the format of the event "ingame_setting".
std::vector<std::string> DescribeSettings()
{
    using enum Settings::Switch;
    const auto flag = [](Settings::Switch setting) { return Settings::GetIsOn(setting) ? "True" : "False"; };
    return { ToText(GetQualityLevel()), fmt::format("{}|{}", flag(Sound), flag(Commentary)),
             Settings::GetCommentaryLanguage() == CommentaryLanguage::English ? "english" : "hindi",
             fmt::format("batcam:{}|bowlcam:{}", ToText(GameManager::Instance()->GetMatchTerms().BattingCamSelected),
                         ToText(Settings::GetBowlingCam())),
             fmt::format("misc|timingmeter:{}|balltrail:{}|balltype:{}|pitchCursor:{}|greenBar:{}", flag(TimingMeter),
                         flag(BallTrail), flag(BallType), flag(PitchCursor), flag(GreenBar)) };
}
}

void UISettingScreen::OnShow()
{
    SettingsScreen::OnShow();
    m_Misc.Get()->SetIsInteractable(GameManager::Instance()->IsSinglePlayer());  // online, both players have the same aids
    m_SettingsWhenShown = DescribeSettings();
}

void UISettingScreen::OnHide()
{
    SettingsScreen::OnHide();
    const std::vector<std::string> now = DescribeSettings();
    AnalyticsEvent::Instance().Send(
        "ingame_setting",
        { "controlchoose", now[0], now[1], now[2], now[3], now[4], now != m_SettingsWhenShown ? "True" : "False" },
        AnalyticsEvent::Tail::Full);
}
