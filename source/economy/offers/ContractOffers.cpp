#include "economy/offers/ContractOffers.h"

#include "economy/offers/StoreOffers.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserWallet.h"

#include <fmt/format.h>

REFLECT(ContractOffers)
{
    FIELD(m_SingleText);
    FIELD(m_SingleButton);
    FIELD(m_SingleMissing);
    FIELD(m_FullButton);
    FIELD(m_FullMissing);
    FIELD(m_QuickBuy);
    METHOD(OnClickMPRefillSinglePlayerContractButton);
    METHOD(OnClickMPRefillFullPlayerContractButton);
}

namespace
{
void ShowPrice(const Handle<UIGenericButton>& handle, int gems, int balance)
{
    UIGenericButton* button = handle.Get();
    if (!button)
        return;
    button->SetIconandCountButton("Get", Wallet::Gems, std::to_string(gems),
                                  balance >= gems ? ButtonType::YELLOW : ButtonType::GRAY);
    button->GetButton()->SetIsInteractable(balance >= gems);
}
}

void ContractOffers::Show(int players, int gemsForOne, int gemsForAll)
{
    GameManager* game    = GameManager::Instance();
    const int    balance = game ? game->GetUserWallet().Get(Wallet::Gems) : 0;
    if (Text* text = m_SingleText.Get())
        text->SetText(fmt::format("RENEW 1 CONTRACT FOR {} {}", players, players == 1 ? "PLAYER" : "PLAYERS"));
    ShowPrice(m_SingleButton, gemsForOne, balance);
    ShowPrice(m_FullButton, gemsForAll, balance);
    SetShown(m_SingleMissing, balance < gemsForOne);
    SetShown(m_FullMissing, balance < gemsForAll);
    if (StoreOffers* offers = m_QuickBuy.Get())
        offers->Offer(StoreBundleType::Gems, (balance < gemsForOne ? gemsForOne : gemsForAll) - balance);
}

void ContractOffers::OnClickMPRefillSinglePlayerContractButton()
{
    OnSingleRefillOfPlayingXIClickAction.Call();
}

void ContractOffers::OnClickMPRefillFullPlayerContractButton()
{
    OnFullRefillOfPlayingXIClickAction.Call();
}
