#pragma once

#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchSettings.h"

#include <array>
#include <optional>

class UserStatsManager;
struct StadiumData;

struct OverOption
{
    int         overs;
    const char* description;
};
inline constexpr std::array OverOptions{ OverOption{ 2, "2 BOWLERS, 1 OVER EACH" }, OverOption{ 5, "5 BOWLERS, 1 OVER EACH" },
                                         OverOption{ 10, "T10 RULES" }, OverOption{ 20, "T20 RULES" },
                                         OverOption{ 50, "ODI RULES" } };

// Shorter matches have no rain.
constexpr bool GetAllowsRain(int overs)
{
    return overs >= 10;
}

// The lengths of a tour's matches, and what may be chosen for each.
struct CampaignOvers
{
    static constexpr std::array TestOptions{ 30, 60, 90 };  // in a day
    static constexpr std::array OneDayOptions{ 20, 50 };
    static constexpr std::array T20Options{ 5, 10, 20 };

    int test   = TestOptions.back();
    int oneDay = OneDayOptions.back();
    int t20    = T20Options.back();
};

struct CustomDifficulty
{
    GameDifficulty batting = GameDifficulty::EASY;
    GameDifficulty bowling = GameDifficulty::EASY;
};

// What was chosen on the screen.
struct MatchChoices
{
    int            overs      = 0;
    GameDifficulty difficulty = GameDifficulty::EASY;  // for a custom choice, the easier one
    StadiumMode    time       = StadiumMode::Morning;
    int            rain       = 0;  // 4 is certain

    std::optional<CustomDifficulty> custom;  // only if the two are different
};

PitchType     GetUsualPitch(const StadiumData& ground);  // the one that its pitch report describes
MatchSettings MakeMatchSettings(const MatchChoices& choices, const StadiumData& ground);

// The next difficulty, as a suggestion for a player who wins most of his matches. None: he doesn't yet.
std::optional<GameDifficulty> SuggestDifficulty(const UserStatsManager& stats);

// Writes the last set-up into the preferences.
void RememberMatchSettings(const MatchSettings& match, bool isTest);
