/*
 * Looks up a team's data for the current mode and tells whether whites are worn. In legend mode
 * the legends' table comes first and the usual one is the fallback. Teams are returned as copies.
 */
#include "match/cast/MatchTeams.h"

#include "core/context/GameContext.h"
#include "core/defines/MatchTerms.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/LegendaryCampaign.h"
#include "engine/ColorText.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"

namespace
{
Vector3 ToBytes(const std::string& colorText)
{
    const Color color = ColorFromText(colorText).value_or(Color());
    return Vector3(color.red, color.green, color.blue) * 255.0f;
}
}

std::optional<TeamInfo> FindLegendaryTeam(int team)
{
    const std::vector<TeamInfo>* teams   = GameContext::Get().GetTeams();
    const LegendaryTeamInfo*     legends = GameDataReader::Instance().GetLegendaryTeamInfo(team);
    if (!teams || !legends)
        return std::nullopt;
    TeamInfo info         = GameDataReader::Instance().ConvertLegendaryTeamInfo(team);
    // The conversion comes first, so that these values from the legends' row replace what it
    // filled in.
    info.m_JerseyRGB      = ToBytes(legends->jerseyColor);
    info.m_JerseyStripRGB = ToBytes(legends->jerseyNumberColor);
    info.m_JerseyFileName = legends->jerseyId;
    // Shirt numbers and sign are taken from the usual team with the same logo.
    const auto usual = std::ranges::find(*teams, legends->flagId, &TeamInfo::m_LogoFileName);
    // Without a usual team of that logo, the converted values stay.
    if (usual != teams->end())
    {
        info.m_Sign               = usual->m_Sign;
        info.m_JerseyTextRGB      = usual->m_JerseyTextRGB;
        info.m_JerseyTextRGB_Test = usual->m_JerseyTextRGB_Test;
    }
    return info;
}

std::optional<TeamInfo> FindTeam(int team)
{
    const GameContext& game = GameContext::Get();
    if (game.GetMatchTerms().GetIsMode(Defines::GameMode::LEGEND_MODE))
        if (std::optional<TeamInfo> legends = FindLegendaryTeam(team))
            return legends;
    const TeamInfo* info = game.GetTeamInfo(team);
    return info ? std::optional(*info) : std::nullopt;
}

bool GetIsInWhites()
{
    const GamePlayController* play  = GamePlayController::Instance();
    const MatchInfo*          match = play ? play->GetMatchInfo() : nullptr;
    // A running match decides by its own laws; the chosen terms count only while there is none.
    return match ? match->laws.GetIsInWhites() : GameContext::Get().GetMatchTerms().GetIsTest();
}
