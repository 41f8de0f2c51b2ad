#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <functional>
#include <string>
#include <vector>

class UIGenericButton;

enum class OfflineAdType { None, Rewarded, Interstatial };

// An advert for the game itself, from content/Settings/HouseAds.json or the server's "OfflineAdsConfig".
struct OfflineAdData
{
    std::string   name;  // a poster in content/UI/Adverts/, or a picture to download
    OfflineAdType type    = OfflineAdType::None;
    bool          enabled = true;
    std::string   url;  // opened by a tap on an interstitial's poster; after a rewarded advert, by a button
};

// Shows the game's own adverts over everything else. The player gets the reward if he stays until the end of the countdown; he
// can leave at any time. An interstitial closes automatically.
class OfflineAds : public AbstractAnimatableResuableUI
{
    REFLECTED(OfflineAds);

public:
    using ClosedHandler = std::function<void(bool isWatched)>;  // true: until the end

    // Call it after Show. `onAdClosed` is called exactly once, however the advert ends. False, without a call, if there is
    // nothing to show.
    [[nodiscard]] bool UpdateView(OfflineAdType type, ClosedHandler onAdClosed);

    bool isOfflineRewardedAvailable() const { return !FindAds(OfflineAdType::Rewarded).empty(); }
    bool isInterStatialAvailable() const { return !FindAds(OfflineAdType::Interstatial).empty(); }

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnHide() override;
    void OnHideAnimationFinish() override;
    void OnDispose() override;
    void OnFrame() override;

private:
    void                              DownloadNewAds();
    std::vector<const OfflineAdData*> FindAds(OfflineAdType type) const;
    bool                              ShowAny(std::vector<const OfflineAdData*> ads);
    bool                              ShowPoster(const OfflineAdData& ad);
    void                              ShowTimeLeft();
    void                              OpenLink();
    void                              Finish();

    Handle<GameObject>      m_Poster;  // contains the content of the advert
    Handle<Text>            m_TimerText;
    Handle<GameObject>      m_TimerRoot;
    Handle<GameObject>      m_Install;
    Handle<UIGenericButton> m_Close;
    float                   m_Seconds = 4;

    std::vector<OfflineAdData> m_OfflineAdData;
    OfflineAdType              m_Adtype = OfflineAdType::None;
    std::string                m_Url;
    float                      m_SecondsLeft = 0;
    ClosedHandler              m_OnAdFinished;
};
