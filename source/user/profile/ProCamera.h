#pragma once

#include "user/profile/UserProfile.h"

// The pro camera is the view from the batsman's helmet. It is bought permanently, or unlocked for one match by a video.
inline bool GetIsProCamUnlocked(const UserProfile& profile)
{
    return profile.isProCamPurchased || profile.isAdWatchedOnce;
}

// The batting camera of a match: the player's choice, unless that is locked or the match is online.
inline BattingCam GetBattingCamInForce(const UserProfile& profile, bool isOnline)
{
    const bool isRefused = profile.battingCamSelected == BattingCam::Helmet && (isOnline || !GetIsProCamUnlocked(profile));
    return isRefused ? BattingCam::Normal : profile.battingCamSelected;
}
