#include "presentation/graphs/InningsKey.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"

REFLECT(InningsKey)
{
    FIELD(m_Team);
    FIELD(m_Swatch);
    FIELD(m_Score);
}

namespace
{
// Also for an innings that hasn't begun, because the sides take turns.
int GetBattingTeam(const MatchInfo& match, int innings)
{
    const int team = match.inningsData[static_cast<std::size_t>(innings)].teamId_Batting;
    if (team >= 0 || innings == 0)
        return team;
    return GetBattingTeam(match, innings - 1) == match.userTeam ? match.opponentTeam : match.userTeam;
}
}

Color GetInningsColor(const MatchInfo& match, int innings)
{
    constexpr Color UserColors[]     = { { 0.184f, 0.573f, 0.945f, 1 }, { 0.455f, 0.890f, 0.949f, 1 } };
    constexpr Color OpponentColors[] = { { 0.941f, 0.541f, 0.235f, 1 }, { 1, 0.824f, 0.353f, 1 } };

    return (GetBattingTeam(match, innings) == match.userTeam ? UserColors : OpponentColors)[innings / 2];
}

void InningsKey::Show(const MatchInfo& match, int innings, std::string_view score)
{
    if (TeamSign* team = m_Team.Get())
        team->Show(GetBattingTeam(match, innings));
    if (Image* swatch = m_Swatch.Get())
        swatch->SetColor(GetInningsColor(match, innings));
    SetWords(m_Score, score);
}
