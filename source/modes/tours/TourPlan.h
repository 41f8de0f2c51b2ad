#pragma once

#include "modes/tournaments/TournamentPrefs.h"
#include "modes/tours/TourPrefs.h"

#include <chrono>

// The rules of a tour: what is played where, when and in which order, and who wins a series.

const char* GetLabel(SeriesSequence format);                  // "ODI"
std::string GetMatchTitle(SeriesSequence format, int match);  // "2ND ODI"
int         GetMatchCategory(SeriesSequence format);  // of its fixtures and players' figures, see TournamentFactory::Match

// A format that gets its first match joins at the end of the tour.
void AddMatch(_Tour_Prefs& tour, SeriesSequence format);
void RemoveMatch(_Tour_Prefs& tour, SeriesSequence format);  // its last one
// The format that stands there takes the old place in exchange.
void ChoosePosition(_Tour_Prefs& tour, SeriesSequence format, int position);

std::vector<SeriesSequence> GetPlayingOrder(const _Tour_Prefs& tour);

// A Test takes nine days with the rest after it, any other match three. `firstDay` is that of the tour.
std::vector<std::string> MakeMatchDates(const _Tour_Prefs& tour, std::chrono::sys_days firstDay);
std::string              GetMatchDate(const _Tour_Prefs& tour, SeriesSequence format, int match);

std::vector<TournamentFactory::Match> MakeTourFixtures(const _Tour_Prefs& tour);

// That of the next match, or of the last one once all are played.
SeriesSequence FindCurrentSeries(const _Tour_Prefs& tour, const TournamentPrefs& run);
