/*
 * Writes a countdown and a lock image anew in each frame, from the seconds that the poll gives for
 * the current tournament.
 */
#include "modes/tournamentmenu/NextMatchWait.h"

#include "core/util/Dates.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "modes/tournaments/Results.h"
#include "modes/tournaments/TournamentFBPoll.h"
#include "modes/tournaments/Tournaments.h"
#include "ui/SceneParts.h"

REFLECT(NextMatchWait)
{
    FIELD(m_LockImage);
    FIELD(m_TimeRemainingText);
}

void NextMatchWait::OnFrame()
{
    const TournamentPrefs* run = Tournaments::Instance().GetRun();
    // No run, or a finished one, counts as 0 seconds, which hides the lock and empties the text.
    const double seconds = run && !TournamentFactory::GetIsFinished(*run) ? TournamentFBPoll::GetSecondsToNextMatch(*run) : 0;
    SetShown(m_LockImage, seconds > 0);
    SetWords(m_TimeRemainingText,
             seconds > 0 ? "NEXT MATCH STARTS IN: " + Utility::FormatCountdown(static_cast<std::int64_t>(seconds)) : "");
}
