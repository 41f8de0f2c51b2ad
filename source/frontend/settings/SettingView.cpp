#include "frontend/settings/SettingView.h"

#include "core/settings/Release.h"
#include "core/settings/Settings.h"
#include "engine/device/Machine.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "online/accounts/AccountManager.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/framework/StateMachine.h"
#include "ui/guide/GuidedTour.h"
#include "ui/notices/SpecialCasePopup.h"
#include "ui/popup/PopupBuilder.h"
#include "user/bars/StoreEntry.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"

REFLECT(Orvel::UI::SettingView)
{
    Base<SettingsScreen>();
    FIELD(m_VersionNumberText);
    FIELD(m_ControlsMark);
    FIELD(m_Help);
    FIELD(m_Statistics);
    METHOD(OnPrivacyPolicyClick);
    METHOD(OnClickHelp);
    METHOD(OnClickSignOut);
}

namespace Orvel::UI
{
namespace
{
constexpr const char* HelpScreenName = "HelpView";
}

void SettingView::OnInitialize()
{
    SettingsScreen::OnInitialize();
    SetWords(m_VersionNumberText, "V: " + Release::Load().version);
    m_Statistics.Get()->SetIsOn(Preferences::Get().GetInt(AnalyticsEvent::IsAllowedPreference, 1) == 1);
    m_Statistics.Get()->onChanged.Add(this, &SettingView::OnStatisticsChanged);
}

void SettingView::OnShow()
{
    SettingsScreen::OnShow();
    if (std::exchange(m_OpensOnSupport, false))
        SelectTab("FollowUs");
    SetShown(m_Help, GetGameObject().GetInParents<StateMachine>()->GetHasScreen(HelpScreenName));
}

void SettingView::OnUpdate()
{
    SetShown(m_ControlsMark, !GuidedTour::isFTUEPlaying() && Settings::GetHasUnseenControls());
}

void SettingView::OnStatisticsChanged(bool isAllowed)
{
    Preferences::Get().SetInt(AnalyticsEvent::IsAllowedPreference, isAllowed ? 1 : 0);
    if (isAllowed)
        Preferences::Get().SetInt(AnalyticsEvent::IsAcceptedPreference, AnalyticsEvent::CurrentTerms);  // shown here too
    AnalyticsEvent::Instance().StartSession(isAllowed);
}

void SettingView::OnPrivacyPolicyClick()
{
    const std::string address = Release::Load().privacyPolicy;
    if (address.empty() || !Machine::Get().OpenAddress(address))
        ResuableUIContainer::Show<InfoPopupView>()->UpdateMessage("Privacy", Language::Get().Translate("PRIVACY_POLICY"));
}

void SettingView::OnClickHelp()
{
    OpenScreen(*this, HelpScreenName);
}

void SettingView::OnClickSignOut()
{
    const Account* user = Accounts::Instance().GetUser();
    PopupBuilder::Reset()
        .SetTitle(!user || user->GetIsGuest() ? "Guest account" : "Sign out")
        .SetDescription(AccountManager::AddLogin("Your progress stays on this device when you sign out."))
        .SetButton("Yes", &AccountManager::SignOutToLogin)
        .SetButton("No")
        .Show();
}
}
