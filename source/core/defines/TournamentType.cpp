/*
 * Registers the names of the three tournament enums with reflection. Each name must be spelled as
 * in the header, and a value added there needs its name here too.
 */
#include "core/defines/TournamentType.h"

#include "engine/reflection/AddedNames.h"
#include "engine/reflection/Reflect.h"

static const OpenForNames s_OpenTournaments("TournamentType");

REFLECT_ENUM(TournamentType, NONE, IPL_2022, IPL_2021, IPL_2013, IPL_2023, WORLD_CUP_2011, WORLD_CUP_2015, WORLD_CUP_2019,
             T20_WORLD_CUP_2022, LEGENDS_CUP, PAKISTAN_PREMIER_LEAGUE, ASIA_CUP_2023, WORLD_CUP_2023, CAMPAIGN_MODE, CUSTOM,
             TEST_CHAMPIONSHIP)
REFLECT_ENUM(TournamentFormat, League, KnockOut, LeagueAndKnockuot, Crusade, Tour, LeagueSuperAndKnockout)
REFLECT_ENUM(KnockoutType, Eliminator, Qualifier, Bottom_To_Top_Qualifier)
