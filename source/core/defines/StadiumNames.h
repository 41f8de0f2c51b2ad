/*
 * Holds four constant tables that turn a stadium's number into a text key or a trigger name. They
 * use two different numberings. The two tables with 8 entries share one, in which Lords is 6; the
 * two with 27 entries share another, in which Lords is 1 and 6 is Kolkata. A number from one pair
 * must therefore never index the other. In each table the last entry isn't a stadium but a closing
 * one, at 7 or at 26. The operator [] of std::array doesn't check its range, so callers must keep
 * the number below size().
 */
#pragma once

#include <array>
#include <string_view>

// Names by stadium number.
namespace Defines
{
// Names on the stadium selection.
inline constexpr std::array<std::string_view, 8> StadiumKeys{ "KV_Stadium_Merrowind",   "KV_Stadium_SouthAfrica",
                                                              "KV_Stadium_Sharjah",     "KV_Stadium_NewZealand",
                                                              "KV_Stadium_EdenGardens", "KV_Stadium_Barbados",
                                                              "KV_Stadium_Lords",       "Stadium_ComingSoon" };

// Camera triggers for breaks in play.
inline constexpr std::array<std::string_view, 8> StadiumFillUpCamsTriggers{ "Merrowind", "Capetown",      "Dubai", "Westpac",
                                                                            "Kolkata",   "BristolCounty", "Lords", "Max" };

// Triggers of the flight from the globe to the stadium, and of the globe itself.
inline constexpr std::array<std::string_view, 27> StadiumTriggersEntryToEarth{ "TriggerStadiumMerrowindEntryToEarth",
                                                                               "TriggerStadiumLordsEntryToEarth",
                                                                               "TriggerStadiumMelbourneEntryToEarth",
                                                                               "TriggerStadiumCapeTownEntryToEarth",
                                                                               "TriggerStadiumPuneEntryToEarth",
                                                                               "TriggerStadiumDubaiEntryToEarth",
                                                                               "TriggerStadiumKolkataEntryToEarth",
                                                                               "TriggerStadiumWestpacEntryToEarth",
                                                                               "TriggerStadiumBengaluruEntryToEarth",
                                                                               "TriggerStadiumChennaiEntryToEarth",
                                                                               "TriggerStadiumNottinghamEntryToEarth",
                                                                               "TriggerStadiumBirminghamEntryToEarth",
                                                                               "TriggerStadiumManchesterEntryToEarth",
                                                                               "TriggerStadiumLeedsEntryToEarth",
                                                                               "TriggerStadiumRoseBowlEntryToEarth",
                                                                               "TriggerStadiumColomboEntryToEarth",
                                                                               "TriggerStadiumDhakaEntryToEarth",
                                                                               "TriggerStadiumBristolCountyEntryToEarth",
                                                                               "TriggerStadiumCooperCountyEntryToEarth",
                                                                               "TriggerStadiumSophiaGardenEntryToEarth",
                                                                               "TriggerStadiumDharamshalaEntryToEarth",
                                                                               "TriggerStadiumHyderabad",
                                                                               "TriggerStadiumDelhiEntryToEarth",
                                                                               "TriggerStadiumMohaliEntryToEarth",
                                                                               "TriggerStadiumHolkarEntryToEarth",
                                                                               "TriggerStadiumJaipurEntryToEarth",
                                                                               "TriggerMax" };
// Parallel to StadiumTriggersEntryToEarth: the same index means the same stadium in both, for
// example 3 for Cape Town and 17 for Bristol County, so a new stadium must go into both at the
// same place, before TriggerMax. The names can't be composed from the stadium's name, since the
// first 17 begin with TriggerGlobe and the later ones with Trigger alone; always read them from
// the table. The size is part of the type: with too many names the code doesn't compile, but with
// too few the remaining entries silently become empty strings.
inline constexpr std::array<std::string_view, 27> StadiumTriggersGlobe{
    "TriggerGlobeMerrowind",  "TriggerGlobeLords",      "TriggerGlobeMelbourne",
    "TriggerGlobeCapeTown",   "TriggerGlobePune",       "TriggerGlobeDubai",
    "TriggerGlobeKolkata",    "TriggerGlobeWestpac",    "TriggerGlobeBengaluru",
    "TriggerGlobeChennai",    "TriggerGlobeNottingham", "TriggerGlobeBirmingham",
    "TriggerGlobeManchester", "TriggerGlobeLeeds",      "TriggerGlobeRoseBowl",
    "TriggerGlobeColombo",    "TriggerGlobeDhaka",      "TriggerBristolCounty",
    "TriggerCooper",          "TriggerSophiaGarden",    "TriggerDharamshala",
    "TriggerHyderabad",       "TriggerDelhi",           "TriggerMohali",
    "TriggerHolkar",          "TriggerJaipur",          "TriggerMax"
};
}
