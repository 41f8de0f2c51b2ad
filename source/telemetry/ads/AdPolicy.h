#pragma once

#include "core/defines/AdPlacement.h"
#include "core/defines/MatchDefines.h"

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
    int               oversPlayed      = 0;  // in total
    int               oversOfNewPlayer = 0;
};

// Decides when the game shows an interstitial advert, and when it offers to remove them for money.
namespace AdPolicy
{
bool GetHasBoughtNoAds(const UserProfile& profile);  // permanently, or for days that aren't over yet

std::optional<AdPlacement> ChooseInterstitial(ADTriggerLocation location, const AdSituation& situation);

// `onAdClose` is always called; at once if no advert is shown.
void ShowInterstitialAds(ADTriggerLocation location, std::function<void()> onAdClose = {}, const std::string& extraData = {});

// After watching a video for an auto-play or a declaration, the player gets no interstitial for a while.
void SetCoolDownTimerForShoWingAds();

// Call it when a match has ended or was left.
void UpdateGameplaySessionFromNoAdsPOpup();

// True if the home screen should make the "no ads" offer now, which is then counted.
bool CheckNoAdsPopup(bool isFreshLaunch);
}
