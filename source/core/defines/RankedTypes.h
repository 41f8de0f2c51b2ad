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
