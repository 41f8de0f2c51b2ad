#pragma once

#include "core/singletons/MonoSingleton.h"

#include <functional>
#include <string>

// The reward for a video at this place. The screen that has requested it gives the reward.
struct RewardedVideoPlacement
{
    std::string placementName;
    std::string rewardName;
    int         rewardAmount = 0;

    std::string ToString() const;
};

// Shows all adverts of the game. At present these are its own:
//
//     VYIronSourceManager::Instance().ShowRewardedVideo(ToText(AdPlacement::Store_FreePrize), giveReward,
//                                                       &VYIronSourceManager::OnAdAvalabilityStatus);
class VYIronSourceManager : public MonoSingleton<VYIronSourceManager>
{
    REFLECTED(VYIronSourceManager);

public:
    // A handler for most callers: tells the player if there is no video.
    static void OnAdAvalabilityStatus(bool status, const std::string& placementName);
    // The same for the pause screen, with a short delay.
    static void OnDelayedAdAvalabilityStatus(bool status, const std::string& placementName);

    using PlacementHandler    = std::function<void(const RewardedVideoPlacement& placement)>;
    using AvailabilityHandler = std::function<void(bool isShown, const std::string& placementName)>;

    void Init();  // loads the first advert

    // The handlers are called in this order: first whether there is an advert (no connection is needed for the game's own). If
    // the first adverts are still being downloaded, the player waits a few seconds. Then the result, if he has watched it to
    // its end, and in every case that it was closed; or that it couldn't be shown. Any handler may be empty.
    void ShowRewardedVideo(const std::string& placementName, PlacementHandler rewardedVideoResult,
                           AvailabilityHandler adAvalabilityStatus = {}, PlacementHandler rewardedVideoClosed = {},
                           PlacementHandler rewardedVideoAdFailed = {});
    bool isRewardedVideoAvailable(const std::string& placementName) const;

    // Shows an advert between two parts of the game, which continues in the callback; at once if there is no advert. After one,
    // the next is available only after some minutes, because the game asks after every over.
    void ShowInterstitial(const std::string& placementName, std::function<void()> onCloseAdBtnClick,
                          const std::string& extraData = {});
    bool isInterstitialAvailable(const std::string& placementName) const;

private:
    struct VideoRequest
    {
        std::string         placementName;
        PlacementHandler    onResult;
        AvailabilityHandler onAvailability;
        PlacementHandler    onClosed;
        PlacementHandler    onFailed;
    };

    Routine ShowRewardedVideoUsingCorutine(VideoRequest request);
    void    ShowVideo(const VideoRequest& request);

    double m_NextInterstitialSeconds = 0;  // since the game was started
};
