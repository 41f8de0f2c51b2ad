#include "setup/options/MatchOptions.h"

#include "core/defines/Constants.h"
#include "core/defines/MatchLaws.h"
#include "data/tables/PlaceTables.h"
#include "engine/files/Preferences.h"
#include "user/profile/UserStatsManager.h"

MatchSettings MakeMatchSettings(const MatchChoices& choices, const StadiumData& ground)
{
    const std::string difficulty = ToText(choices.difficulty);
    return { .overs              = choices.overs,
             .difficulty         = difficulty,
             .location           = "NA",
             .stadium            = static_cast<int>(ground.stadiumName),
             .stadiumMode        = static_cast<int>(choices.time),
             .pitchType          = ground.availablePitchType.empty() ? PitchType::Hard : ground.availablePitchType.front(),
             .maxOversPerBowler  = GetOversPerBowler(choices.overs),
             .skipIntro          = true,
             .difficulty_batting = difficulty,
             .difficulty_bowling = difficulty,
             .weatherCondition   = GetAllowsRain(choices.overs) ? choices.rain : 0 };
}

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
    preferences.SetInt("StadiumMode", match.stadiumMode);
    preferences.SetInt("PitchIndex", static_cast<int>(match.pitchType));
    preferences.SetInt("OverIndex", match.overs);
    const std::string key(isTest ? Defines::kDifficultyPrefsTestKey : Defines::kDifficultyPrefsKey);
    for (const char* side : { "", "_bat", "_bowl" })
        preferences.SetInt(key + side, match.getDifficultyIndex());
    preferences.SaveNow();
}
