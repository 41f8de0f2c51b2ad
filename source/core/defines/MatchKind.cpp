#include "core/defines/MatchKind.h"

std::string MatchKind::GetSaveSlot() const
{
    if (gameMode == Defines::GameMode::TOURNAMENT)
        return "Tournament" + std::to_string(static_cast<int>(tournamentType));
    return gameMode == Defines::GameMode::LEGEND_MODE ? "Campaign" + std::to_string(legendaryCampaignID) : std::string();
}
