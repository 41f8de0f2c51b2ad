#pragma once

#include "core/defines/MatchDefines.h"
#include "telemetry/ads/AdPlacement.h"

#include <functional>
#include <optional>
#include <string>

struct UserProfile;

enum class ADTriggerLocation { OverEnd, InningsEnd, MatchEnd, SessionEnd, StrategicTimeout };

struct AdSituation
{
    Defines::GameMode mode             = Defines::GameMode::QUICK_MATCH;
    bool              isTest           = false;
    bool              isMultiplayer    = false;
    bool              isGroundAdFree   = false;
    bool              hasBoughtNoAds   = false;
    bool              isCoolingDown    = false;
    int               oversPlayed      = 0;  // ever
    int               oversOfNewPlayer = 0;
};

// When the game interrupts play with an advert, and when it offers to sell their absence.
namespace AdPolicy
{
bool GetHasBoughtNoAds(const UserProfile& profile);  // for ever, or for days that still run

std::optional<AdPlacement> ChooseInterstitial(ADTriggerLocation location, const AdSituation& situation);

// `onAdClose` is always called: at once if no advert is due.
void ShowInterstitialAds(ADTriggerLocation location, std::function<void()> onAdClose = {}, const std::string& extraData = {});

// Whoever has watched a video for an auto-play or a declaration gets no interstitial for a while.
void SetCoolDownTimerForShoWingAds();

// A match has ended or was left.
void UpdateGameplaySessionFromNoAdsPOpup();

// True if the home screen should offer "no ads" now; the offer then counts as made.
bool CheckNoAdsPopup(bool isFreshLaunch);
}
