/*
 * Prices and sells contracts for the cards that the player owns. A bill is made first, from the
 * eleven and the price for each kind of card, and changes nothing; Pay then takes its gems and
 * fills up its cards. Both Pay and BuyContracts go through PayGems, and all changes to cards go
 * through RankedDataUpdater's Change.
 */
#include "online/ranked/RankedContracts.h"

#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GlobalTables.h"
#include "economy/store/PurchaseManager.h"

namespace
{
// The contracts are saved before the gems are taken, so closing the game in between costs the player nothing.
bool PayGems(int gems, const std::function<void(RankedUserModel&)>& give)
{
    const ItemAttributes price = MakeCurrency(Wallet::Gems, gems);
    // The order matters: without enough gems the chain ends before anything is given, and if the
    // change fails, no gems are taken.
    return PurchaseManager::Instance().CanPurchase(price) && RankedDataUpdater::Instance().Change(give) &&
           PurchaseManager::Instance().TryPurchase(price);
}

const PlayersContractDataBasedOnRarity* FindTerms(RankedCardType type)
{
    const auto& rows  = GameDataReader::Instance().GetPlayersContractDataBasedOnRarity();
    const auto  found = std::ranges::find(rows, type, &PlayersContractDataBasedOnRarity::rankedCardType);
    return found == rows.end() ? nullptr : &*found;
}

// Leaves out cards of a kind that has no price.
template <class Count>
ContractBill MakeBill(const RankedCards& eleven, Count count)
{
    ContractBill           bill;
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    // Takes the kind and contracts from the owned card. FindTerms is asked first because
    // GetContractTerms would answer with its default of 1 gem. Three missing contracts at 5 gems
    // add 15 to the bill. Without a model the bill stays empty.
    for (const RankedPlayerDatum* card : eleven)
        if (const RankedPlayerID* owned = model ? model->Find(card->ID) : nullptr)
            if (const int contracts = FindTerms(owned->cardType) ? count(*owned) : 0; contracts > 0)
            {
                bill.players.push_back(owned->uid);
                bill.contracts += contracts;
                bill.gems += contracts * GetContractTerms(owned->cardType).gems;
            }
    return bill;
}
}

ContractTerms GetContractTerms(RankedCardType type)
{
    const PlayersContractDataBasedOnRarity* terms = FindTerms(type);
    return terms ? ContractTerms{ terms->itemAttribute.value, terms->noOfContractsPerAD } : ContractTerms();
}

void UpdateContractsOfPlayer(int uid, int contracts)
{
    RankedDataUpdater::Instance().Change([=](RankedUserModel& model) {
        if (RankedPlayerID* card = model.Find(uid))
            card->contracts += contracts;
    });
}

bool BuyContracts(int uid, int contracts)
{
    // A card that isn't owned ends the purchase before any gems are touched. The lambda finds the
    // card again because this model is const.
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    const RankedPlayerID*  card  = model ? model->Find(uid) : nullptr;
    return card && PayGems(contracts * GetContractTerms(card->cardType).gems,
                           [=](RankedUserModel& change) { change.Find(uid)->contracts += contracts; });
}

ContractBill GetBillForExpired(const RankedCards& eleven)
{
    return MakeBill(eleven, [](const RankedPlayerID& card) { return card.contracts < 1 ? 1 : 0; });
}

ContractBill GetBillForAll(const RankedCards& eleven)
{
    // A card with 7 of 10 contracts is billed for 3; a full one gives 0 and is left out.
    return MakeBill(eleven, [](const RankedPlayerID& card) { return card.GetMaxContracts() - card.contracts; });
}

// isForAll must match the function that made the bill: the price comes from the bill, but the
// contracts given depend on this flag. Cards are raised to a level, not added to, so 0 becomes 1
// while 3 stays 3.
bool Pay(const ContractBill& bill, bool isForAll)
{
    return PayGems(bill.gems, [&](RankedUserModel& model) {
        for (const int uid : bill.players)
            if (RankedPlayerID* card = model.Find(uid))
                card->contracts = isForAll ? card->GetMaxContracts() : std::max(card->contracts, 1);
    });
}
