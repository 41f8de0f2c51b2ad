/*
 * Shows the wheel, the current offer and the button for the next spin, and plays the spin.
 * DiscountWheel decides and stores each result first; the animation then merely turns to it.
 * OnShow creates the wheel that the other methods use, so it has to run before them. Refresh
 * derives the offer and the button from the stored state and m_IsSpinning, and is called after
 * each change of these.
 */
#include "economy/gifts/UIDiscountWheelPanel.h"

#include "core/defines/AdPlacement.h"
#include "core/defines/Constants.h"
#include "economy/gifts/WheelFace.h"
#include "economy/rewards/UIRewardItem.h"
#include "economy/shop/BundlePurchase.h"
#include "economy/shop/GoodsPicture.h"
#include "economy/store/PurchaseManager.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "telemetry/AnalyticsEvent.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/SceneParts.h"
#include "ui/framework/StateMachine.h"
#include "ui/widgets/CurrencyIcons.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/bars/StoreEntry.h"
#include "user/home/ModeEntry.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

REFLECT(UIDiscountWheelPanel)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Disc);
    FIELD(m_Prizes);
    FIELD(m_Offer);
    FIELD(m_NoOffer);
    FIELD(m_Picture);
    FIELD(m_OfferName);
    FIELD(m_OfferAmount);
    FIELD(m_OfferDiscount);
    FIELD(m_UsualPrice);
    FIELD(m_BuyOffer);
    FIELD(m_SpinWheel);
    FIELD(m_NextFreeSpin);
    FIELD(m_TimerText);
    METHOD(OnSpinClick);
    METHOD(OnBuyClick);
}

namespace
{
// The ribbon can be asked for while no panel exists, which works because GetNextSpin is static and
// needs no loaded table.
const ModeEntry s_DiscountWheelCard({
    .card      = "SuperDiscount",
    .open      = [](Orvel::UI::StateMachine& menu) { menu.Open("UIDiscountWheelPanel"); },
    .getRibbon = [] { return std::string(DiscountWheel::GetNextSpin() == SpinType::Free ? "Free spin" : ""); },
});

// With 8 wedges, for example, each would take 45 degrees.
constexpr float DegreesOfAWedge = 360.0f / WheelFace::Wedges;
}

void UIDiscountWheelPanel::OnShow()
{
    AnalyticsEvent::Instance().SuperDiscountClick();
    // A new wheel at each opening loads its table again. The reference points into that wheel and
    // holds until the next emplace.
    const std::vector<StoreBundle>& items = m_Wheel.emplace().GetItems();
    for (std::size_t i = 0; i < m_Prizes.size(); ++i)
    {
        // Places without an item are hidden, and must be skipped below because items has no such
        // index.
        m_Prizes[i].Get()->GetGameObject().SetActive(i < items.size());
        if (i >= items.size())
            continue;
        m_Prizes[i].Get()->Init(items[i].GetAllItems().front());
        // Puts the disc where the spin for the stored offer ended, without animation: item 2 at 45
        // degrees a wedge means 90.
        if (items[i].productID == GameManager::Instance()->GetUserProfile().discountOffer.productID)
            TurnTo(static_cast<float>(i) * DegreesOfAWedge);
    }
    Refresh();
    FocusBesideOffer();
}

void UIDiscountWheelPanel::OnHide()
{
    Tweens::Get().StopGroup(this);
    // Closing may cut a spin short. Its result is already stored, and with the flag reset the next
    // opening shows that offer and accepts clicks.
    m_IsSpinning = false;
}

void UIDiscountWheelPanel::OnUpdate()
{
    const bool isWaiting = DiscountWheel::GetNextSpin() != SpinType::Free;
    // The visibility of this element doubles as the memory of the last state. Refresh sets it by
    // the same condition, so it runs once when the free spin is used or comes back, not each
    // frame.
    if (m_NextFreeSpin.Get()->GetIsActive() != isWaiting)
        Refresh();
    SetWords(m_TimerText, GameManager::Instance()->GetTimerManager().GetFormatedTime(Defines::FreeSinCoolDownTimerKey));
}

void UIDiscountWheelPanel::Refresh()
{
    // The new offer is stored before the wheel turns. Hiding it during the spin keeps the result
    // from showing early.
    const std::optional<StoreBundle> offer = m_IsSpinning ? std::nullopt : m_Wheel->GetOffer();
    SetShown(m_Offer, offer.has_value());
    SetShown(m_NoOffer, !offer);
    if (offer)
        ShowOffer(*offer);

    const SpinType   spin   = DiscountWheel::GetNextSpin();
    // Can be 0 in the last branch below. The button then reads "Get spins", and pressing it leads
    // to the store, since Spin gets no result.
    const int        tokens = GameManager::Instance()->GetUserWallet().Get(Wallet::DiscountWheelTokens);
    UIGenericButton& button = *m_SpinWheel.Get();
    SetShown(m_NextFreeSpin, spin != SpinType::Free);
    if (spin == SpinType::Free)
        button.SetUIButtonType("Free spin", ButtonType::GREEN);
    else if (spin == SpinType::Ads)
        button.SetAdButton("", "Spin again", ButtonType::GREEN);
    else
        // On other buttons a number alone is the price.
        button.SetIconandCountButton(tokens > 0 ? "Spin again" : "Get spins", Wallet::DiscountWheelTokens,
                                     fmt::format("{} left", tokens), ButtonType::BLUE);
}

void UIDiscountWheelPanel::ShowOffer(const StoreBundle& offer)
{
    const ItemAttributes item = offer.GetAllItems().front();
    // What the player pays now, as opposed to purchaseCost, the usual price. Its name also labels
    // the usual price, so both must be in the same currency.
    const ItemAttributes cost = offer.GetCurrentCost();
    m_Picture.Get()->Show(offer.bundleImageName, item);
    SetWords(m_OfferName, offer.productName);
    SetWords(m_OfferAmount, "×" + FormatAmount(item.value));
    SetWords(m_OfferDiscount, fmt::format("{}% off", offer.discountPercentage));
    SetWords(m_UsualPrice, fmt::format("Usually {} {}", FormatAmount(offer.purchaseCost.value), GetItemName(cost)));
    m_BuyOffer.Get()->SetIconandCountButton("Buy", offer.currencyType, FormatAmount(cost.value), ButtonType::YELLOW);
}

// Another spin drops the offer, and buying takes the money at once: neither is for a second press of Enter or A. The free spin of
// a new day is what the player came for.
void UIDiscountWheelPanel::FocusBesideOffer()
{
    if (m_Wheel->GetOffer() && DiscountWheel::GetNextSpin() != SpinType::Free)
        Ui::Get().focus.Offer(backBtn.Get());
}

void UIDiscountWheelPanel::OnSpinClick()
{
    // The draw is made at the start of a spin, so a second press during the animation would pay
    // for another and replace the offer just won.
    if (m_IsSpinning)
        return;
    if (DiscountWheel::GetNextSpin() != SpinType::Ads)
        return Spin();
    // Sent before the video, so it also counts videos that the player breaks off.
    AnalyticsEvent::Instance().SuperDiscountAction("watchAd_shuffle");
    // The draw waits for the callback, so a video without a reward changes nothing. WhileAlive
    // drops the call if the panel is gone by then.
    VYIronSourceManager::Instance().ShowRewardedVideo(ToText(AdPlacement::Spin_Wheel),
                                                      WhileAlive(*this, [this](const RewardedVideoPlacement&) { Spin(); }),
                                                      &VYIronSourceManager::OnAdAvalabilityStatus);
}

void UIDiscountWheelPanel::Spin()
{
    constexpr float SpinSeconds = 3.2f, SpinTurns = 5;

    const std::optional<std::size_t> place = m_Wheel->Spin();
    // No result sends the player to the store, which is where "Get spins" leads as well.
    if (!place)
    {
        AnalyticsEvent::Instance().SuperDiscountAction("BuyTokens");
        return OpenStore(*this, StoreBundleType::Offers);
    }
    m_IsSpinning = true;
    // With the flag set, this hides the old offer. The button already shows what the next spin
    // costs, because the wheel has moved on.
    Refresh();
    const auto stop = [this] {
        // Before Refresh, which would otherwise keep the new offer hidden.
        m_IsSpinning = false;
        Refresh();
        FocusBesideOffer();
    };
    // Ends five turns beyond the item's angle: item 2 at 45 degrees a wedge gives 1800 + 90 =
    // 1890. The next spin starts from the remainder, 90, which looks the same. Starting from 1890,
    // it would not move at all if item 2 came up again.
    Tweens::Get().Start([this] { return std::fmod(m_Degrees, 360.0f); },
                        SpinTurns * 360 + static_cast<float>(*place) * DegreesOfAWedge, SpinSeconds,
                        [this](float degrees) { TurnTo(degrees); },
                        { .ease = Ease::OutQuart, .target = this, .group = this, .onEnd = stop });
}

void UIDiscountWheelPanel::TurnTo(float degrees)
{
    // Each turn of the disc passes through here, so the next spin can start from where the disc
    // really stands.
    m_Degrees = degrees;
    m_Disc.Get()->GetTransform().SetLocalRotation(FromEulerDegrees({ 0, 0, degrees }));
}

void UIDiscountWheelPanel::OnBuyClick()
{
    // Kept from before the purchase: a successful one clears the stored offer, and a refusal needs
    // it for the explanation.
    const std::optional<StoreBundle> offer = m_Wheel->GetOffer();
    if (!offer)
        return;
    const std::vector<ItemAttributes> goods = m_Wheel->BuyOffer();
    Refresh();
    // An empty list means that nothing was bought.
    goods.empty() ? ExplainRefusal(*offer) : ShowReceivedGoods(goods);
}
