#include "frontend/settings/SettingView.h"

#include "engine/Log.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Toggle.h"
#include "telemetry/AnalyticsEvent.h"

REFLECT(Orvel::UI::SettingView)
{
    Base<Orvel::UI::AnimatableState>();
    OPTIONAL_FIELD(m_Statistics);
}

namespace Orvel::UI
{
void SettingView::OnShow()
{
    Toggle* statistics = m_Statistics.Get();
    if (!statistics)
        return;
    statistics->SetIsOn(Preferences::Get().GetInt(AnalyticsEvent::IsAllowedPreference, 1) == 1);
    statistics->onChanged.Add(*this, [](bool isOn) {
        Preferences::Get().SetInt(AnalyticsEvent::IsAllowedPreference, isOn ? 1 : 0);
        AnalyticsEvent::Instance().StartSession(isOn);
    });
}

void SettingView::OnHide()
{
    if (Toggle* statistics = m_Statistics.Get())
        statistics->onChanged.Clear();
    // A crash would cost him his choices.
    if (!Preferences::Get().SaveNow())
        Log::Warning("The settings are not kept: the next start has the old ones.");
}
}
