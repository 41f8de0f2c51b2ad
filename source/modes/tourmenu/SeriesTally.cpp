#include "modes/tourmenu/SeriesTally.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "modes/tournaments/Leaders.h"
#include "modes/tours/TourPlan.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

using namespace TournamentFactory;

REFLECT(SeriesTally)
{
    FIELD(m_Header);
    OPTIONAL_FIELD(m_MatchesText);
    FIELD(m_Verdict);
    FIELD(m_WonText);
    FIELD(m_LostText);
    FIELD(m_TiedText);
}

void SeriesTally::Show(const _Tour_Prefs& tour, const TournamentPrefs& run, SeriesSequence format)
{
    SetWords(m_Header, fmt::format("{} ({})", GetLabel(format), tour.Get(format).matches));
    // Tests are drawn when time runs out. The few that end with level scores are counted there too.
    ShowScore(run, format, { "WIN - ", "LOSS - ", format == SeriesSequence::Test ? "DRAW - " : "TIE - " });
}

void SeriesTally::ShowSummary(const _Tour_Prefs& tour, const TournamentPrefs& run, SeriesSequence format)
{
    // Ordinary plurals, also for none: "0 MATCHES".
    constexpr const char* Headers[] = { "TESTS PLAYED", "ODIs PLAYED", "T20s PLAYED" };
    SetWords(m_Header, Headers[static_cast<int>(format)]);
    SetWords(m_MatchesText, ToCount(tour.Get(format).matches, "MATCH", "MATCHES"));
    ShowScore(run, format, { "", "", "" });
}

void SeriesTally::ShowScore(const TournamentPrefs& run, SeriesSequence format, const std::array<const char*, 3>& words)
{
    const int        category = GetMatchCategory(format);
    const TeamRecord record   = GetTeamRecord(run, run.userTeam, category);
    const int        winner   = GetSeriesWinner(run, category);
    SetWords(m_Verdict, winner == NOT_DECIDED    ? ""
                        : winner == MATCH_TIE    ? "SERIES DRAWN"
                        : winner == run.userTeam ? "SERIES WON"
                                                 : "SERIES LOST");
    SetWords(m_WonText, words[0] + std::to_string(record.won));
    SetWords(m_LostText, words[1] + std::to_string(record.lost));
    SetWords(m_TiedText, words[2] + std::to_string(record.tied));
}
