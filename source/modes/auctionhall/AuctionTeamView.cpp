#include "modes/auctionhall/AuctionTeamView.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "modes/auction/AuctionLeague.h"
#include "modes/auctionhall/AuctionController.h"
#include "presentation/scoreboard/TeamSign.h"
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
        button.onClick.Clear();
        button.onClick.Add(*this, [team = teams[i]] { AuctionController::Instance()->ChooseTeam(team); });
    }
}

void AuctionTeamView::OnClickBack()
{
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU);
}
