/*
 * Leads from the start of the login scene to the sign-in, as a chain of routines and callbacks.
 * LoadGame reads the tables, then either shows the consent panel or goes straight to
 * OnGDPRAccepted. From there AcceptAfterWaiting stores the answer, starts the analytics session
 * and has the permissions checked, and OnPermissionGranted hands over to the login controller. The
 * panel's buttons for agreeing and signing in join the same chain, and m_HasAccount carries that
 * choice to its end.
 */
#include "app/startup/GameLaunchSequence.h"

#include "app/startup/DamagedGame.h"
#include "app/startup/PermissionController.h"
#include "core/settings/ServerAddress.h"
#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/app/Engine.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"
#include "frontend/login/UILoginFlowController.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/SpecialCasePopup.h"

#include <fmt/format.h>

REFLECT(GameLaunchSequence)
{
    FIELD(m_WaitingText);
    FIELD(m_AgreeButton);
    FIELD(m_SignInButton);
    FIELD(m_StatisticsToggle);
    FIELD(m_GDPRObject);
    FIELD(m_DotSeconds);
    METHOD(OnGDPRAccepted);
    METHOD(OnSignIn);
    METHOD(OnQuit);
    METHOD(OnPrivacy);
}

namespace
{
constexpr const char* IsAcceptedKey  = AnalyticsEvent::IsAcceptedPreference;
constexpr const char* WaitingTexts[] = { "Please wait", "Please wait.", "Please wait..", "Please wait..." };

// Consent is asked once per installation, and again if the game collects more than the player has agreed to.
bool GetMustAsk()
{
    const Preferences& preferences = Preferences::Get();
    const int          accepted    = preferences.GetInt(IsAcceptedKey);
    if (accepted >= AnalyticsEvent::CurrentTerms)
        return false;
    // 0 means that nobody has agreed yet. An older number asks again only if statistics are
    // allowed and a server is set: with 1 stored and CurrentTerms at 2, a player who has switched
    // statistics off is not asked.
    return accepted == 0 ||
           (preferences.GetInt(AnalyticsEvent::IsAllowedPreference, 1) == 1 && !ServerAddress::Load().address.empty());
}
}

void GameLaunchSequence::OnStart()
{
    AnalyticsEvent& analytics = AnalyticsEvent::Instance();
    analytics.GameLaunchEvent(true);
    analytics.DeviceDetails();
    analytics.SplashLoadingInIt(fmt::format("{}", static_cast<float>(Clock::Get().GetRealSeconds())));

    ShowConsentPanel(false);
    StartRoutine(LoadGame());
}

Routine GameLaunchSequence::LoadGame()
{
    co_await NextPass();  // show the screen first: reading the tables blocks the game
    if (!GameDataReader::Instance().LoadData())
    {
        ShowDamagedGame();
        co_return;
    }

    if (!GetMustAsk())
    {
        // A player who needn't be asked takes the same way as one who agrees. GetMustAsk is still
        // false in AcceptAfterWaiting, so the stored consent stays untouched.
        OnGDPRAccepted();
        co_return;
    }
    ShowConsentPanel(true);
    AnalyticsEvent::Instance().OnPrivacyPolicyPopupShow();
}

// The panel and the waiting text take turns: one is shown while the other is hidden. Each handle
// may be empty, and that part is then left out.
void GameLaunchSequence::ShowConsentPanel(bool isShown)
{
    if (GameObject* panel = m_GDPRObject.Get())
        panel->SetActive(isShown);
    if (Text* waiting = m_WaitingText.Get())
        waiting->GetGameObject().SetActive(!isShown);
    if (!isShown)
        return;
    // The panel also appears for changed terms, to a player who has been here before. Only a first
    // start offers the sign-in with an existing account, and only if there is a server.
    const bool isFirstStart = Preferences::Get().GetInt(IsAcceptedKey) == 0;
    SetShown(m_SignInButton, isFirstStart && !ServerAddress::Load().address.empty());
    Ui::Get().focus.Set(m_AgreeButton.Get());
}

void GameLaunchSequence::OnGDPRAccepted()
{
    ShowConsentPanel(false);  // now, so that a second press can't do it again
    StartRoutine(AcceptAfterWaiting());
}

// Signing in counts as agreeing. The flag comes first, because OnPermissionGranted reads it at the
// end of the chain that starts here.
void GameLaunchSequence::OnSignIn()
{
    m_HasAccount = true;
    OnGDPRAccepted();
}

Routine GameLaunchSequence::AcceptAfterWaiting()
{
    // Asked before anything is written: both the statistics choice and the accepted terms feed
    // into GetMustAsk, so a later call could return false for a consent given just now.
    const bool isNew = GetMustAsk();
    if (const Toggle* toggle = m_StatisticsToggle.Get(); isNew && toggle)
        Preferences::Get().SetInt(AnalyticsEvent::IsAllowedPreference, toggle->GetIsOn() ? 1 : 0);

    // Four texts of m_DotSeconds each: with the default of 0.3, the wait takes about 1.2 seconds.
    for (const char* words : WaitingTexts)
    {
        if (Text* waiting = m_WaitingText.Get())
            waiting->SetText(words);
        co_await RealSeconds(m_DotSeconds);
    }

    if (isNew)
        Preferences::Get().SetInt(IsAcceptedKey, AnalyticsEvent::CurrentTerms);
    // Saved immediately, or the question would come again after a crash.
    if (isNew && !Preferences::Get().SaveNow())
        Log::Warning("The consent is not kept: the next start asks again.");
    // A missing choice counts as allowed, as in GetMustAsk. The two defaults have to agree.
    AnalyticsEvent::Instance().StartSession(Preferences::Get().GetInt(AnalyticsEvent::IsAllowedPreference, 1) == 1);
    AnalyticsEvent::Instance().OnPrivacyPolicyAction("Agree");

    // The answers may take long, so the callback holds a Handle and does nothing if this object is
    // gone by then. Without a controller, the sign-in follows at once.
    if (PermissionController* permissions = PermissionController::Instance())
        permissions->CheckPermissions([launch = Handle<GameLaunchSequence>(this)] {
            if (launch)
                launch.Get()->OnPermissionGranted();
        });
    else
        OnPermissionGranted();
}

void GameLaunchSequence::OnPermissionGranted()
{
    if (UILoginFlowController* login = UILoginFlowController::Instance())
        login->InitAfterPermissionChecked(m_HasAccount);
}

// Stores no answer, so the next start asks again.
void GameLaunchSequence::OnQuit()
{
    AnalyticsEvent::Instance().OnPrivacyPolicyAction("Quit");
    Engine::Get().Quit();
}

// Leaves the panel open and the question unanswered: the player still has to agree or quit.
void GameLaunchSequence::OnPrivacy()
{
    AnalyticsEvent::Instance().OnPrivacyPolicyAction("Privacy");
    ResuableUIContainer::Show<Orvel::UI::InfoPopupView>()->UpdateMessage("Privacy",
                                                                         Language::Get().Translate("PRIVACY_POLICY"));
}
