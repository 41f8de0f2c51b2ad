/*
 * Turns a tour's plan into its playing order, dates and fixtures. Each format has its own series,
 * whose position, counted from 0, decides when it is played; adding, removing and choosing keep
 * these positions without gaps. GetPlayingOrder sorts by them, and both dates and fixtures are
 * worked out in that order, though the dates are stored by format. FindCurrentSeries goes the
 * other way, from a fixture of the run back to its format.
 */
#include "modes/tours/TourPlan.h"

#include "data/tables/Countries.h"
#include "modes/tournaments/Fixtures.h"

#include <fmt/format.h>

namespace
{
std::vector<SeriesSequence> ListPlayed(const _Tour_Prefs& tour)
{
    std::vector<SeriesSequence> played;
    for (const SeriesSequence format : AllSeries)
        if (tour.Get(format).matches > 0)
            played.push_back(format);
    return played;
}

TourSeries* FindAt(_Tour_Prefs& tour, int position)
{
    const auto found = std::ranges::find(tour.series, position, &TourSeries::position);
    return found == tour.series.end() ? nullptr : &*found;
}

// Formats without matches get -1, and a new one goes to the end. With Tests at 0 and ODIs at 1, a
// first T20 match finds 1 as the highest position, so T20 gets 2.
void SettlePositions(_Tour_Prefs& tour)
{
    const int last = static_cast<int>(ListPlayed(tour).size()) - 1;
    for (TourSeries& series : tour.series)
        if (series.matches == 0)
            series.position = -1;
        else if (series.position < 0)
            series.position = std::min(std::ranges::max(tour.series, {}, &TourSeries::position).position + 1, last);
}

int GetDays(SeriesSequence format)
{
    return format == SeriesSequence::Test ? 9 : 3;
}
}

const char* GetLabel(SeriesSequence format)
{
    constexpr const char* Labels[] = { "TEST", "ODI", "T20" };
    return Labels[static_cast<int>(format)];
}

std::string GetMatchTitle(SeriesSequence format, int match)
{
    // Indexed from 0, with one word for each match that a series can have.
    constexpr const char* Ordinals[] = { "1st", "2nd", "3rd", "4th", "5th" };
    return fmt::format("{} {}", Ordinals[match], GetLabel(format));
}

int GetMatchCategory(SeriesSequence format)
{
    // In the order of SeriesSequence. The three values must differ, because FindCurrentSeries
    // searches by them.
    constexpr int Categories[] = { 1, 0, 2 };
    return Categories[static_cast<int>(format)];
}

_Tour_Prefs MakeTour(int userTeam, int opponentTeam)
{
    _Tour_Prefs tour{ .userTeam = userTeam, .opponentTeam = opponentTeam };
    // If no home country is found, the grounds stay 0.
    if (const Country* host = Countries::Instance().FindHome(opponentTeam))
        for (TourSeries& series : tour.series)
            series.stadiums.fill(static_cast<int>(host->homeGround));
    return tour;
}

void AddMatch(_Tour_Prefs& tour, SeriesSequence format)
{
    int& matches = tour.Get(format).matches;
    matches      = std::min(matches + 1, TourSeries::MostMatches);
    SettlePositions(tour);
}

void RemoveMatch(_Tour_Prefs& tour, SeriesSequence format, int match)
{
    TourSeries& series = tour.Get(format);
    if (match < 0 || match >= series.matches)
        return;
    const auto grounds = series.stadiums.begin();
    // Of the grounds A, B, C and D, removing match 1 leaves A, C, D in use, with B behind them for
    // the next match added.
    std::rotate(grounds + match, grounds + match + 1, grounds + series.matches);
    if (--series.matches == 0)  // only the later series move up, so no two ever share a position
        for (TourSeries& other : tour.series)
            other.position -= other.position > series.position ? 1 : 0;
    SettlePositions(tour);
}

void ChoosePosition(_Tour_Prefs& tour, SeriesSequence format, int position)
{
    // With Test, ODI and T20 at 0, 1 and 2, moving T20 to 0 sends Test to 2, and ODI stays. A
    // position that no series holds changes nothing.
    if (TourSeries* holder = FindAt(tour, position); holder && tour.Get(format).matches > 0)
        std::swap(holder->position, tour.Get(format).position);
}

std::vector<SeriesSequence> GetPlayingOrder(const _Tour_Prefs& tour)
{
    std::vector<SeriesSequence> order = ListPlayed(tour);
    std::ranges::stable_sort(order, {}, [&](SeriesSequence format) { return tour.Get(format).position; });
    return order;
}

std::vector<std::string> MakeMatchDates(const _Tour_Prefs& tour, std::chrono::sys_days firstDay)
{
    std::array<std::vector<std::string>, AllSeries.size()> dates;
    for (const SeriesSequence format : GetPlayingOrder(tour))
        for (int match = 0; match < tour.Get(format).matches; ++match)
        {
            const std::chrono::year_month_day day(firstDay);
            dates[static_cast<std::size_t>(format)].push_back(fmt::format("{}-{}-{}", static_cast<unsigned>(day.day()),
                                                                          static_cast<unsigned>(day.month()),
                                                                          static_cast<int>(day.year())));
            firstDay += std::chrono::days(GetDays(format));
        }

    // If two ODIs from 5-11-2024 precede one Test, play begins on 5, 8 and 11 November, but the
    // list starts with the Test: 11-11-2024, 5-11-2024, 8-11-2024. GetMatchDate counts on this
    // order.
    std::vector<std::string> all;
    for (const std::vector<std::string>& ofFormat : dates)
        all.insert(all.end(), ofFormat.begin(), ofFormat.end());
    return all;
}

std::string GetMatchDate(const _Tour_Prefs& tour, SeriesSequence format, int match)
{
    auto place = static_cast<std::size_t>(match);
    // Skips the dates of the formats listed before: with one Test, ODI match 1 is at place 1 + 1 =
    // 2.
    for (const SeriesSequence earlier : AllSeries)
        if (earlier < format)
            place += static_cast<std::size_t>(tour.Get(earlier).matches);
    // Empty while the plan has no date at that place, for example before dates are made.
    return place < tour.matchDates.size() ? tour.matchDates[place] : "";
}

std::vector<TournamentFactory::Match> MakeTourFixtures(const _Tour_Prefs& tour)
{
    using Defines::MatchType;
    // Grounds count from 0 in the plan but from 1 in a fixture: 4 becomes stadiumID 5.
    std::vector<TournamentFactory::Match> fixtures;
    for (const SeriesSequence format : GetPlayingOrder(tour))
        for (int match = 0; match < tour.Get(format).matches; ++match)
            fixtures.push_back({ .Team1          = tour.userTeam,
                                 .Team2          = tour.opponentTeam,
                                 .stadiumID      = tour.Get(format).stadiums[static_cast<std::size_t>(match)] + 1,
                                 .matchType      = format == SeriesSequence::Test ? MatchType::TEST_MATCH : MatchType::NORMAL,
                                 .overs          = tour.Get(format).overs,
                                 .iMatchCategory = GetMatchCategory(format) });
    return fixtures;
}

SeriesSequence FindCurrentSeries(const _Tour_Prefs& tour, const TournamentPrefs& run)
{
    const std::vector<SeriesSequence> order = GetPlayingOrder(tour);
    if (order.empty())
        return SeriesSequence::Test;
    if (run.fixtures.empty())
        return order.front();
    const std::optional<std::size_t> next     = TournamentFactory::FindUserFixture(run);
    const int                        category = (next ? run.fixtures[*next] : run.fixtures.back()).iMatchCategory;
    // The fixtures must carry categories from GetMatchCategory, as the search expects a hit.
    // Category 0 gives ODI.
    return *std::ranges::find(AllSeries, category, &GetMatchCategory);
}
