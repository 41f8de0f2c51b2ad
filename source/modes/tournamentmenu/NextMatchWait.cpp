#include "modes/tournamentmenu/NextMatchWait.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "modes/tournaments/Results.h"
#include "modes/tournaments/TournamentFBPoll.h"
#include "modes/tournaments/Tournaments.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(NextMatchWait)
{
    FIELD(m_LockImage);
    FIELD(m_TimeRemainingText);
}

namespace
{
// "NEXT MATCH STARTS IN: 1 DAY, 05:03:09"
std::string FormatWait(double seconds)
{
    const int         left = static_cast<int>(seconds), days = left / 86'400;
    const std::string clock = fmt::format("{:02}:{:02}:{:02}", left / 3600 % 24, left / 60 % 60, left % 60);
    if (days == 0)
        return "NEXT MATCH STARTS IN: " + clock;
    return fmt::format("NEXT MATCH STARTS IN: {} {}, {}", days, days == 1 ? "DAY" : "DAYS", clock);
}
}

void NextMatchWait::OnFrame()
{
    const TournamentPrefs* run = Tournaments::Instance().GetRun();
    const double seconds = run && !TournamentFactory::GetIsFinished(*run) ? TournamentFBPoll::GetSecondsToNextMatch(*run) : 0;
    SetShown(m_LockImage, seconds > 0);
    SetWords(m_TimeRemainingText, seconds > 0 ? FormatWait(seconds) : "");
}
