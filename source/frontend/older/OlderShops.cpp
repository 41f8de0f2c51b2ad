/*
 * Fills older shop screens from the shelves of PurchaseManager each time they are shown. StoreView
 * asks the backend for a sign of life before it leads on to multiplayer, with a notice on screen
 * meanwhile. The single player's list waits for its reveal animation, then passes on to a shop
 * requested beforehand.
 */
#include "frontend/older/OlderShops.h"

#include "economy/shop/StoreShelf.h"
#include "economy/store/PurchaseManager.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "frontend/older/FBLoginVerifyer.h"
#include "online/backend/Backend.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/framework/StateMachine.h"
#include "ui/notices/ServerNotificationView.h"
#include "user/home/ModeEntry.h"

REFLECT(OlderShopView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Shelves);
    FIELD(m_Shelf);
}

REFLECT(StoreView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Multiplayer);
    METHOD(OnClickMultiplayer);
}

REFLECT(OffersSinglelPlayer)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_Shelf);
}

REFLECT(SinglePlayerStorePanelView)
{
    Base<Orvel::UI::AnimatableState>();
}

void OlderShopView::OnShow()
{
    std::vector<const StoreBundle*> goods;
    // Joins the shelves into one list in the order of m_Shelves.
    for (const StoreBundleType shelf : m_Shelves)
        std::ranges::copy(PurchaseManager::Instance().GetShelf(shelf), std::back_inserter(goods));
    m_Shelf.Get()->Show(goods);
}

void StoreView::OnShow()
{
    // OnClickMultiplayer dereferences the entry it finds, so the button stays off while there is
    // none.
    m_Multiplayer.Get()->SetIsInteractable(ModeEntry::Find("Multiplayer") != nullptr);
}

void StoreView::OnClickMultiplayer()
{
    ResuableUIContainer::Show<Orvel::UI::ServerNotificationView>()->UpdateView("FB Login verification..");
    Backend::Instance().Get(
        "/health", WhileAlive(*this, [this](const BackendAnswer& answer) {
            // Only status 0 counts as a failed request: an answer of 404 still passes true.
            Orvel::UI::FBLoginVerifyer::Verify(answer.status != 0, [this] {
                ResuableUIContainer::Hide<Orvel::UI::ServerNotificationView>();
                ModeEntry::Find("Multiplayer")->open(*GetGameObject().GetInParents<Orvel::UI::StateMachine>());
            });
        }));
}

void OffersSinglelPlayer::OnShow()
{
    m_Shelf.Get()->Show(PurchaseManager::Instance().GetShelf(StoreBundleType::Offers));
}

void SinglePlayerStorePanelView::OnRevealAnimationFinish()
{
    // The name is emptied as it is read, so one request opens one shop and the next reveal stays
    // on the list.
    if (const std::string shop = std::exchange(skuName, {}); !shop.empty())
        GetGameObject().GetInParents<Orvel::UI::StateMachine>()->Open(shop);
}
