/*
 * Fills a popup from the game manager's current match: the helpers choose the title and the team
 * names, the caller supplies the score and the three answers. Without a game manager it returns
 * before anything is built, and no answer is called.
 */
#include "user/manager/ResumePopup.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/util/Terms.h"
#include "engine/ui/Language.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

using Orvel::UI::PopupBuilder;

namespace
{
std::string GetResumeTitle(const GameManager& game)
{
    // Tested first, since a super over would otherwise get one of the two titles below.
    if (game.GetGameMode() == Defines::GameMode::SUPER_OVER)
        return "Resume super over match";
    return game.GetMatchType() == Defines::MatchType::TEST_MATCH ? "Resume Test match" : "Resume quick match";
}

std::string GetTeamName(const GameManager& game, int team)
{
    const TeamInfo* info = game.GetTeamInfo(team);
    // A team without info gets an empty name, so the popup still appears, with a gap beside "v/s".
    return info ? Language::Get().TranslateWords(info->m_DisplayName) : "";
}
}

void ShowREsumePopup(PopupBuilder::Answer onResume, PopupBuilder::Answer onNew, PopupBuilder::Answer onCancel,
                     const std::string& score)
{
    const GameManager* game = GameManager::Instance();
    if (!game)
        return;
    const std::string teams = WithNames("{}  v/s  {}", { GetTeamName(*game, game->GetMatchEntry().userTeam),
                                                         GetTeamName(*game, game->GetMatchEntry().opponentTeam) });
    // `onCancel` isn't moved as the other two are, because the call after it still tests it.
    PopupBuilder::Reset()
        .SetTitle(GetResumeTitle(*game))
        .SetDescription(
            fmt::format("Do you want to resume the game?\n{}\n{}\nIt is lost when a new match begins.", teams, score), true)
        .SetButton("Resume", std::move(onResume))
        .SetButton("New", std::move(onNew))
        .SetButton("Cancel", onCancel)
        .SubscribeToHardwareBackBtn(!onCancel)  // the back key would close it without an answer
        .Show();
}
