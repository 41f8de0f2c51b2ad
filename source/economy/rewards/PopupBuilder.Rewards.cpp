#include "ui/popup/PopupBuilder.h"
#include "data/tables/GameDataReader.h"
#include "economy/offers/ContractOffers.h"
#include "economy/offers/StoreOffers.h"
#include "economy/rewards/ContentsLayout.h"
#include "economy/rewards/RewardList.h"
#include "economy/store/PurchaseManager.h"
#include "engine/Log.h"
#include "engine/WhileAlive.h"
#include "engine/scenes/GameObject.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/ModelPicture.h"
#include "ui/framework/StateMachine.h"
#include "ui/popup/PopupView.h"
#include "user/bars/StoreEntry.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserWallet.h"

#include <fmt/format.h>

namespace Orvel::UI
{
namespace
{
// Names for packs with these pictures; all others use the bundle's own name.
constexpr std::pair<std::string_view, std::string_view> PackNames[]{
    { "GoldkitPack", "Gold kitbag" },    { "PowerUpPack", "Powerup kitbag" },      { "SpecialKitPack", "Special kitbag" },
    { "PackSkybreaker", "Legend pack" }, { "PackAllrounder", "All-rounder pack" }, { "PackBatter", "Batter pack" },
    { "PackBowler", "Bowler pack" },     { "PackWK", "Wicket keeper pack" },       { "PackCommon", "Common pack" },
    { "PackBronze", "Bronze pack" },     { "PackSilver", "Silver pack" },          { "PackGold", "Gold pack" },
    { "PackLegend", "Legend pack" },
};

std::string_view GetPackName(const StoreBundle& bundle)
{
    const auto found = std::ranges::find(PackNames, bundle.bundleImageName, [](const auto& row) { return row.first; });
    return found != std::end(PackNames) ? found->second : std::string_view(bundle.productName);
}

void ShowContents(PopupView& popup, const ContentsLayout::Contents& contents)
{
    if (ContentsLayout* layout = popup.FindLayout<ContentsLayout>("Contents"))
        layout->Show(contents);
    popup.Show("Contents");
}
}

void PopupBuilder::ShowRewardsPopup(std::string_view title, const std::vector<ItemAttributes>& rewards, std::string_view button,
                                    bool showFooter, bool mayAnimate)
{
    PopupView&  popup = GetPopup();
    RewardList* list  = popup.FindLayout<RewardList>("Rewards");
    Reset().SetTitle(title).SetButton(button);
    popup.SetIsFestive(true);
    if (list)
        list->Show(rewards);
    if (list && mayAnimate)
        list->PlayAnimationEffectsWhenOpen();
    if (GameObject* footer = popup.GetGameObject().FindBelow("RewardsFooter"))
        footer->SetActive(showFooter);
    popup.Show("Rewards");
}

void PopupBuilder::ShowJerseyPopup(const std::function<void(ModelPicture& picture)>& dress)
{
    Reset().SetTitle("Jersey").SetButton("OK");
    PopupView& popup = GetPopup();
    if (ModelPicture* picture = popup.FindLayout<ModelPicture>("Jersey"))
    {
        picture->GetGameObject().SetActive(false);
        dress(*picture);
        picture->GetGameObject().SetActive(true);
    }
    popup.Show("Jersey");
}

void PopupBuilder::ShowKitBagRewardsPopup(const StoreBundle& bundle)
{
    std::vector<ItemAttributes> items  = bundle.GetAllItems();
    const std::size_t           groups = bundle.StoreProductItemGroupList.size();
    const std::string           caption =
        groups >= items.size() ? "Contains :" : fmt::format("Chance of getting any {} of these items :", groups);
    Reset().SetTitle(bundle.productName).SetButton("OK");
    ShowContents(
        GetPopup(),
        { .picture = "Store/" + bundle.bundleImageName, .sign = "bag", .caption = caption, .items = std::move(items) });
}

void PopupBuilder::ShowPackRewardsPopup(const StoreBundle& bundle)
{
    const StorePopupItems       content = PurchaseManager::Instance().GetRewardsList(bundle);
    std::vector<ItemAttributes> items;
    for (const auto& [currency, amount] : content.storeproducts)
        items.push_back({ .type = ItemType::Wallet, .subType = std::string(ToText(currency)), .value = amount });
    // A single card is shown in place of the pack, and only currencies are listed. It has no face, because the player is drawn
    // when the pack is opened.
    const bool isOneCard = bundle.IsSinglePlayerCard();
    if (!isOneCard)
        for (const auto& [rarity, count] : content.playerCardWithRarity)
            items.push_back({ .type = ItemType::PlayerCard, .subType = std::string(ToText(rarity)), .value = count });
    Reset().SetTitle(GetPackName(bundle)).SetButton("OK");
    ShowContents(GetPopup(), { .picture   = "Store/" + (isOneCard ? "Card" : bundle.bundleImageName),
                               .sign      = "card",
                               .caption   = !isOneCard      ? "Contains :"
                                            : items.empty() ? "Get the player"
                                                            : "Get the player\nAlso get :",
                               .items     = std::move(items),
                               .productID = bundle.productID });
}

void PopupBuilder::ShowLegendEraPopup(int campaignId)
{
    const LegendaryCampaignData* era = FindLegendaryCampaign(campaignId);
    if (!era)
        return Log::Error("No era of the legend has ended: there is no number " + std::to_string(campaignId) + ".");

    Reset().SetTitle(era->name).SetButton("Collect");
    GetPopup().SetIsFestive(true);
    ShowContents(GetPopup(), { .picture = "Textures/LegendCampaign/" + era->image,
                               .sign    = "crown",
                               .caption = era->description,
                               .items   = era->rewardsList });
}

void PopupBuilder::ShowGenericIAPPopup(int requiredAmount, std::string_view currencyName, Wallet currency,
                                       StoreBundleType bundles)
{
    GameManager* game    = GameManager::Instance();
    const int    balance = game ? game->GetUserWallet().Get(currency) : 0;
    Reset()
        .SetTitle(fmt::format("Insufficient {}", currencyName))
        .SetDescription(fmt::format("You don't have sufficient {} to continue!", currencyName), true)
        .SetButton("Not now")
        .SetStoreButton(bundles);  // the quick offers only cost real money; the store's shelf also has trades and videos
    PopupView&   popup  = GetPopup();
    StoreOffers* offers = popup.FindLayout<StoreOffers>("QuickBuy");
    popup.Show(offers && offers->Offer(bundles, requiredAmount - balance) ? "QuickBuy" : "");
}

PopupBuilder PopupBuilder::SetStoreButton(StoreBundleType shelf)
{
    const std::vector<StateMachine*> machines = GameObject::FindAll<StateMachine>();
    const auto found = std::ranges::find_if(machines, [](StateMachine* one) { return one->GetHasScreen("UIStorePanelView"); });
    if (found != machines.end())
        SetButton("Store", WhileAlive(**found, [machine = *found, shelf] { OpenStore(*machine, shelf); }));
    return {};
}

void PopupBuilder::ShowMpFullContractPopup(int players, int gemsForOne, int gemsForAll)
{
    Reset().SetTitle("Renew contracts").SetButton("Not now");
    if (!PurchaseManager::Instance().CanPurchase(MakeCurrency(Wallet::Gems, gemsForAll)))
        SetStoreButton(StoreBundleType::Gems);  // where gems don't only cost real money
    PopupView& popup = GetPopup();
    if (ContractOffers* offers = popup.FindLayout<ContractOffers>("Contracts"))
        offers->Show(players, gemsForOne, gemsForAll);
    popup.Show("Contracts");
}

void PopupBuilder::ShowRateUsPopup()
{
    AnalyticsEvent::Instance().OnRateUsPopupInvoke();
    const auto later = [] { AnalyticsEvent::Instance().OnRateUsPopupAction(0, true); };
    Reset().SetTitle("How do you like it?").SetButton("Not now", later).SetBackHandler(later);
    GetPopup().Show("RateUs");
}

void PopupBuilder::ShowControlsSelectionPopup()
{
    // The choice is only about touch; somebody with a keyboard would look for it here.
    Reset()
        .SetTitle("Select your controls")
        .SetDescription("Keys and gamepads always work, too.")
        .SubscribeToHardwareBackBtn(false);
    GetPopup().Show("Controls");
}
}
