#include "modes/tourmenu/SeriesTally.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "modes/tournaments/Leaders.h"
#include "modes/tours/TourPlan.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

using namespace TournamentFactory;

REFLECT(SeriesTally)
{
    FIELD(m_MatchesText);
    FIELD(m_Verdict);
    FIELD(m_WonText);
    FIELD(m_LostText);
    FIELD(m_TiedText);
}

void SeriesTally::Show(const _Tour_Prefs& tour, const TournamentPrefs& run, SeriesSequence format)
{
    const int        category = GetMatchCategory(format);
    const TeamRecord record   = GetTeamRecord(run, tour.userTeam, category);
    const int        winner   = GetSeriesWinner(run, category);
    SetWords(m_MatchesText, fmt::format("{} ({})", GetLabel(format), tour.Get(format).matches));
    SetWords(m_Verdict, winner == NOT_DECIDED     ? ""
                        : winner == MATCH_TIE     ? "SERIES DRAWN"
                        : winner == tour.userTeam ? "SERIES WON"
                                                  : "SERIES LOST");
    SetWords(m_WonText, std::to_string(record.won));
    SetWords(m_LostText, std::to_string(record.lost));
    SetWords(m_TiedText, std::to_string(record.tied));
}
