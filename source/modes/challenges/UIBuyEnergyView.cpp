/*
 * Offers a player more challenge energy in exchange for a reserve unit, a video or gems. Offer
 * opens the view and fills it, and each button then has its own handler. Paying goes through the
 * purchase manager, while the gain goes to ChallengeEnergy, which is separate from the reserve in
 * the wallet. A static counter of watched videos outlives the view and limits them until the next
 * challenge begins.
 */
#include "modes/challenges/UIBuyEnergyView.h"

#include "core/defines/AdPlacement.h"
#include "core/defines/Constants.h"
#include "economy/store/PurchaseManager.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"
#include "user/profile/ChallengeEnergy.h"
#include "user/profile/ProfileTransaction.h"
#include "user/profile/UserWallet.h"

#include <fmt/format.h>

REFLECT(UIBuyEnergyView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_VideoButton);
    FIELD(m_Price);
    FIELD(m_Reserve);
    METHOD(OnLater);
    METHOD(OnReserve);
    METHOD(OnVideo);
    METHOD(OnUnlimited);
}

namespace
{
using Orvel::UI::PopupBuilder;

constexpr int GemsForUnlimited = 25;
}

// Does nothing if the container returns no view. The video button needs both the caller's consent
// and a count of 0, so one rewarded video hides it until OnChallengeBegun resets the count.
void UIBuyEnergyView::Offer(bool allowVideoAd)
{
    UIBuyEnergyView* view = ResuableUIContainer::Show<UIBuyEnergyView>();
    if (!view)
        return;
    SetShown(view->m_VideoButton, allowVideoAd && s_VideosWatched == 0);
    SetWords(view->m_Price, std::to_string(GemsForUnlimited));
    SetWords(view->m_Reserve, fmt::format("{} left", GameManager::Instance()->GetUserWallet().Get(Wallet::Energy)));
}

// Moves one unit from the wallet's reserve to the challenge energy. If the reserve is empty,
// nothing is added and a popup offers energy from the store.
void UIBuyEnergyView::OnReserve()
{
    Close();
    ChallengeEnergy& energy = ChallengeEnergy::Instance();
    // The energy may have refilled meanwhile: one more would be lost.
    if (energy.GetIsUnlimited() || energy.GetCount() == Protocol::Energy::Most)
        return;
    const ProfileTransaction transaction;  // the price is saved after the energy, which has a file of its own
    if (!PurchaseManager::Instance().TryPurchase(Wallet::Energy, 1, false))
        return PopupBuilder::ShowGenericIAPPopup(1, "Energy", Wallet::Energy, StoreBundleType::Energy);
    std::ignore = energy.Change(1);  // can't fail: there is room for it
}

void UIBuyEnergyView::OnVideo()
{
    VYIronSourceManager::Instance().ShowRewardedVideo(ToText(AdPlacement::Store_Energy),
                                                      WhileAlive(*this,
                                                                 [this](const RewardedVideoPlacement&) {
                                                                     // Counted when the reward arrives and not when the
                                                                     // video starts, so a video without a reward doesn't
                                                                     // use up the offer.
                                                                     ++s_VideosWatched;
                                                                     // The view stays open if the unit couldn't be added.
                                                                     if (ChallengeEnergy::Instance().Change(1))
                                                                         Close();
                                                                 }),
                                                      &VYIronSourceManager::OnAdAvalabilityStatus);
}

void UIBuyEnergyView::OnUnlimited()
{
    Close();
    // Spans both the payment and the subscription, so that the price is saved after what it paid
    // for, as in OnReserve.
    const ProfileTransaction transaction;
    if (!PurchaseManager::Instance().TryPurchase(Wallet::Gems, GemsForUnlimited, false))
        return PopupBuilder::ShowGenericIAPPopup(GemsForUnlimited, "Gems", Wallet::Gems, StoreBundleType::Gems);
    ChallengeEnergy::Instance().Subscribe(Defines::kUnlimitedEnergyDays);
}
