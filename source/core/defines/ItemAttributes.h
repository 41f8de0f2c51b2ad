#pragma once

#include <string>

enum class ItemType {
    None             = -1,
    Wallet           = 0,
    Ads              = 1,  // paid by watching adverts
    Eligibility      = 2,
    IAP              = 3,  // paid with real money
    PlayerCard       = 4,
    RandomPlayerCard = 5,  // with a certain role, of any rarity
    Jersey           = 6,
    ProCam           = 7,
    SinglePlayerBuff = 8,
    MultiPlayerBuff  = 9,
    Tournaments      = 10,
    NoAds            = 11,
    Ground           = 18,  // by its StadiumTags; with "rent" as subtype for one match without adverts

    // For the team of online matches
    RankedMoney  = 12,  // "MC" or "MP"
    RankedPack   = 13,  // the cards of a pack: "Gold"
    RankedPlayer = 14,  // a card, by its id, as in the next two
    Logo         = 15,
    BatSticker   = 16,
    WheelSpins   = 17
};

// An item with its amount: a reward, a price, a part of a bundle.
struct ItemAttributes
{
    ItemType    type = ItemType::None;
    std::string subType;  // "Gems" for a currency, the name of its rarity for a card
    std::string subType_1;
    int         value          = 0;  // the amount
    bool        isAspirational = false;
};
