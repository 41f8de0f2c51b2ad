/*
 * Turns moments in the life of the app into analytics events, from launch and loading to sign-in,
 * guides, ratings and failed requests. A typical method gives Send an event name, values whose
 * meaning depends on their position, and a Tail; sign-in and the guides also fill slots of a
 * Record by hand. AddEvent goes through Note and EventFailed through SendFailure, while
 * UpdateGamePlayTime sends nothing and adds to a stored total. Preferences carry that total and
 * the mark of the first launch from one run to the next.
 */
#include "telemetry/AnalyticsEvent.h"
#include "core/logging/LoggerUtil.h"
#include "core/quality/QualitySettingHandler.h"
#include "core/util/Dates.h"
#include "engine/Words.h"
#include "engine/device/Machine.h"
#include "engine/drawing/Device.h"
#include "engine/files/Preferences.h"
#include "engine/time/Clock.h"
#include "telemetry/collector/GeoInfo.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/FTUEState.h"
#include "user/profile/UserProfile.h"

#include <fmt/chrono.h>

namespace
{
// A stored 1 means that a launch was already reported, so the install is no longer fresh, the
// reverse of what the key's name suggests.
constexpr const char* IsFreshInstallKey = "KEY_IS_FRESH_INSTALL";
}

void AnalyticsEvent::GameLaunchEvent(bool mGameLaunch)
{
    if (!mGameLaunch)
        return;
    // Read before the key is written below. The other way round, the first launch would already
    // find the 1 and never count as fresh.
    const bool isFresh = Preferences::Get().GetInt(IsFreshInstallKey) != 1;
    if (!Preferences::Get().GetHas(IsFreshInstallKey))
        Preferences::Get().SetInt(IsFreshInstallKey, 1);
    // A first launch sends two events, game_first_open and then game_launch with its flag set.
    // Later launches send just the second.
    if (isFresh)
        GameFirstOpen();
    Send("game_launch", { ToFlag(isFresh) }, Tail::Environment);
}

void AnalyticsEvent::GameFirstOpen()
{
    Send("game_first_open", {}, Tail::Environment);
}

void AnalyticsEvent::DeviceDetails()
{
    // The kind of device and the platform are fixed texts. The rest comes from the machine, the
    // graphics driver and the network state at the time of the call.
    const MachineInfo& machine = Machine::Get().GetInfo();
    Send("device_type",
         { "Desktop", machine.name, machine.model, std::to_string(machine.memoryMegabytes), machine.system, "Linux",
           Device::Get().GetDriverName(), GetNetworkStatus() },
         Tail::Environment);
}

void AnalyticsEvent::SplashLoadingInIt(Words loading_time)
{
    Send("splash_loading_init", { "true", loading_time }, Tail::Environment);
}

void AnalyticsEvent::SplashLoadingComplete(Words loading_time)
{
    Send("splash_loading_complete", { "true", loading_time }, Tail::Environment);
}

void AnalyticsEvent::OnPrivacyPolicyPopupShow()
{
    Send("privacy_policy_click", {}, Tail::Environment);
}

void AnalyticsEvent::OnPrivacyPolicyAction(Words action)
{
    Send("privacy_policy_action", { action }, Tail::Environment);
}

void AnalyticsEvent::OnLoginButtonClick()
{
    Send("login_button_click", {}, Tail::Environment);
}

// The message is reported for a failure only. A success leaves its place empty.
void AnalyticsEvent::OnGPGSAuth(bool status, Words msg)
{
    Send("GPGS_auth", { ToWord(status), status ? "" : msg }, Tail::Environment);
}

// Accounts are those of the game's own server, so the event names their kind instead of a sign-in service. Only signing in to one
// with a name and a password can fail. They have no e-mail address, and its place stays empty.
void AnalyticsEvent::UserLogin(bool status)
{
    // A failed attempt looks up no account, so one that is still signed in isn't reported by
    // mistake. The event then says "Account" with an empty id.
    const Account* user = status ? Accounts::Instance().GetUser() : nullptr;
    Record         rest;
    rest[AccountSlot] = user ? user->id : "";
    Send("user_login", { "true", ToWord(status), user && user->GetIsGuest() ? "Guest" : "Account", user ? user->id : "" },
         Tail::Environment, rest);
}

void AnalyticsEvent::userSignOut(Words login_type, Words username)
{
    Send("user_signout", { "true", "true", login_type, username }, Tail::Full);
}

void AnalyticsEvent::AppKill()
{
    Send("app_kill", { _currentScreenName }, Tail::Environment);
}

void AnalyticsEvent::LandedOnHomeScreen(bool is_returning, float timeInSec)
{
    Send("landed_on_home_screen", { ToWord(is_returning), fmt::format("{}", timeInSec) }, Tail::Full);
}

// The event's name is ftueType, not a fixed text, and indexString becomes its first value.
// ReportOnlineStep sends its steps through here as well.
void AnalyticsEvent::FTUEEvents(Words indexString, Words ftueType, bool appMinimize, Words param3, Words param4)
{
    Record       rest;
    // In the first match the player's level has no meaning yet, so it is left out. Later guides report it.
    GameManager* game = GameManager::Instance();
    // The comparison depends on the order of FTUEState: states up to and including
    // Gameplay_BattingBowling leave the level out. Without a game manager the level slot is still
    // filled.
    if (!game || game->GetUserProfile().currentFTUEState > FTUEState::Gameplay_BattingBowling)
        rest[LevelSlot] = GetParamForLevelAndTourName();
    Send(ftueType, { indexString, appMinimize ? "true" : "", param3, param4 }, Tail::Environment, rest);
}

void AnalyticsEvent::OnControlChange(bool isSwipe, bool isAfterFtue)
{
    Send("control_selection", { isSwipe ? "swipe" : "joystick", isAfterFtue ? "after_ftue" : "setting" }, Tail::Full);
}

void AnalyticsEvent::OnRateUsPopupInvoke()
{
    Send("rate_us_popup", { "rate_us" }, Tail::Full);
}

// A postponed rating discards the stars: 4 stars give "4" and "rated", but with isRemindMeLater
// they give "NA" and "remind_me_later".
void AnalyticsEvent::OnRateUsPopupAction(int stars, bool isRemindMeLater)
{
    Send("rate_us_popup_action",
         { isRemindMeLater ? "NA" : std::to_string(stars), isRemindMeLater ? "remind_me_later" : "rated" }, Tail::Full);
}

void AnalyticsEvent::AddEvent(Words eventName)
{
    Note("social", eventName, { { "Count", "Count" } });
}

// Adds the clock's whole reading to the stored total and keeps no note of what was added before,
// so the caller decides how often that reading counts.
void AnalyticsEvent::UpdateGamePlayTime()
{
    constexpr const char* TotalKey = "SessionTime_FB";  // total in whole seconds, as a text
    // A total that can't be read as a number starts again from 0. With "120" stored and 45.6
    // seconds on the clock, lrint gives 46 and "166" is saved.
    const std::uint64_t   before   = ReadNumber<std::uint64_t>(Preferences::Get().GetText(TotalKey)).value_or(0);
    const std::uint64_t   total    = before + static_cast<std::uint64_t>(std::lrint(Clock::Get().GetRealSeconds()));
    Preferences::Get().SetText(TotalKey, std::to_string(total));
}

void AnalyticsEvent::EventFailed(Words statusCode, Words statusMessage, std::string url)
{
    // Asks whether GeoInfo exists before using its instance. Without a known place the failure is
    // only logged and no event is sent.
    const GeoInfo* place = GeoInfo::IsIntanceCreated() ? &GeoInfo::Instance() : nullptr;
    if (!place || !place->GetIsKnown())
        return LoggerUtil::LogError("Catch for Error_Code: the server hasn't said where this device is");

    // Without a '?' find returns npos, and the minimum then keeps the whole length. "a/b?x=1" is
    // cut at 3 and becomes "a/b".
    url.resize(std::min(url.find('?'), url.size()));  // the parameters may contain secrets
    const MachineInfo& machine = Machine::Get().GetInfo();
    const GeoData&     data    = place->GetData();
    const std::int64_t now     = Utility::ConvertDatetimeToTimestamp(Clock::Get().GetLocalTicks());
    // The order of these values is the format of the event. The location fields are dereferenced
    // without a check of their own and count on the GetIsKnown test above.
    const Record       record{ "Error_Code",
                         statusCode,
                         statusMessage,
                         machine.id,
                         machine.name,
                         machine.model,
                         std::to_string(machine.memoryMegabytes),
                         "Linux",
                         machine.system,
                         std::to_string(QualitySettingHandler::EstimateGraphicsMegabytes()),
                         GetReachability(),
                         *data.org,
                         *data.country_name,
                         *data.city,
                         fmt::format("{}", *data.latitude),
                         fmt::format("{}", *data.longitude),
                         url,
                         fmt::format("{:%F %T}", fmt::gmtime(now)) };
    // Only for developers, because it says where the player is.
    for (const std::string& text : record)
        LoggerUtil::Log("##### Geo Info Error_Code:-" + text);
    SendFailure(record);
}
