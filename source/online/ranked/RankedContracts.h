#pragma once

#include "core/defines/RankedTypes.h"
#include "online/ranked/RankedPlayerPicker.h"

// A card plays as many matches as it has contracts. They come back while it rests (see RankedEleven.h), and can be bought.

struct ContractTerms
{
    int gems     = 1;  // for a contract
    int perVideo = 1;
};
ContractTerms GetContractTerms(RankedCardType type);

void               UpdateContractsOfPlayer(int uid, int contracts);  // never more than he can have
[[nodiscard]] bool BuyContracts(int uid, int contracts);             // false, and nothing happens, if the gems don't suffice

// For a whole eleven: one contract for each who has none left, or all that are missing.
struct ContractBill
{
    std::vector<int> players;
    int              contracts = 0;
    int              gems      = 0;
};
ContractBill       GetBillForExpired(const RankedCards& eleven);
ContractBill       GetBillForAll(const RankedCards& eleven);
[[nodiscard]] bool Pay(const ContractBill& bill, bool isForAll);
