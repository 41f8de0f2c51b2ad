#pragma once

#include "user/profile/UserProfile.h"

// The pro camera, the view from the batsman's helmet, is bought for good or opened for one match by a video.
inline bool GetIsProCamUnlocked(const UserProfile& profile)
{
    return profile.isProCamPurchased || profile.isAdWatchedOnce;
}

// The batting camera that a match uses: the player's choice, unless it is locked or the match is online.
inline BattingCam GetBattingCamInForce(const UserProfile& profile, bool isOnline)
{
    const bool isRefused = profile.battingCamSelected == BattingCam::Helmet && (isOnline || !GetIsProCamUnlocked(profile));
    return isRefused ? BattingCam::Normal : profile.battingCamSelected;
}
