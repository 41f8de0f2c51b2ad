#pragma once

// Numbers and names are saved, and the names are keys of files.
enum class TournamentType {
    NONE,
    IPL_2022,
    IPL_2021,
    IPL_2013,
    IPL_2023,
    WORLD_CUP_2011,
    WORLD_CUP_2015,
    WORLD_CUP_2019,
    T20_WORLD_CUP_2022,
    LEGENDS_CUP,
    PAKISTAN_PREMIER_LEAGUE,
    ASIA_CUP_2023,
    WORLD_CUP_2023,
    CAMPAIGN_MODE,
    CUSTOM
};

enum class TournamentFormat {
    League,
    KnockOut,
    LeagueAndKnockuot,
    Crusade,  // the player meets everybody once and is out at his first defeat
    Tour,     // three series against one team each
    LeagueSuperAndKnockout
};

// How the last teams meet.
enum class KnockoutType {
    Eliminator,
    Qualifier,                // the loser of the best two gets a second chance
    Bottom_To_Top_Qualifier,  // the lowest two begin, and the winner meets the next higher
};
