#include "match/gameplay/MatchDifficulty.h"

#include "core/defines/MatchSettings.h"
#include "core/logging/LoggerUtil.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <utility>

namespace
{
// By PlayLevel
constexpr std::array<std::string_view, 5> DifficultyNames{ "VERY EASY", "EASY", "MEDIUM", "HARD", "EXPERT" };

bool StepDifficulty(MatchSettings& settings, int step)
{
    const int next = settings.getDifficultyIndex() + step;
    if (next < static_cast<int>(GameDifficulty::EASY) || next > static_cast<int>(GameDifficulty::HARD))
        return false;
    settings.SetDifficulty(next);
    settings.difficulty_batting = settings.difficulty_bowling = settings.difficulty;
    return true;
}
}

PlayLevel ToPlayLevel(std::string_view difficulty)
{
    const auto place = std::ranges::find(DifficultyNames, difficulty) - DifficultyNames.begin();
    return place < std::ssize(DifficultyNames) ? static_cast<PlayLevel>(place) : PlayLevel::Medium;
}

int GetDifficultyStars(const MatchSettings& settings)
{
    const auto place = std::ranges::find(DifficultyNames, settings.difficulty) - DifficultyNames.begin();
    return place < std::ssize(DifficultyNames) ? static_cast<int>(place) : 0;
}

std::string GetDifficultyLabel(const MatchSettings& settings)
{
    return settings.difficulty_batting == settings.difficulty_bowling ? settings.difficulty : "CUSTOM";
}

const std::string& GetDifficultyInPlay(const MatchSettings& settings, bool isUserBatting)
{
    const std::string& own = isUserBatting ? settings.difficulty_batting : settings.difficulty_bowling;
    return own.empty() ? settings.difficulty : own;  // online there is only one difficulty
}

bool EaseAfterRevive(MatchSettings& settings, int revivesDone, int revivesPerStep)
{
    LoggerUtil::Log(fmt::format("UpdateLegdaryMatchDifficulty playerUseRevive :  {}", revivesDone));
    const bool isDue = revivesPerStep > 0 ? revivesDone % revivesPerStep == 0 : revivesPerStep == -1 || revivesDone == 0;
    return isDue && StepDifficulty(settings, -1);
}

bool HardenWithProgress(MatchSettings& settings, int& slot, int runsNeeded, int target, std::span<const int> thresholds)
{
    const auto progress = static_cast<int>(100 - 100.0 * std::max(runsNeeded, 0) / std::max(target, 1));
    const auto passed   = static_cast<int>(std::ranges::count_if(thresholds, [=](int percent) { return progress >= percent; }));
    LoggerUtil::Log(
        fmt::format("UpdateLegdaryMatchDifficulty percentage :  {} previous : {}  current: {}", progress, slot, passed));
    return std::exchange(slot, passed) != passed && StepDifficulty(settings, 1);
}
