#pragma once

#include "core/defines/RankedTypes.h"
#include "online/ranked/RankedPlayerPicker.h"

// A card can play as many matches as it has contracts. It gets them back while it rests (see RankedEleven.h), and the player
// can buy more.

struct ContractTerms
{
    int gems     = 1;  // for a contract
    int perVideo = 1;
};
ContractTerms GetContractTerms(RankedCardType type);

void               UpdateContractsOfPlayer(int uid, int contracts);  // never more than the card's maximum
[[nodiscard]] bool BuyContracts(int uid, int contracts);             // false, and nothing changes, without enough gems

// The price for a whole eleven: one contract for each card that has none left, or all that are missing.
struct ContractBill
{
    std::vector<int> players;
    int              contracts = 0;
    int              gems      = 0;
};
ContractBill       GetBillForExpired(const RankedCards& eleven);
ContractBill       GetBillForAll(const RankedCards& eleven);
[[nodiscard]] bool Pay(const ContractBill& bill, bool isForAll);
