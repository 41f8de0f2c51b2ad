#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "ui/framework/AnimatableState.h"

#include <optional>
#include <string>

class GameObject;
class GridLayout;
class OfferWallPanelView;
class ScrollView;
class Text;

namespace Orvel::UI
{
// The first screen of the main menu, with a card for every mode.
class HomePanelView : public AnimatableState
{
    REFLECTED(HomePanelView);

public:
    // Does the same as pressing that card: for a locked mode, a popup explains why.
    void OnClickButton(const std::string& card);

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnHide() override;
    void OnDispose() override;
    void OnUpdate() override;
    void OnRevealAnimationFinish() override;

private:
    void ArrangeCards();
    void RefreshCards();
    void ShowOffers();
    bool ShowNews();
    void OnDailyRewardHidden();
    bool GetIsFree() const;
    void FollowOtherDevice();
    bool OfferDailyReward(bool isLaunch);
    bool OfferNoAds(bool isLaunch);

    void OnClickFreeReward();
    void OnClickNoAds();

    Handle<ScrollView> m_Modes;
    Handle<GridLayout> m_Cards;
    Handle<GameObject> m_FreeRewardTime;  // until the next one
    Handle<Text>       m_FreeRewardText;
    Handle<GameObject> m_NoAdsButton;
    Handle<GameObject> m_Tip;  // shown if there are no offers
    Handle<Text>       m_TipText;

    Handle<GameObject>         m_OffersPanel;
    Handle<OfferWallPanelView> m_OfferWallPanelView;

    bool m_IsRevealed = false;

    static inline bool s_IsFreshLaunch = false;  // until the offers for the start of the game were shown, perhaps after a match
    static inline int  s_DayOfReward   = 0;      // when the daily reward was offered last, in this run

    // Kept for when the player comes back from another scene
    static inline std::string s_LastCard;  // gets the focus
    static inline Vector2     s_ModesPosition{ 0, 0 };
};
}
