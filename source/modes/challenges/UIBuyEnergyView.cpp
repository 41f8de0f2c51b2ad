#include "modes/challenges/UIBuyEnergyView.h"

#include "core/defines/Constants.h"
#include "economy/store/PurchaseManager.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "telemetry/ads/AdPlacement.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/popup/PopupBuilder.h"
#include "user/profile/ChallengeEnergy.h"

REFLECT(UIBuyEnergyView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_VideoButton);
    FIELD(m_Price);
    METHOD(OnLater);
    METHOD(OnVideo);
    METHOD(OnUnlimited);
}

namespace
{
constexpr int GemsForUnlimited = 25;
}

void UIBuyEnergyView::Offer(bool allowVideoAd)
{
    UIBuyEnergyView* view = ResuableUIContainer::Show<UIBuyEnergyView>();
    if (!view)
        return;
    SetShown(view->m_VideoButton, allowVideoAd && s_VideosWatched == 0);
    SetWords(view->m_Price, std::to_string(GemsForUnlimited));
}

void UIBuyEnergyView::OnVideo()
{
    VYIronSourceManager::Instance().ShowRewardedVideo(ToText(AdPlacement::Store_Energy),
                                                      WhileAlive(*this,
                                                                 [this](const RewardedVideoPlacement&) {
                                                                     ++s_VideosWatched;
                                                                     if (ChallengeEnergy::Instance().Change(1))
                                                                         Close();
                                                                 }),
                                                      &VYIronSourceManager::OnAdAvalabilityStatus);
}

void UIBuyEnergyView::OnUnlimited()
{
    if (!PurchaseManager::Instance().TryPurchase(Wallet::Gems, GemsForUnlimited, false))
        return Orvel::UI::PopupBuilder::ShowGenericIAPPopup(GemsForUnlimited, "Gems", Wallet::Gems, StoreBundleType::Gems);
    ChallengeEnergy::Instance().Subscribe(Defines::kUnlimitedEnergyDays);
    Close();
}
