#pragma once

#include <string>

enum class ItemType {
    None             = -1,
    Wallet           = 0,
    Ads              = 1,  // paid by watching
    Eligibility      = 2,
    IAP              = 3,  // paid with real money
    PlayerCard       = 4,
    RandomPlayerCard = 5,  // of a role, in any rarity
    Jersey           = 6,
    ProCam           = 7,
    SinglePlayerBuff = 8,
    MultiPlayerBuff  = 9,
    Tournaments      = 10,
    NoAds            = 11,
    Ground           = 18,  // by its StadiumTags; "rent" beside it: for one match without adverts

    // For the team of online matches
    RankedMoney  = 12,  // "MC" or "MP"
    RankedPack   = 13,  // the cards of a pack: "Gold"
    RankedPlayer = 14,  // a card, by its id; so are the next two
    Logo         = 15,
    BatSticker   = 16,
    WheelSpins   = 17
};

// One thing that is given, owned or asked for: a reward, a price, a part of a bundle.
struct ItemAttributes
{
    ItemType    type = ItemType::None;
    std::string subType;  // "Gems" for a currency, the name of its rarity for a card
    std::string subType_1;
    int         value          = 0;  // how many
    bool        isAspirational = false;
};
