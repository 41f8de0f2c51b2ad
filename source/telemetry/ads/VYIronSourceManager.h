#pragma once

#include "core/singletons/MonoSingleton.h"

#include <functional>
#include <string>

// What a place where an advert was watched is worth. The screen that asked gives the goods.
struct RewardedVideoPlacement
{
    std::string placementName;
    std::string rewardName;
    int         rewardAmount = 0;

    std::string ToString() const;
};

// The game's only front to adverts. Until somebody else buys the place, it shows our own.
//
//     VYIronSourceManager::Instance().ShowRewardedVideo(ToText(AdPlacement::Store_FreePrize), giveReward,
//                                                       &VYIronSourceManager::OnAdAvalabilityStatus);
class VYIronSourceManager : public MonoSingleton<VYIronSourceManager>
{
    REFLECTED(VYIronSourceManager);

public:
    // The usual answer to a request for a video: tells the player if there is none.
    static void OnAdAvalabilityStatus(bool status, const std::string& placementName);
    // The same for the pause screen, which must settle first.
    static void OnDelayedAdAvalabilityStatus(bool status, const std::string& placementName);

    using PlacementHandler    = std::function<void(const RewardedVideoPlacement& placement)>;
    using AvailabilityHandler = std::function<void(bool isShown, const std::string& placementName)>;

    void Init();  // gets the first advert ready

    // First comes whether there is one to show; ours need no connection. While the first ones are still being downloaded, the player waits
    // a few seconds. Then, if he watched it to its end, the result, and in every case that it was closed; or that it failed to show. Any
    // handler may be absent.
    void ShowRewardedVideo(const std::string& placementName, PlacementHandler rewardedVideoResult,
                           AvailabilityHandler adAvalabilityStatus = {}, PlacementHandler rewardedVideoClosed = {},
                           PlacementHandler rewardedVideoAdFailed = {});
    bool isRewardedVideoAvailable(const std::string& placementName) const;

    // Between two parts of the game, which goes on with the call; at once if there is none to show. After one, the next takes some
    // minutes to be ready: the game asks after every over.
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
