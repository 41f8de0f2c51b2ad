#pragma once

#include "economy/gifts/DiscountWheel.h"
#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

class GameObject;
class GoodsPicture;
class Text;
class UIGenericButton;
class UIRewardItem;

// The screen of the discount wheel, with the result on the right.
class UIDiscountWheelPanel : public Orvel::UI::AnimatableState
{
    REFLECTED(UIDiscountWheelPanel);

protected:
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;

private:
    void OnSpinClick();
    void OnBuyClick();
    void Spin();
    void TurnTo(float degrees);
    void Refresh();
    void ShowOffer(const StoreBundle& offer);
    void FocusBesideOffer();

    Handle<GameObject>                m_Disc;
    std::vector<Handle<UIRewardItem>> m_Prizes;
    Handle<GameObject>                m_Offer;
    Handle<GameObject>                m_NoOffer;
    Handle<GoodsPicture>              m_Picture;
    Handle<Text>                      m_OfferName;
    Handle<Text>                      m_OfferAmount;
    Handle<Text>                      m_OfferDiscount;
    Handle<Text>                      m_UsualPrice;
    Handle<UIGenericButton>           m_BuyOffer;
    Handle<UIGenericButton>           m_SpinWheel;
    Handle<GameObject>                m_NextFreeSpin;
    Handle<Text>                      m_TimerText;

    std::optional<DiscountWheel> m_Wheel;
    float                        m_Degrees    = 0;
    bool                         m_IsSpinning = false;
};
