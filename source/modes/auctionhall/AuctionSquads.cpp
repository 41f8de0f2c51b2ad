/*
 * Shows the squad of one team at a time, split into a list for each category, with tabs to change
 * the team. OnShow sets up the tabs, draws the user's squad and chooses the buttons for the stage
 * of the auction. ShowButtons and showTeamSquad remember the stage, team and count that they have
 * shown; OnUpdate compares these with the floor and redraws only the part that differs.
 */
#include "modes/auctionhall/AuctionSquads.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "modes/auctionhall/AuctionController.h"
#include "modes/auctionhall/AuctionHUD.h"
#include "modes/auctionhall/AuctionRow.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

using namespace AuctionManager;

REFLECT(AuctionSquads)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_TeamTabs);
    FIELD(m_Samples);
    FIELD(m_SkipToTourButton);
    FIELD(m_AutoBuy);
    FIELD(m_Next);
    METHOD(OnSkipToTournament);
    METHOD(OnAutoBuy);
    METHOD(OnNext);
}

void AuctionSquads::OnShow()
{
    ShowTabs(AuctionController::Instance()->GetBook());
    ShowButtons();
}

// The auction may be finished while the player looks at the squads.
void AuctionSquads::OnUpdate()
{
    const AuctionFloor& floor = AuctionController::Instance()->GetFloor();
    if (floor.GetStage() != m_ShownStage)
        ShowButtons();
    if (floor.GetBook().getPlayerBaughtCount(m_ShownTeam) != m_ShownCount)
        showTeamSquad(m_ShownTeam);
}

void AuctionSquads::ShowButtons()
{
    const AuctionFloor& floor = AuctionController::Instance()->GetFloor();
    const AuctionBook&  book  = floor.GetBook();
    m_ShownStage              = floor.GetStage();
    const bool isFinished     = m_ShownStage == AuctionFloor::Stage::Finished;
    // While the auction is finishing, none of the three buttons below is shown, but the way back
    // stays open.
    const bool isOpen         = !isFinished && m_ShownStage != AuctionFloor::Stage::Finishing;
    const bool canPlay        = book.hasTeamMetMinimumRequirements(book.GetUserTeam());
    // This button and the next exclude each other through canPlay: a squad that meets the minimum
    // can skip ahead, and one that doesn't can be filled automatically, from currentPool 2 on.
    SetShown(m_SkipToTourButton, isOpen && canPlay);
    SetShown(m_AutoBuy, isOpen && !canPlay && book.GetPrefs().currentPool >= 2);
    SetShown(m_Next, isFinished);
    backBtn.Get()->GetGameObject().SetActive(!isFinished);
}

void AuctionSquads::ShowTabs(const AuctionBook& book)
{
    // A sorted copy, so the order in the book stays as it is.
    std::vector<int> teams = book.GetTeams();
    std::ranges::sort(teams);
    for (std::size_t i = 0; i < m_TeamTabs.size() && i < teams.size(); ++i)
    {
        m_TeamTabs[i].Get()->Get<TeamSign>()->Show(teams[i]);
        Toggle& tab = *m_TeamTabs[i].Get()->Get<Toggle>();
        // The old callback goes first, and the new one is added only after SetIsOn. Otherwise each
        // visit would add another one, and setting up the tabs could already draw squads; the call
        // after the loop draws the right one.
        tab.onChanged.Clear();
        tab.SetIsOn(teams[i] == book.GetUserTeam());
        // The team is captured by value, because the callback runs long after the loop. The tab
        // that goes off is ignored.
        tab.onChanged.Add(*this, [this, team = teams[i]](bool isOn) {
            if (isOn)
                showTeamSquad(team);
        });
    }
    showTeamSquad(book.GetUserTeam());
}

void AuctionSquads::showTeamSquad(int team)
{
    const AuctionBook& book = AuctionController::Instance()->GetBook();
    m_ShownTeam             = team;
    m_ShownCount            = book.getPlayerBaughtCount(team);
    // The index of a sample is the value of its category, so the samples must be in the order of
    // the enum. A category without players is passed on as well, which hides the rows of the team
    // shown before.
    for (std::size_t category = 0; category < m_Samples.size(); ++category)
    {
        std::vector<int> players;
        for (const PlayerSoldData& sale : book.getTeamData(team)->playersBaught)
            if (book.GetPlayer(sale.playerID)->category == static_cast<Player_Category>(category))
                players.push_back(sale.playerID);
        ShowAuctionRows(*m_Samples[category].Get(), book, players);
    }
}

void AuctionSquads::OnClickBack()
{
    // ShowButtons hides the back button at this stage, but OnClickBack can be called without it,
    // so the stage is checked here again.
    if (AuctionController::Instance()->GetFloor().GetStage() == AuctionFloor::Stage::Finished)
        return GameManager::Instance()->showToastOnUiThread("GOING TO PREVIOUS SCREEN NOT ALLOWED", false);
    AnimatableState::OnClickBack();
}

void AuctionSquads::OnSkipToTournament()
{
    // The change to the HUD is requested before the floor begins to skip.
    GetStateMachine()->SwitchState<AuctionHUD>();
    AuctionController::Instance()->GetFloor().skipToTournament();
}

void AuctionSquads::OnAutoBuy()
{
    AuctionController::Instance()->AskForAutoBuy();
}

void AuctionSquads::OnNext()
{
    AuctionController::Instance()->switchToTournament();
}
