#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <functional>

class RankedCard;
class UIGenericButton;
struct RankedPlayerDatum;

// A player in the shop: his card and the price.
class PlayerShopWidget : public Component
{
    REFLECTED(PlayerShopWidget);

public:
    std::function<void(const RankedPlayerDatum& card)> onbuyHandler;

    void Show(const RankedPlayerDatum& card, bool isAnimated);
    void SetIsInteractable(bool isInteractable);  // half transparent if false

private:
    void OnClickBuy();
    void OnClickCard();
    void Fill(const RankedPlayerDatum& card);

    const RankedPlayerDatum* m_PlayerData = nullptr;  // points into the catalogue; null while the card turns over
    Handle<RankedCard>       m_Card;
    Handle<UIGenericButton>  m_BuyBtn;
    Handle<GameObject>       m_AlreadyBought;
};
