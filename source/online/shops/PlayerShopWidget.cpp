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
    m_PlayerData = nullptr;  // nobody wants to buy the last card by a press that is meant for the new one
    if (isAnimated)
        StartRoutine(TurnCard(m_Card.Get()->GetGameObject(), SecondsToTurn, [this, &card] { Fill(card); }));
    else
        Fill(card);
}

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
    if (m_PlayerData)
        onbuyHandler(*m_PlayerData);
}

void PlayerShopWidget::OnClickCard()
{
    if (m_PlayerData)
        PlayerManagementPopup::Open(*m_PlayerData);
}
