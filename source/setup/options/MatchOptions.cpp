/*
 * Turns the choices made on the screen into the settings that a match runs with, and stores them
 * for next time. MakeMatchSettings resolves what depends on other choices: a difficulty for each
 * side, the pitch, the bowler's limit and whether rain is allowed. RememberMatchSettings takes the
 * finished settings and writes them to the preferences, with a separate difficulty for Tests.
 */
#include "setup/options/MatchOptions.h"

#include "core/defines/Constants.h"
#include "core/defines/MatchLaws.h"
#include "core/settings/Settings.h"
#include "data/tables/PlaceTables.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Type.h"
#include "user/profile/UserStatsManager.h"

// The first entry of the ground's list counts as the usual one, so the order in the table matters;
// an empty list gives Hard.
PitchType GetUsualPitch(const StadiumData& ground)
{
    return ground.availablePitchType.empty() ? PitchType::Hard : ground.availablePitchType.front();
}

// Doesn't skip the intro: the match begins with the flight into the stadium, which has a button of its own to skip it.
MatchSettings MakeMatchSettings(const MatchChoices& choices, const StadiumData& ground)
{
    // Without a custom choice both sides get the common difficulty. With batting HARD and bowling
    // EASY, the sides keep those values, while the overall difficulty is the easier one, EASY.
    const CustomDifficulty sides = choices.custom.value_or(CustomDifficulty{ choices.difficulty, choices.difficulty });
    return { .overs              = choices.overs,
             .difficulty         = ToText(choices.difficulty),
             .location           = "NA",
             .stadium            = static_cast<int>(ground.stadiumName),
             .stadiumMode        = static_cast<int>(choices.time),
             .pitchType          = GetUsualPitch(ground),
             .maxOversPerBowler  = GetOversPerBowler(choices.overs),
             .difficulty_batting = ToText(sides.batting),
             .difficulty_bowling = ToText(sides.bowling),
             .weatherCondition   = GetAllowsRain(choices.overs) ? choices.rain : 0 };
}

// Both conditions must hold: 7 matches at a rate of 70 are enough, 6 matches at 100 are not. The
// results outside easy are tested first, because a player who passes both should be pointed to
// HARD, not MEDIUM.
std::optional<GameDifficulty> SuggestDifficulty(const UserStatsManager& stats)
{
    constexpr int   FewestMatches  = 7;
    constexpr float WinRatePercent = 70;

    const auto hasMastered = [&](bool isEasy) {
        return stats.GetModeWiseTotalMatchesPlayed(isEasy) >= FewestMatches &&
               stats.GetModeWiseWinRate(isEasy) >= WinRatePercent;
    };
    if (hasMastered(false))
        return GameDifficulty::HARD;
    if (hasMastered(true))
        return GameDifficulty::MEDIUM;
    return std::nullopt;
}

void RememberMatchSettings(const MatchSettings& match, bool isTest)
{
    Preferences& preferences = Preferences::Get();
    preferences.SetInt("SkipIntro", match.skipIntro);
    preferences.SetInt("StadiumMode", match.stadiumMode);
    preferences.SetInt("PitchIndex", static_cast<int>(match.pitchType));
    // Despite the key's name, this is the number of overs, such as 20, not a position in
    // OverOptions.
    if (!isTest)  // a Test keeps the length of the last limited match
        preferences.SetInt("OverIndex", match.overs);
    const std::string key(isTest ? Defines::kDifficultyPrefsTestKey : Defines::kDifficultyPrefsKey);
    preferences.SetInt(key, match.getDifficultyIndex());
    // The sides are held as text, so a temporary MatchSettings converts each with the same
    // getDifficultyIndex as the overall value.
    preferences.SetInt(key + "_bat", MatchSettings{ .difficulty = match.difficulty_batting }.getDifficultyIndex());
    preferences.SetInt(key + "_bowl", MatchSettings{ .difficulty = match.difficulty_bowling }.getDifficultyIndex());
    if (match.difficulty_batting != match.difficulty_bowling)
        Settings::SetIsOn(Settings::Switch::GreenBar, false);  // needs the same difficulty for batting and bowling
    preferences.SaveNow();
}
