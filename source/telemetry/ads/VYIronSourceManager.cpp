/*
 * Takes requests for rewarded videos and interstitials and runs them on the one OfflineAds screen.
 * A video request goes to ShowVideo, at once or after a wait in a coroutine; this reports the
 * availability first and leaves the rest to the callback given to OfflineAds. An interstitial
 * doesn't wait: if none can be shown, the game goes on at once. The time of the next interstitial
 * is kept between requests, and videos neither check nor change it.
 */
#include "telemetry/ads/VYIronSourceManager.h"

#include "core/defines/AdPlacement.h"
#include "core/logging/LoggerUtil.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "engine/time/Scheduler.h"
#include "telemetry/AnalyticsEvent.h"
#include "telemetry/ads/OfflineAds.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/FullScreenRaycastBlocker.h"
#include "ui/popup/PopupBuilder.h"
#include "user/profile/InternetStatus.h"

#include <fmt/format.h>

REFLECT_ENUM(AdPlacement, Daily_Login, Legend_Revive, Prematchreward_Legendary, Unlockmatch_Legendary, QM_Elvane,
             QM_ResultScreen, TM_TournamentUnlock, TM_EntryTicket, Store_BasicPack, Store_DailyDeal, Store_FreePrize,
             Store_Ticket, Store_Energy, Store_Coins, Store_Gems, QM_Autoplay5, QM_AutoplayInnings, TM_Autoplay5,
             TM_AutoplayInnings, TT_Autoplay10, TT_AutoplaySession, TT_AutoplayDay, TT_AutoplayInning, QM_Restart, TM_Restart,
             Legend_Restart, TT_Declare, QM_Over2, MP_Buff, QM_Buff, Strategic_Timeout, Pro_Cam, MP_Stamina, QM_LegendTeam,
             MP_GachaTimer, MP_Jersey, TT_Elvane, QM_Revive, TT_Revive, SuperOver_Entry, SuperOver_Revive, SuperOver_Elvane,
             Legend_MatchEnd, QM_OverEnd, QM_InningsEnd, QM_MatchEnd, TM_OverEnd, TM_InningsEnd, TM_MatchEnd, TT_OverEnd,
             TT_InningsEnd, TT_MatchEnd, TT_SessionEnd, MP_MatchEnd, Legend_OverEnd, SuperOver_MatchEnd, DefaultBanner,
             DefaultInterstitial, Dummy_IN, Dummy_RV, Spin_Wheel)

REFLECT(VYIronSourceManager)
{}

using Orvel::UI::LoadAdFullScreenRaycastBlocker;

namespace
{
constexpr double SecondsBetweenInterstitials = 180;

void ShowNoVideosPopup(std::string_view button)
{
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("Rewards")
        .SetDescription("No videos available. Try again later", true)
        .SetButton(button)
        .Show();
}
}

std::string RewardedVideoPlacement::ToString() const
{
    return fmt::format("{} : {} : {}", placementName, rewardName, rewardAmount);
}

void VYIronSourceManager::Init()
{
    // The screen itself isn't needed yet. Getting it early lets its OnInitialize read the list and
    // start the downloads before the first request.
    ResuableUIContainer::Get<OfflineAds>();
}

// There is only one advert screen, so nothing is available while it is open. The place makes no
// difference.
bool VYIronSourceManager::isRewardedVideoAvailable(const std::string& /*placementName*/) const
{
    return !ResuableUIContainer::GetIsShown<OfflineAds>() &&
           ResuableUIContainer::Get<OfflineAds>()->isOfflineRewardedAvailable();
}

bool VYIronSourceManager::isInterstitialAvailable(const std::string& /*placementName*/) const
{
    return Clock::Get().GetRealSeconds() >= m_NextInterstitialSeconds && !ResuableUIContainer::GetIsShown<OfflineAds>() &&
           ResuableUIContainer::Get<OfflineAds>()->isInterStatialAvailable();
}

void VYIronSourceManager::ShowRewardedVideo(const std::string& placementName, PlacementHandler rewardedVideoResult,
                                            AvailabilityHandler adAvalabilityStatus, PlacementHandler rewardedVideoClosed,
                                            PlacementHandler rewardedVideoAdFailed)
{
    LoggerUtil::Log("ShowRewardedVideo :: GetInternetStatus() :: " + ToText(GetInternetStatus()));
    AnalyticsEvent::Instance().RewardedAdlick(placementName);
    // Owns the name and the handlers, because the coroutine can go on after this call has
    // returned.
    VideoRequest request{ placementName, std::move(rewardedVideoResult), std::move(adAvalabilityStatus),
                          std::move(rewardedVideoClosed), std::move(rewardedVideoAdFailed) };
    // If another advert is already open, this doesn't wait: the message would cover its buttons.
    if (isRewardedVideoAvailable(placementName) || ResuableUIContainer::GetIsShown<OfflineAds>())
        ShowVideo(request);
    else
        StartRoutine(ShowRewardedVideoUsingCorutine(std::move(request)));
}

// Uses real time, because the pause screen also shows videos.
Routine VYIronSourceManager::ShowRewardedVideoUsingCorutine(VideoRequest request)
{
    constexpr int   LongestWait   = 9;
    constexpr float BackdropAlpha = 0.88f;
    ResuableUIContainer::Show<LoadAdFullScreenRaycastBlocker>()->UpdateView("PLEASE WAIT LOADING AD...", BackdropAlpha);
    // Checks first and then about once a second, so a download that takes 2.5 seconds ends the
    // wait after 3. After nine seconds the wait ends anyway, and ShowVideo checks again and
    // reports what it finds.
    for (int waitTime = 0; waitTime < LongestWait && !isRewardedVideoAvailable(request.placementName); ++waitTime)
        co_await RealSeconds(1);
    // Removed first, so that it covers neither the advert nor a message that there is none.
    ResuableUIContainer::Hide<LoadAdFullScreenRaycastBlocker>();
    ShowVideo(request);
}

void VYIronSourceManager::ShowVideo(const VideoRequest& request)
{
    const bool isShown = isRewardedVideoAvailable(request.placementName);
    if (request.onAvailability)
        request.onAvailability(isShown, request.placementName);
    AnalyticsEvent::Instance().RewardedAdServed(request.placementName, isShown);
    // No other handler follows. onFailed is for the case below, where an advert was available but
    // none could be opened.
    if (!isShown)
        return;

    const RewardedVideoPlacement placement{ .placementName = request.placementName, .rewardName = "Reward", .rewardAmount = 1 };
    // Copies the handlers, because `request` may be gone when the advert closes.
    const auto onFinished = [placement, onResult = request.onResult, onClosed = request.onClosed](bool isWatched) {
        if (isWatched && onResult)
            onResult(placement);
        if (onClosed)
            onClosed(placement);
    };
    // If UpdateView gives false, it doesn't call onFinished, so onFailed takes the place of
    // onClosed.
    if (!ResuableUIContainer::Show<OfflineAds>()->UpdateView(OfflineAdType::Rewarded, onFinished) && request.onFailed)
        request.onFailed(placement);
}

void VYIronSourceManager::ShowInterstitial(const std::string& placementName, std::function<void()> onCloseAdBtnClick,
                                           const std::string& extraData)
{
    LoggerUtil::Log("ShowInterstitial" + placementName + "extraData : " + extraData);
    const auto onClosed = [onClosed = std::move(onCloseAdBtnClick)](bool) {
        if (onClosed)
            onClosed();
    };
    // If nothing is available, the screen isn't even opened. UpdateView gets a copy of `onClosed`,
    // so it can still be called below if no advert was shown.
    const bool isShown = isInterstitialAvailable(placementName) &&
                         ResuableUIContainer::Show<OfflineAds>()->UpdateView(OfflineAdType::Interstatial, onClosed);
    // Counted from the opening, not from the closing: an advert opened at 100 seconds allows the
    // next at 280. A failed try leaves the limit alone, so the next request may succeed.
    if (isShown)
        m_NextInterstitialSeconds = Clock::Get().GetRealSeconds() + SecondsBetweenInterstitials;
    else
        onClosed(false);
    LoggerUtil::Log(isShown ? "ShowInterstitial isInterstitialReady - True" : "ShowInterstitial: none is ready");
    AnalyticsEvent::Instance().InterstitialAds(placementName, isShown, extraData);
}

void VYIronSourceManager::OnAdAvalabilityStatus(bool status, const std::string& placementName)
{
    if (status)
        return;
    AnalyticsEvent::Instance().OnNoAdsAvailable(placementName);
    ShowNoVideosPopup("Continue");
}

void VYIronSourceManager::OnDelayedAdAvalabilityStatus(bool status, const std::string& /*placementName*/)
{
    // Real time, because the game's own time may stand still during a pause. The lambda captures
    // nothing, so the screen that asked may be gone by then.
    constexpr float DelaySeconds = 0.5f;
    if (!status)
        Scheduler::Get().AfterReal(DelaySeconds, [] { ShowNoVideosPopup("OK"); });
}
