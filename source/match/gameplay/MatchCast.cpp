#include "match/gameplay/MatchCast.h"

#include "core/defines/Constants.h"
#include "core/defines/MatchTerms.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "engine/drawing/Material.h"
#include "engine/scenes/GameObject.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/cast/MatchTeams.h"
#include "match/fielding/FielderController.h"
#include "match/fielding/FieldingBowler.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/KeeperController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"

#include <fmt/format.h>

namespace
{
// A team that isn't in the tables gets the fallback jersey.
TeamInfo GetTeam(int team)
{
    return FindTeam(team).value_or(TeamInfo{ .m_JerseyTextRGB = Vector3(255) });
}

// The user's gear, which is used in quick matches and super overs.
MatchSettings GetKitBag(const MatchTerms& terms)
{
    const bool hasKitBag =
        terms.GetSettings() && terms.kind.matchType == Defines::MatchType::NORMAL && terms.GetIsSingleMatch();
    return hasKitBag ? *terms.GetSettings() : MatchSettings();
}

std::optional<Color> GetGloveColor(const MatchTerms& terms)
{
    constexpr std::pair<KitBagItems, Color> Gloves[]{ { KitBagItems::Gloves_1, { 0.55f, 0.80f, 1, 1 } },
                                                      { KitBagItems::Gloves_2, { 1, 0.45f, 0.38f, 1 } },
                                                      { KitBagItems::Gloves_3, { 1, 0.82f, 0.30f, 1 } } };
    for (const auto& [item, color] : Gloves)
        if (item == GetKitBag(terms).SelectedGlove)
            return color;
    return {};
}

std::string GetBat(const MatchTerms& terms, bool isUsersSide)
{
    const KitBagItems     chosen = isUsersSide ? GetKitBag(terms).SelectedBat : GetKitBag(terms).AISelectedBat;
    const KitBagItemData* bat    = chosen == KitBagItems::None ? nullptr : GameDataReader::Instance().GetKitBagItem(chosen);
    return bat && !bat->materialName.empty() ? bat->materialName : "BatA";
}

std::shared_ptr<Texture> GetPicture(const std::shared_ptr<Material>& jersey)
{
    return jersey ? jersey->GetTexture("_BaseMap") : nullptr;
}

// Kits take time to load, so a scene without actors, only with screens, does without.
bool GetHasActors(const GamePlayController& play)
{
    return play.GetBatsmanController() || play.GetBowlerController() || play.GetKeeperController() ||
           play.GetFieldingManager() || play.GetUmpireController();
}

const PlayerDetails* FindPlayer(const std::vector<PlayerDetails>& eleven, int id)
{
    const auto found = std::ranges::find(eleven, id, &PlayerDetails::ID);
    return found == eleven.end() ? nullptr : &*found;
}
}

void MatchCast::Prepare(const GamePlayController& play)
{
    if (GetHasActors(play) && play.GetMatchInfo())
        ChangeKits(play);
}

void MatchCast::Update(const GamePlayController& play)
{
    const MatchInfo* match = play.GetMatchInfo();
    if (!match || !GetHasActors(play))
        return;
    if (m_Innings != match->currentInningsIndex)
    {
        m_Batsmen  = {};
        m_Fielders = {};
        m_Bowler   = 0;
        m_Keeper   = 0;
        ChangeKits(play);
    }
    m_Innings = match->currentInningsIndex;
    UpdateBatsmen(play);
    UpdateFielders(play);
}

void MatchCast::ChangeKits(const GamePlayController& play)
{
    const MatchInfo& match       = *play.GetMatchInfo();
    const int        batting     = match.GetInnings().teamId_Batting;
    const bool       isUsersSide = batting == match.userTeam;
    m_Batting                    = TeamLook::Make(GetTeam(batting), TeamLook::Role::Batting, match.laws.GetIsInWhites());
    m_Bowling = TeamLook::Make(GetTeam(isUsersSide ? match.opponentTeam : match.userTeam), TeamLook::Role::Bowling,
                               match.laws.GetIsInWhites());
    m_Jerseys = { GetPicture(m_Batting.jersey), GetPicture(m_Bowling.jersey) };
    DressUmpires(match.laws.GetIsInWhites());

    // Spare models change too, or the old kit would stay in memory.
    if (const BatsmanController* batsmen = play.GetBatsmanController())
    {
        ChangeKit(batsmen->GetGameObject(), m_Batting);
        const std::string own = GetTeam(batting).batMaterial;
        ChangeBats(batsmen->GetGameObject(), own.empty() ? GetBat(play.GetTerms(), isUsersSide) : own);
    }
    if (const FieldingManager* fielders = play.GetFieldingManager())
        ChangeKit(fielders->GetGameObject(), m_Bowling);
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
        GameObject*          model  = batsmen->GetBatsmanObjectForID(batsman->ID);
        const PlayerDetails* player = FindPlayer(match.GetBattingEleven(match.currentInningsIndex), batsman->ID);
        // The number of each model's face material comes from its name: kv_Batsman_T0 has FacemapBatsman0.
        if (model && player)
            Dress(*model, *player, m_Batting, fmt::format("FacemapBatsman{}", model->GetName().back()));
        if (const std::optional<Color> color = GetGloveColor(play.GetTerms()); color && model && match.GetIsUserBatting())
            DyeGloves(*model, *color);
    }
}

void MatchCast::UpdateFielders(const GamePlayController& play)
{
    const MatchInfo&                  match  = *play.GetMatchInfo();
    const std::vector<PlayerDetails>& eleven = match.GetFieldingEleven(match.currentInningsIndex);
    const int                         bowler = match.GetCurrentBowler() ? match.GetCurrentBowler()->ID : 0;
    const int                         keeper = match.GetKeeper() ? match.GetKeeper()->ID : 0;

    const auto change = [&](int& now, int id, FielderControllerBase* actor, GameObject* model, std::string_view face = {}) {
        const PlayerDetails* player = FindPlayer(eleven, id);
        if (!actor || !model || !player || std::exchange(now, id) == id)
            return;
        actor->SetFielderAttributes(*player);
        Dress(*model, *player, m_Bowling, face);
    };
    if (const BowlerController* actor = play.GetBowlerController())
    {
        change(m_Bowler, bowler, actor->GetComponent<FieldingBowler>(), &actor->GetGameObject(), "FacemapBowler");
        // The legend's model is already tall enough.
        actor->GetTransform().SetLocalScale(Vector3(bowler == Defines::elvaneeID ? 1 : Defines::playerScale));
    }
    if (KeeperController* actor = play.GetKeeperController())
        change(m_Keeper, keeper, actor, actor->GetGameObject().FindBelow("Keeper_T_Variant"), "FacemapKeeper");

    // A field's places begin at the boundary and end with the slips: bowlers go to the first ones, batsmen to the last. The first
    // batsman stands in for whoever bowls. Nothing else counts, so that all devices of an online match, also one that joins later,
    // show the same men.
    std::vector<int> field;
    for (const PlayerDetails& player : eleven | std::views::reverse)
        if (player.ID != keeper)
            field.push_back(player.ID);
    const FieldingManager*                manager = play.GetFieldingManager();
    const std::vector<FielderController*> actors  = manager ? manager->GetFielders() : std::vector<FielderController*>();
    for (std::size_t i = 0; i < std::min({ actors.size(), m_Fielders.size(), field.size() }); ++i)
        change(m_Fielders[i], field[i] == bowler ? field.back() : field[i], actors[i], &actors[i]->GetGameObject());
}

void MatchCast::HandOutHeadgear(const GamePlayController& play) const
{
    // In nets there is no book, so the actors say who plays.
    const BowlerController* bowler = play.GetBowlerController();
    if (bowler)
        PutOn(bowler->GetGameObject(), Headgear::None);

    const BowlerStats* const bowling = bowler ? bowler->GetCurrentBowlerStat() : nullptr;
    const auto               dress   = [bowling](GameObject* model, const BatsmanStats* batsman) {
        const bool isInCap = bowling && bowling->GetIsSpinner() && batsman && batsman->ID != Defines::elvaneeID;
        if (model)
            PutOn(*model, isInCap ? Headgear::Cap : Headgear::Helmet);
    };
    if (const BatsmanController* batsmen = play.GetBatsmanController())
    {
        dress(batsmen->GetOnStrikeBatsmanGameobject(), batsmen->GetOnStrikeBatsmanStats());
        dress(batsmen->GetOnNonStrikeBatsmanGameobject(), batsmen->GetNonStrikeBatsmanStats());
    }
}
