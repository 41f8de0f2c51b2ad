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
    void Show(const _Tour_Prefs& tour, const TournamentPrefs& run, SeriesSequence format);

private:
    Handle<Text> m_MatchesText;
    Handle<Text> m_Verdict;
    Handle<Text> m_WonText;
    Handle<Text> m_LostText;
    Handle<Text> m_TiedText;
};
