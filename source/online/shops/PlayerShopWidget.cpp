#include "online/shops/PlayerShopWidget.h"

#include "data/ranked/RankedDataUpdater.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/OpacityGroup.h"
#include "online/ranked/PlayerManagementPopup.h"
#include "online/ranked/RankedCard.h"
#include "online/ranked/ShopTables.h"
#include "online/shops/TurnCard.h"
#include "ui/widgets/UIGenericButton.h"

REFLECT(PlayerShopWidget)
{
    FIELD(m_Card);
    FIELD(m_BuyBtn);
    FIELD(m_AlreadyBought);
    METHOD(OnClickBuy);
    METHOD(OnClickCard);
}

void PlayerShopWidget::Show(const RankedPlayerDatum& card, bool isAnimated)
{
    constexpr float SecondsToTurn = 2;

    SetIsInteractable(true);
    StopAllRoutines();
    m_Card.Get()->GetTransform().SetLocalScale(Vector3(1));  // it may have stopped while turning over
    if (isAnimated)
        StartRoutine(TurnCard(m_Card.Get()->GetGameObject(), SecondsToTurn, [this, &card] { Fill(card); }));
    else
        Fill(card);
}

// Only now the buttons are about this card: before, the player still sees the last one.
void PlayerShopWidget::Fill(const RankedPlayerDatum& card)
{
    m_PlayerData                   = &card;
    const RankedUserModel* team    = RankedDataUpdater::Instance().GetModel();
    const bool             isOwned = team && team->Find(m_PlayerData->ID);
    m_Card.Get()->Show(*m_PlayerData, {});
    m_AlreadyBought.Get()->SetActive(isOwned);
    m_BuyBtn.Get()->GetGameObject().SetActive(!isOwned);
    m_BuyBtn.Get()->SetUIButtonType(
        PurchaseManager::Instance().inappPurchaseManager.GetLocalizePriceString(GetPlayerProduct(m_PlayerData->CardType)),
        ButtonType::YELLOW);
}

void PlayerShopWidget::SetIsInteractable(bool isInteractable)
{
    constexpr float Faded = 0.5f;
    GetGameObject().GetOrAdd<OpacityGroup>().SetAlpha(isInteractable ? 1 : Faded);
    m_BuyBtn.Get()->GetButton()->SetIsInteractable(isInteractable);
}

void PlayerShopWidget::OnClickBuy()
{
    onbuyHandler(*m_PlayerData);
}

void PlayerShopWidget::OnClickCard()
{
    PlayerManagementPopup::Open(*m_PlayerData);
}
