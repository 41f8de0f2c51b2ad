#include "match/cast/MatchTeams.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/LegendaryCampaign.h"
#include "engine/ColorText.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "user/manager/GameManager.h"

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
    const GameManager*       game    = GameManager::Instance();
    const LegendaryTeamInfo* legends = GameDataReader::Instance().GetLegendaryTeamInfo(team);
    if (!game || !legends)
        return std::nullopt;
    TeamInfo info         = GameDataReader::Instance().ConvertLegendaryTeamInfo(team);
    info.m_JerseyRGB      = ToBytes(legends->jerseyColor);
    info.m_JerseyStripRGB = ToBytes(legends->jerseyNumberColor);
    info.m_JerseyFileName = legends->jerseyId;
    // Shirt numbers and sign are taken from the usual team with the same logo.
    const auto usual = std::ranges::find(game->GetTeams(), legends->flagId, &TeamInfo::m_LogoFileName);
    if (usual != game->GetTeams().end())
    {
        info.m_Sign               = usual->m_Sign;
        info.m_JerseyTextRGB      = usual->m_JerseyTextRGB;
        info.m_JerseyTextRGB_Test = usual->m_JerseyTextRGB_Test;
    }
    return info;
}

std::optional<TeamInfo> FindTeam(int team)
{
    const GameManager* game = GameManager::Instance();
    if (!game)
        return std::nullopt;
    if (game->GetGameMode() == Defines::GameMode::LEGEND_MODE)
        if (std::optional<TeamInfo> legends = FindLegendaryTeam(team))
            return legends;
    const TeamInfo* info = game->GetTeamInfo(team);
    return info ? std::optional(*info) : std::nullopt;
}

bool GetIsInWhites()
{
    const GamePlayController* play  = GamePlayController::Instance();
    const MatchInfo*          match = play ? play->GetMatchInfo() : nullptr;
    const GameManager*        game  = GameManager::Instance();
    return match ? match->laws.GetIsInWhites() : game && game->GetMatchType() == Defines::MatchType::TEST_MATCH;
}
