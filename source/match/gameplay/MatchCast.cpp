#include "match/gameplay/MatchCast.h"

#include "engine/scenes/GameObject.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/fielding/FielderController.h"
#include "match/fielding/FieldingBowler.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/KeeperController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/manager/GameManager.h"
#include "match/umpiring/UmpireController.h"
#include "presentation/cast/PlayerLook.h"

namespace
{
std::string GetKit(int team, bool isTest)
{
    const GameManager* game = GameManager::Instance();
    const TeamInfo*    info = game ? game->GetTeamInfo(team) : nullptr;
    return (info ? info->m_JerseyFileName : "Comets") + (isTest ? "_T" : "");
}

const PlayerDetails* FindPlayer(const std::vector<PlayerDetails>& eleven, int id)
{
    const auto found = std::ranges::find(eleven, id, &PlayerDetails::ID);
    return found == eleven.end() ? nullptr : &*found;
}

void StepInto(GameObject* model, const PlayerDetails* player, const std::string& kit)
{
    if (model && player)
        Dress(*model, *player, kit);
}
}

void MatchCast::Update(const GamePlayController& play)
{
    const MatchInfo* match = play.GetMatchInfo();
    if (!match)
        return;
    if (m_Innings != match->currentInningsIndex)
    {
        *this = {};
        if (UmpireController* umpires = play.GetUmpireController())
            ChangeKit(umpires->GetGameObject(), match->laws.isTest ? "Umpires_T" : "Umpires");
    }
    m_Innings = match->currentInningsIndex;
    UpdateBatsmen(play);
    UpdateFielders(play);
}

void MatchCast::UpdateBatsmen(const GamePlayController& play)
{
    const MatchInfo&   match   = *play.GetMatchInfo();
    BatsmanController* batsmen = play.GetBatsmanController();
    for (int slot = 0; batsmen && slot < 2; ++slot)
    {
        const BatsmanStats* batsman = match.GetCurrentBatsman(slot);
        if (!batsman || std::exchange(m_Batsmen[static_cast<std::size_t>(slot)], batsman->ID) == batsman->ID)
            continue;
        batsmen->InitializeBatsmanObjects(slot);
        StepInto(batsmen->GetBatsmanObjectForID(batsman->ID),
                 FindPlayer(match.GetBattingEleven(match.currentInningsIndex), batsman->ID),
                 GetKit(match.GetInnings().teamId_Batting, match.laws.isTest));
    }
}

void MatchCast::UpdateFielders(const GamePlayController& play)
{
    const MatchInfo&                  match  = *play.GetMatchInfo();
    const std::vector<PlayerDetails>& eleven = match.GetFieldingEleven(match.currentInningsIndex);
    const int  team   = match.GetInnings().teamId_Batting == match.userTeam ? match.opponentTeam : match.userTeam;
    const auto kit    = GetKit(team, match.laws.isTest);
    const int  bowler = match.GetCurrentBowler() ? match.GetCurrentBowler()->ID : 0;
    const int  keeper = match.GetKeeper() ? match.GetKeeper()->ID : 0;

    const auto change = [&](int& now, int id, FielderControllerBase* actor, GameObject* model) {
        const PlayerDetails* player = FindPlayer(eleven, id);
        if (!actor || !player || std::exchange(now, id) == id)
            return;
        actor->SetFielderAttributes(*player);
        StepInto(model, player, kit);
    };
    if (const BowlerController* actor = play.GetBowlerController())
        change(m_Bowler, bowler, actor->GetComponent<FieldingBowler>(), &actor->GetGameObject());
    if (KeeperController* actor = play.GetKeeperController())
        change(m_Keeper, keeper, actor, &actor->GetGameObject());

    // Whoever has bowled goes to the place of the one who bowls now; the others stay.
    const auto isFree = [&](const PlayerDetails& player) {
        return player.ID != bowler && player.ID != keeper && std::ranges::count(m_Fielders, player.ID) == 0;
    };
    const FieldingManager*                manager = play.GetFieldingManager();
    const std::vector<FielderController*> actors  = manager ? manager->GetFielders() : std::vector<FielderController*>();
    for (std::size_t i = 0; i < std::min(actors.size(), m_Fielders.size()); ++i)
    {
        int& now = m_Fielders[i];
        if (now != 0 && now != bowler && now != keeper)
            continue;
        const auto next = std::ranges::find_if(eleven, isFree);
        if (next != eleven.end())
            change(now, next->ID, actors[i], &actors[i]->GetGameObject());
    }
}
