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
    CUSTOM,
    TEST_CHAMPIONSHIP
};

enum class TournamentFormat {
    League                 = 0,
    KnockOut               = 1,
    LeagueAndKnockuot      = 2,
    Crusade                = 3,  // the player meets each team once, and his first defeat ends it
    Tour                   = 4,  // three series against one team each
    LeagueSuperAndKnockout = 5
};

// The format of the knockout matches.
enum class KnockoutType {
    Eliminator              = 0,
    Qualifier               = 1,  // the best two meet, and the loser gets a second chance
    Bottom_To_Top_Qualifier = 2,  // the lowest two meet, and each winner plays the next higher team
};
