#pragma once

#include "modes/tournaments/TournamentPrefs.h"
#include "modes/tours/TourPrefs.h"

#include <chrono>

// The rules of a tour: its matches with their places, dates and order, and who wins a series.

const char* GetLabel(SeriesSequence format);                  // "ODI"
std::string GetMatchTitle(SeriesSequence format, int match);  // "2nd ODI"
int         GetMatchCategory(SeriesSequence format);          // for Match::iMatchCategory of fixtures and figures

// Still without matches. Until the player chooses others, all will be on a ground of the opponent's.
_Tour_Prefs MakeTour(int userTeam, int opponentTeam);

// Adds a match. If it is the first of its format, that series is the last of the tour.
void AddMatch(_Tour_Prefs& tour, SeriesSequence format);
void RemoveMatch(_Tour_Prefs& tour, SeriesSequence format, int match);  // the later ones move up with their grounds
// Moves a format to this position. It changes places with the format that has it now.
void ChoosePosition(_Tour_Prefs& tour, SeriesSequence format, int position);

std::vector<SeriesSequence> GetPlayingOrder(const _Tour_Prefs& tour);

// A Test takes nine days, including the rest afterwards, any other match three. `firstDay` is the first day of the tour.
std::vector<std::string> MakeMatchDates(const _Tour_Prefs& tour, std::chrono::sys_days firstDay);
std::string              GetMatchDate(const _Tour_Prefs& tour, SeriesSequence format, int match);

std::vector<TournamentFactory::Match> MakeTourFixtures(const _Tour_Prefs& tour);

// The series of the next match, or of the last one if all are played.
SeriesSequence FindCurrentSeries(const _Tour_Prefs& tour, const TournamentPrefs& run);
