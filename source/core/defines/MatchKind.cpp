#include "core/defines/MatchKind.h"

#include "engine/reflection/Type.h"

std::string MatchKind::GetSaveSlot() const
{
    if (gameMode == Defines::GameMode::TOURNAMENT)
        return "Tournament" + std::to_string(static_cast<int>(tournamentType));
    return gameMode == Defines::GameMode::LEGEND_MODE ? "Campaign" + std::to_string(legendaryCampaignID) : std::string();
}

std::string MatchKind::GetMatchDocumentName() const
{
    const std::string slot = GetSaveSlot();
    return slot.empty() ? ToText(gameMode) : slot;
}
