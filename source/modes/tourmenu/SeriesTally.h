#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "modes/tours/TourPrefs.h"

class Text;
struct TournamentPrefs;

// The score of one series of the tour, from the player's point of view.
class SeriesTally : public Component
{
    REFLECTED(SeriesTally);

public:
    void Show(const _Tour_Prefs& tour, const TournamentPrefs& run, SeriesSequence format);         // "TEST (3)", "WIN - 2"
    void ShowSummary(const _Tour_Prefs& tour, const TournamentPrefs& run, SeriesSequence format);  // "ODIs PLAYED", "3 MATCHES"

private:
    void ShowScore(const TournamentPrefs& run, SeriesSequence format, const std::array<const char*, 3>& words);

    Handle<Text> m_Header;
    Handle<Text> m_MatchesText;  // only in the summary
    Handle<Text> m_Verdict;
    Handle<Text> m_WonText;
    Handle<Text> m_LostText;
    Handle<Text> m_TiedText;
};
