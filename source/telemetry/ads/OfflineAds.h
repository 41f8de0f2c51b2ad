#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <functional>
#include <string>
#include <vector>

class UIGenericButton;

enum class OfflineAdType { None, Rewarded, Interstatial };

// An advert of our own, from content/Settings/HouseAds.json or the server's "OfflineAdsConfig".
struct OfflineAdData
{
    std::string   name;  // of its poster in content/UI/Adverts/, or of a picture to download
    OfflineAdType type    = OfflineAdType::None;
    bool          enabled = true;
    std::string   url;  // a tap on the poster opens it
};

// Shows adverts of our own over everything else. A reward is earned by staying until the countdown has ended; leaving is
// possible at any time. An interstitial closes by itself.
class OfflineAds : public AbstractAnimatableResuableUI
{
    REFLECTED(OfflineAds);

public:
    using ClosedHandler = std::function<void(bool isWatched)>;  // to its end

    // After Show. The call comes exactly once, however the advert ends. False, and no call, if there is nothing to show.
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
    bool                              ShowPoster(const OfflineAdData& ad);
    void                              ShowTimeLeft();
    void                              OpenLink();
    void                              Finish();

    Handle<GameObject>      m_Poster;  // what the advert has drawn stands below it
    Handle<Text>            m_TimerText;
    Handle<GameObject>      m_TimerRoot;
    Handle<UIGenericButton> m_Close;
    float                   m_Seconds = 4;

    std::vector<OfflineAdData> m_OfflineAdData;
    OfflineAdType              m_Adtype = OfflineAdType::None;
    std::string                m_Url;
    float                      m_SecondsLeft = 0;
    ClosedHandler              m_OnAdFinished;
};
