/*
 * Leads from the ranked menu into its shops, with animated buttons, and from a list of jersey lots
 * into the shop for one lot. Ways that need real money pass CheckStore first, which tells the
 * player if the store isn't ready. Choosing a lot only stores its place and starts a short delay;
 * OpenLot then hands the lot over and switches the screen.
 */
#include "online/shops/MultiplayerShopView.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "economy/store/PurchaseManager.h"
#include "economy/store/StoreTransactionHandler.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "online/shops/DiscountShopState.h"
#include "online/shops/ItemShopView.h"
#include "online/shops/ShopPicture.h"
#include "ui/animation/Entrance.h"
#include "ui/framework/ResuableUIContainer.h"
#include "user/bars/StoreEntry.h"
#include "user/manager/GameManager.h"

REFLECT(MultiplayerShopView)
{
    Base<Orvel::UI::AnimatableState>();
    METHOD(Open);
    METHOD(OpenForMoney);
    METHOD(ShowOffers);
}

REFLECT(JerseyLotShopView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Lots);
    METHOD(OnSelectLot);
    METHOD(OpenLot);
}

namespace
{
constexpr int FirstLotForMoney = 6;

bool CheckStore()
{
    if (StoreTransactionHandler::Instance().IsInitialized())
        return true;
    GameManager::Instance()->showToastOnUiThread("Store not initialized", false);
    return false;
}

std::string GetLotPrice(const JerseyLotData& lot)
{
    // A lot without a currency is sold for real money, so its price comes from the store by
    // product name; otherwise Value is the price in that currency.
    return lot.CurrencyType == MultiplayerCurrencyType::None
               ? PurchaseManager::Instance().inappPurchaseManager.GetLocalizePriceString(lot.IAPName)
               : RankedPrice{ lot.CurrencyType, lot.Value }.GetText();
}
}

void MultiplayerShopView::OnRevealAnimationStart()
{
    StartRoutine(MoveDoors(&Entrance::Enter));
}

void MultiplayerShopView::OnHideAnimationStart()
{
    // On an inactive screen no routine starts, so the end of the animation isn't reported from
    // here.
    if (GetIsActiveAndEnabled())
        StartRoutine(MoveDoors(&Entrance::Leave));
}

// The buttons grow in and shrink out, each after a short time of its own. The screen waits for the last one.
Routine MultiplayerShopView::MoveDoors(void (Entrance::*move)())
{
    constexpr float ShortestDelay = 0.01f, LongestDelay = 0.5f;

    // The list lives in the routine itself, so the condition below can refer to it across the
    // wait.
    const std::vector<Entrance*> doors = GetGameObject().GetAllBelow<Entrance>();
    for (Entrance* door : doors)
    {
        door->SetDelay(Random::Other().Float(ShortestDelay, LongestDelay));
        (door->*move)();
    }
    // Without any buttons the condition holds at once, and the finish is still reported.
    co_await Until([&doors] { return std::ranges::all_of(doors, &Entrance::GetIsDone); });
    OnCustomAnimationFinish();
}

void MultiplayerShopView::Open(const std::string& shop)
{
    OpenScreen(*this, shop);
}

void MultiplayerShopView::OpenForMoney(const std::string& shop)
{
    if (CheckStore())
        Open(shop);
}

void MultiplayerShopView::ShowOffers()
{
    if (CheckStore())
        ResuableUIContainer::Show<OffersMultiplayer>();
}

void JerseyLotShopView::OnShow()
{
    CancelCalls(&JerseyLotShopView::OpenLot);  // the player has left between the press and the batch
    const std::vector<JerseyLotData>& lots    = ShopTables::Get().jerseyLots;
    const auto&                       jerseys = GameDataReader::Instance().jerseyData;
    for (std::size_t i = 0; i < m_Lots.size(); ++i)
    {
        GameObject& tile = *m_Lots[i].Get();
        tile.SetActive(i < lots.size());
        // Spare tiles are hidden and get no content, so only tiles that have a lot can be pressed.
        // Lots beyond the last tile aren't shown.
        if (i >= lots.size())
            continue;
        tile.FindBelow("Title")->Get<Text>()->SetText(lots[i].Name);
        tile.FindBelow("Note")->Get<Text>()->SetText(GetLotPrice(lots[i]));
        // The first jersey of the lot's set stands for the whole lot. If the set has none, the
        // tile keeps its picture.
        if (const auto first = std::ranges::find(jerseys, lots[i].Set, &JerseyItemData::Set); first != jerseys.end())
            tile.GetBelow<ShopPicture>(true)->ShowJersey(first->UID);
    }
}

void JerseyLotShopView::OnSelectLot(int place)
{
    constexpr float SecondsToSeePress = 0.15f;

    m_Selected = static_cast<std::size_t>(place);
    // A second press within the delay starts it anew, so one lot opens, and it is the last one
    // pressed.
    CancelCalls(&JerseyLotShopView::OpenLot);
    CallLater(&JerseyLotShopView::OpenLot, SecondsToSeePress);
}

void JerseyLotShopView::OpenLot()
{
    const JerseyLotData& lot = ShopTables::Get().jerseyLots[m_Selected];
    // Lots are told apart by their set: set 5 opens without the store, set 6 and above need it.
    if (lot.Set >= FirstLotForMoney && !CheckStore())
        return;
    // The lot is set before the switch, so that the next screen has it when it is shown.
    GetStateMachine()->GetStateOfType<JerseyShopView>()->SetLot(lot);
    GetStateMachine()->SwitchState<JerseyShopView>();
}
