#include "setup/options/MatchOptions.h"

#include "core/defines/Constants.h"
#include "core/defines/MatchLaws.h"
#include "core/settings/Settings.h"
#include "data/tables/PlaceTables.h"
#include "engine/files/Preferences.h"
#include "user/profile/UserStatsManager.h"

namespace
{
constexpr const char* OversKey = "OverIndex";

std::string_view GetDifficultyKey(bool isTest)
{
    return isTest ? Defines::kDifficultyPrefsTestKey : Defines::kDifficultyPrefsKey;
}
}

MatchSettings MakeMatchSettings(const MatchChoices& choices, const StadiumData& ground)
{
    const CustomDifficulty sides = choices.custom.value_or(CustomDifficulty{ choices.difficulty, choices.difficulty });
    return { .overs              = choices.overs,
             .difficulty         = ToText(choices.difficulty),
             .location           = "NA",
             .stadium            = static_cast<int>(ground.stadiumName),
             .stadiumMode        = static_cast<int>(choices.time),
             .pitchType          = ground.availablePitchType.empty() ? PitchType::Hard : ground.availablePitchType.front(),
             .maxOversPerBowler  = GetOversPerBowler(choices.overs),
             .difficulty_batting = ToText(sides.batting),
             .difficulty_bowling = ToText(sides.bowling),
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
    if (std::ranges::count(OverOptions, match.overs, &OverOption::overs) > 0)  // neither a Test nor a super over
        preferences.SetInt(OversKey, match.overs);
    preferences.SetInt(GetDifficultyKey(isTest), match.getDifficultyIndex());
    if (match.difficulty_batting != match.difficulty_bowling)
        Settings::SetIsOn(Settings::Switch::GreenBar, false);  // it belongs to one difficulty
    preferences.SaveNow();
}

int RecallOverOption()
{
    const auto last = std::ranges::find(OverOptions, Preferences::Get().GetInt(OversKey), &OverOption::overs);
    return last == OverOptions.end() ? 0 : static_cast<int>(last - OverOptions.begin());
}

GameDifficulty RecallDifficulty(bool isTest)
{
    const int last = Preferences::Get().GetInt(GetDifficultyKey(isTest));
    return static_cast<GameDifficulty>(std::clamp(last, 0, static_cast<int>(GameDifficulty::HARD)));
}
