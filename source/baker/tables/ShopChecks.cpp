#include "baker/tables/SourceTable.h"
#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/GearTables.h"
#include "economy/store/StoreBundle.h"
#include "online/ranked/RankedPlayerPicker.h"
#include "online/ranked/ShopTables.h"
#include "online/shops/MultiplayerOffer.h"
#include "online/shops/RankedWheel.h"

#include <fmt/format.h>

// Checks that the tables of the online shops match each other, and kits, bats, icons and the store's products.
namespace
{
template <class T>
using ShopRows = SourceTable<std::vector<T>>;

std::string MarkRow(std::string_view key, int number)
{
    return fmt::format("\"{}\": {},", key, number);
}

// Products by id, including discounted ones.
std::map<std::string, int> ReadProducts(Baking& baking)
{
    std::map<std::string, int>                 discounts;
    const ShopRows<StoreDataContainerCategory> store(baking, "Data/Economy/StoreData.json");
    for (const StoreDataContainerCategory& shelf : store.content)
        for (const StoreBundle& bundle : shelf.itemList)
        {
            discounts[bundle.productID] = 0;
            if (bundle.twinDiscount > 0)
                discounts[bundle.productID + "_discount"] = bundle.twinDiscount;
        }
    return discounts;
}

// Screens use the row's position, so it must match the id.
template <class Row>
void CheckPlaces(Baking& baking, const ShopRows<Row>& table, int Row::* place, std::string_view key, int first)
{
    for (std::size_t i = 0; i < table.content.size(); ++i)
        if (const int number = table.content[i].*place; number != static_cast<int>(i) + first)
            table.Fail(baking, MarkRow(key, number), fmt::format("its {} should be {}: rows are found by it.", key, i + first));
}

void CheckItem(Baking& baking, const auto& table, const auto& row, std::size_t prices, int& lastSet)
{
    if (row.Set < std::max(lastSet, 1) || row.Set > static_cast<int>(prices))
        table.Fail(baking, MarkRow("UID", row.UID),
                   fmt::format("its Set has no price, or comes after a later one. Sets run from 1 to {}.", prices));
    lastSet = std::max(lastSet, row.Set);
}

template <class Row>
void CheckPrices(Baking& baking, const ShopRows<Row>& table, std::string Row::* product,
                 const std::map<std::string, int>& products)
{
    CheckPlaces(baking, table, &Row::Set, "Set", 1);
    for (const Row& row : table.content)
        if (row.CurrencyType == MultiplayerCurrencyType::None ? !products.contains(row.*product) : row.Value <= 0)
            table.Fail(baking, MarkRow("Set", row.Set),
                       "it can't be bought. Give it a Value in MC or MP, or a product of Economy/StoreData.json as IAPName.");
}

void CheckJerseys(Baking& baking, const std::map<std::string, int>& products)
{
    constexpr std::size_t BatchTiles    = 8;
    constexpr std::array  AllCategories = { "League", "Common", "Premium" };

    const ShopRows<JerseyItemData> jerseys(baking, "Data/JerseyItems.json");
    const ShopRows<JerseyLotData>  lots(baking, "Data/JerseyLotCurrency.json");
    const std::vector<std::string> kits = baking.Find("Kits/Uniform_MP_*.json");
    CheckPlaces(baking, jerseys, &JerseyItemData::UID, "UID", 0);
    CheckPrices(baking, lots, &JerseyLotData::IAPName, products);
    if (lots.content.size() > BatchTiles)
        lots.Fail(baking, MarkRow("Set", BatchTiles + 1), fmt::format("the shop has only {} tiles for batches.", BatchTiles));
    int lastSet = 0;
    for (const JerseyItemData& jersey : jerseys.content)
    {
        const auto fail = [&](std::string_view problem) { jerseys.Fail(baking, MarkRow("UID", jersey.UID), problem); };
        CheckItem(baking, jerseys, jersey, lots.content.size(), lastSet);
        if (std::ranges::find(AllCategories, jersey.Category) == AllCategories.end())
            fail("its Category should be League, Common or Premium.");
        if (std::ranges::find(kits, fmt::format("Kits/Uniform_MP_{}.json", jersey.UID)) == kits.end())
            fail(fmt::format("there is no Kits/Uniform_MP_{}.json. Draw it.", jersey.UID));
        if (!jersey.DiscountName.empty() && !products.contains(jersey.DiscountName))
            fail(fmt::format("the store has no product {}.", jersey.DiscountName));
    }
}

void CheckLogosAndBats(Baking& baking, const std::map<std::string, int>& products)
{
    const ShopRows<ShopItemData>    logos(baking, "Data/LogoItems.json"), bats(baking, "Data/BatStickerItems.json");
    const ShopRows<SetCurrencyData> logoPrices(baking, "Data/LogoSetCurrency.json"),
        batPrices(baking, "Data/BatStickerLotCurrency.json");
    const SourceTable<std::map<std::string, std::any>> icons(baking, "UI/Icons.json");
    const std::vector<std::string>                     looks = baking.Find("Cast/Bats/RankedBat*.json");
    CheckPlaces(baking, logos, &ShopItemData::UID, "UID", 0);
    CheckPlaces(baking, bats, &ShopItemData::UID, "UID", 0);
    CheckPrices(baking, logoPrices, &SetCurrencyData::IapName, products);
    CheckPrices(baking, batPrices, &SetCurrencyData::IapName, products);
    int lastLogoSet = 0, lastBatSet = 0;
    for (const ShopItemData& logo : logos.content)
    {
        CheckItem(baking, logos, logo, logoPrices.content.size(), lastLogoSet);
        if (!icons.content.contains(logo.Sign))
            logos.Fail(baking, MarkRow("UID", logo.UID), fmt::format("there is no icon \"{}\" in UI/Icons.json.", logo.Sign));
    }
    for (const ShopItemData& bat : bats.content)
    {
        CheckItem(baking, bats, bat, batPrices.content.size(), lastBatSet);
        if (std::ranges::find(looks, fmt::format("Cast/Bats/RankedBat{}.json", bat.UID)) == looks.end())
            bats.Fail(baking, MarkRow("UID", bat.UID), fmt::format("there is no Cast/Bats/RankedBat{}.json.", bat.UID));
    }
}

void CheckMoney(Baking& baking, const std::map<std::string, int>& products)
{
    constexpr std::size_t Buttons = 5;
    for (const char* file : { "Data/McIAP.json", "Data/MpIAP.json" })
    {
        const ShopRows<McMpIAPData> packs(baking, file);
        CheckPlaces(baking, packs, &McMpIAPData::UID, "UID", 0);
        if (packs.content.size() != Buttons)
            packs.Fail(baking, "[", fmt::format("the shop has {} buttons for it, and each needs a row.", Buttons));
        for (const McMpIAPData& pack : packs.content)
            if (!products.contains(pack.IAPName) || !products.contains(pack.DiscountName))
                packs.Fail(baking, MarkRow("UID", pack.UID), "the store lacks its product, or the discounted one.");
    }
}

// Selling all cards of a pack must not bring more than the pack costs.
void CheckPacks(Baking& baking, const std::map<std::string, int>& products)
{
    const ShopRows<CardCurrencyData> packs(baking, "Data/RankedCardCurrencyValues.json");
    for (const CardCurrencyData& pack : packs.content)
    {
        const auto fail = [&](std::string_view problem) { packs.Fail(baking, '"' + ToText(pack.CardType) + '"', problem); };
        int        mc = 0, mp = 0;
        for (const auto& [type, count] : GetPackContent(pack.CardType))
        {
            const auto [cardMC, cardMP] = RankedDataUpdater::GetDiscardReward(type);
            mc += count * cardMC;
            mp += count * cardMP;
        }
        const bool isForMC = pack.CurrencyType == MultiplayerCurrencyType::MC;
        if (mc + mp == 0)
            fail("there is no such pack.");
        if (pack.InGameCurrencyValue <= (isForMC ? mc : mp))
            fail(fmt::format("its cards are worth {} MC and {} MP when they are discarded. Ask for more.", mc, mp));
        if (!products.contains(pack.IAPName) || !products.contains(pack.DiscountName))
            fail("the store lacks its product, or the discounted one.");
    }
}

void CheckWheel(Baking& baking, const std::map<std::string, int>& products)
{
    const SourceTable<SpinTheWheelCloudConfig> wheel(baking, "Data/Multiplayer/SpinWheel.json");
    const std::vector<RewardsData>&            rewards = wheel.content.SpinTheWheelRewardsConfigs;
    if (rewards.size() != RankedWheel::Sectors)
        wheel.Fail(baking, "Configs", fmt::format("the wheel has {} sectors.", RankedWheel::Sectors));
    for (std::size_t i = 0; i < rewards.size(); ++i)
        if (rewards[i].UID != static_cast<int>(i) || std::ssize(rewards[i].probabilities) != wheel.content.ProbabilityCount ||
            std::ranges::any_of(rewards[i].probabilities, [](float weight) { return weight <= 0; }))
            wheel.Fail(baking, '"' + rewards[i].ItemName + '"',
                       fmt::format("it should have the UID {}, and a weight above 0 for each of the {} tiers of odds.", i,
                                   wheel.content.ProbabilityCount));

    const ShopRows<SpinWheelLotCurrency> lots(baking, "Data/SpinWheelLotCurrency.json");
    CheckPlaces(baking, lots, &SpinWheelLotCurrency::ItemId, "ItemId", 0);
    for (const SpinWheelLotCurrency& lot : lots.content)
        if (lot.ConsumptionValue < 1 || (!lot.IapName.empty() && !products.contains(lot.IapName)))
            lots.Fail(baking, MarkRow("ItemId", lot.ItemId), "it gives no spin, or the store lacks its product.");
}

void CheckShops(Baking& baking)
{
    const std::map<std::string, int> products = ReadProducts(baking);
    CheckJerseys(baking, products);
    CheckLogosAndBats(baking, products);
    CheckMoney(baking, products);
    CheckPacks(baking, products);
    CheckWheel(baking, products);
}

const Recipe s_Shops({ .names = { "shop checks" }, .bake = &CheckShops });
}
