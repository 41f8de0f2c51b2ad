#pragma once

// Tiers of player cards. Numbers are saved and sent.
enum class RankedCardType {
    None = -1,
    Hero,
    Platinum,
    Gold,
    Silver,
    Bronze,
    Legends,
    Masters,
    Indian,
    Pakistan,
    Australian,
    WestIndies,
    English,
    Bangladesh,
    SouthAfrica,
    NewZealand,
    Pro,
    Starter
};

// The currencies of the ranked team
enum class MultiplayerCurrencyType { Both = -1, None, MP, MC };

// Saved: never change the numbers.
enum class MPPlayerRank {
    Gully     = 0,
    Beginner3 = 1,
    Beginner2 = 2,
    Beginner1 = 3,
    Amateur3  = 4,
    Amateur2  = 5,
    Amateur1  = 6,
    Veteran3  = 7,
    Veteran2  = 8,
    Veteran1  = 9,
    Advanced3 = 10,
    Advanced2 = 11,
    Advanced1 = 12,
    Pro3      = 13,
    Pro2      = 14,
    Pro1      = 15
};
