/*
 * Offers the teams of the league as tiles and has the choice confirmed. OnShow gives each tile a
 * sign and a callback for its team, a click leads to the question in AskForTeam, and only YES
 * passes the team to AuctionController.
 */
#include "modes/auctionhall/AuctionTeamView.h"

#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "modes/auction/AuctionLeague.h"
#include "modes/auctionhall/AuctionController.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"

REFLECT(AuctionTeamView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Tiles);
}

void AuctionTeamView::OnShow()
{
    const std::vector<int> teams = AuctionLeague::Instance().GetTeams();
    for (std::size_t i = 0; i < m_Tiles.size() && i < teams.size(); ++i)
    {
        m_Tiles[i].Get()->Get<TeamSign>()->Show(teams[i]);
        Button& button = *m_Tiles[i].Get()->Get<Button>();
        // OnShow can run again for the same tiles, and a callback left from before would ask a
        // second time.
        button.onClick.Clear();
        button.onClick.Add(*this, [this, team = teams[i]] { AskForTeam(team); });
    }
}

// No screen after this one leads back, and a restart of the auction keeps the team.
void AuctionTeamView::AskForTeam(int team)
{
    // The team is captured by value, since the answer comes after this method has returned. NO has
    // no callback, so nothing is chosen.
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle(GetTeamTitle(team))
        .SetDescription("THIS IS YOUR TEAM UNTIL THE LEAGUE ENDS.")
        .SetButton("YES", WhileAlive(*this, [team] { AuctionController::Instance()->ChooseTeam(team); }))
        .SetButton("NO")
        .Show();
}

void AuctionTeamView::OnClickBack()
{
    // Leaves for the main menu instead of taking the usual step back.
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU);
}
