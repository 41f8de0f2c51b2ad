#pragma once

#include "modes/tournaments/TournamentProgressionData.h"

#include <string>

// How the screens name fixtures and stages.
namespace TournamentFactory
{
std::string GetPoolName(const TournamentPrefs& run, int group);             // "POOL 1", or "LEAGUE" if all meet all
std::string GetSuperSeriesName(const TournamentPrefs& run);                 // "SUPER 4"
std::string GetStageText(const TournamentPrefs& run, std::size_t fixture);  // "SEMI-FINAL", "POOL 1"
std::string GetResultText(const Match& match);                              // "INDIA WON BY 12 RUNS", empty before
std::string GetProgressText(const TournamentPrefs& run);                    // "3 matches played" by the player
std::string GetEndText(const TournamentPrefs& run);                         // of a finished run, to its player: "KNOCKED OUT"
std::string GetExitText(const TournamentPrefs& run);                        // how far he came; empty for a finalist

// For the home screen's card: how far a run has come that goes on. Empty before its first match.
std::string GetCardNote(const TournamentProgressionData& record);
}
