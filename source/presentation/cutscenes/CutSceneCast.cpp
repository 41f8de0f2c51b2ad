#include "presentation/cutscenes/CutSceneCast.h"

#include "core/defines/Constants.h"
#include "data/tables/TeamInfo.h"
#include "engine/Words.h"
#include "engine/animation/Director.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "match/ball/Ball.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/cast/MatchTeams.h"
#include "match/cast/PlayerLook.h"
#include "match/fielding/FielderController.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/KeeperController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/umpiring/UmpireController.h"
#include "presentation/cutscenes/ManOfTheMatch.h"
#include "presentation/cutscenes/Wardrobe.h"

#include <algorithm>

namespace
{
std::vector<const PlayerDetails*> OrderByCaptaincy(const std::vector<PlayerDetails>& eleven)
{
    std::vector<const PlayerDetails*> order;
    for (const PlayerDetails& player : eleven)
        order.push_back(&player);
    std::ranges::stable_sort(order, {}, &PlayerDetails::CaptainPriority);
    return order;
}

const PlayerDetails* FindByNumber(const std::vector<const PlayerDetails*>& order, int number)
{
    const auto index = static_cast<std::size_t>(number - 1);
    return index < order.size() ? order[index] : nullptr;
}

struct ExtraPlayer
{
    const PlayerDetails* player   = nullptr;  // null: the role isn't a player
    bool                 isUsers  = false;
    Headgear             headgear = Headgear::None;
};

// The batting side without the two in the middle.
std::vector<const PlayerDetails*> FindWaitingBatsmen(const MatchInfo& match)
{
    std::vector<const PlayerDetails*> waiting = OrderByCaptaincy(match.GetBattingEleven(match.currentInningsIndex));
    for (const int slot : { 0, 1 })
        if (const BatsmanStats* batsman = match.GetCurrentBatsman(slot))
            std::erase_if(waiting, [&](const PlayerDetails* player) { return player->ID == batsman->ID; });
    return waiting;
}

// "batting3" is the third of the batting side, counted from its captain.
ExtraPlayer FindExtraPlayer(const std::string& role, const MatchInfo& match, const CastCall& call)
{
    const auto take = [&](bool isUsers, int number, Headgear headgear) {
        const auto order = OrderByCaptaincy(isUsers ? match.userPlayerDetails : match.opponentPlayerDetails);
        return ExtraPlayer{ FindByNumber(order, number), isUsers, headgear };
    };
    if (role == "captainUser" || role == "captainOpponent")
        return take(role == "captainUser", 1, Headgear::Cap);
    if (role == "manOfTheMatch")
        if (const auto [player, isUsers] = getManOfTheMatch(match); player)
            return { player, isUsers };

    const std::size_t      digits = std::min(role.find_first_of("0123456789"), role.size());
    const std::string_view side   = std::string_view(role).substr(0, digits);
    const int              number = ReadNumber<int>(role.substr(digits)).value_or(1);
    if (side == "winner")
        return take(call.winnerTeam != match.opponentTeam, number, Headgear::None);
    if (side == "waiting")
        return { FindByNumber(FindWaitingBatsmen(match), number), match.GetIsUserBatting(), Headgear::Cap };
    if (side == "batting" || side == "bowling")
        return take((side == "batting") == match.GetIsUserBatting(), number, Headgear::Cap);
    return {};
}

// Removes ball and bats: a timeline has its own ball, and shows the bat of one hand only.
void EmptyHands(GameObject& model, bool isMirrored)
{
    for (MeshRenderer* ball : model.GetAllBelow<MeshRenderer>(true))
        ball->SetEnabled(false);
    for (const auto& [path, isShown] : { std::pair("Model/Bat_R", !isMirrored), std::pair("Model/Bat_L", isMirrored) })
        if (GameObject* bat = model.FindPath(path))
        {
            bat->SetActive(isShown);
            bat->Get<Drawable>()->SetEnabled(isShown);
        }
}
}

CutSceneCast::CutSceneCast(const GamePlayController& play, Director& director, const CastCall& call)
    : m_Director(director)
{
    std::vector<std::string> roles;
    for (const TimelineTrack& track : director.GetTimeline()->tracks)
        if (track.GetIsRole())
            roles.push_back(track.name);

    FindPeople(play, call);
    const MatchInfo* match = play.GetMatchInfo();
    if (match && std::ranges::count(roles, "captain") > 0)
        if (Person* captain = FindCaptain(*match, roles))
            captain->role = "captain";
    for (const std::string& role : roles)
        if (Person* person = FindFor(role))
            Lend(role, *person);
        else
            AddExtra(role, match, call);

    for (const Person& person : m_People)
    {
        const bool isUnwanted = (static_cast<unsigned>(person.sight) & static_cast<unsigned>(call.hidden)) != 0;
        if (!person.isCast && (isUnwanted || director.GetIsInTheWay(person.model->GetTransform().GetPosition())))
            Hide(*person.model);
    }
    if (const Ball* ball = play.GetBallController())
        Hide(ball->GetGameObject());
}

CutSceneCast::~CutSceneCast()
{
    for (const Handle<Component>& renderer : m_HiddenRenderers)
        if (renderer)
            renderer.Get()->SetEnabled(true);
    for (const Handle<GameObject>& extra : m_Extras)
        if (extra)
            extra.Get()->Destroy();
}

void CutSceneCast::FindPeople(const GamePlayController& play, const CastCall& call)
{
    if (const BatsmanController* batsmen = play.GetBatsmanController())
    {
        GameObject *striker = batsmen->GetOnStrikeBatsmanGameobject(), *other = batsmen->GetOnNonStrikeBatsmanGameobject();
        if (call.subjectId >= 0 && batsmen->GetBatsmanObjectForID(call.subjectId) == other)
            std::swap(striker, other);
        m_People.push_back({ "striker", striker, Sight::Striker });
        m_People.push_back({ "nonstriker", other, Sight::NonStriker });
    }
    if (const BowlerController* bowler = play.GetBowlerController())
        m_People.push_back({ "bowler", &bowler->GetGameObject(), Sight::Bowler });
    if (const KeeperController* keeper = play.GetKeeperController())
        m_People.push_back({ "wicketkeeper", &keeper->GetBody().GetOwner(), Sight::Keeper, keeper->GetFielderStats().ID });
    if (const UmpireController* umpires = play.GetUmpireController())
    {
        m_People.push_back({ "umpire", umpires->GetUmpireObject(UmpireType::kBowlingEnd), Sight::Umpires });
        m_People.push_back({ "legumpire", umpires->GetUmpireObject(UmpireType::kSquareLeg), Sight::Umpires });
    }
    if (const FieldingManager* side = play.GetFieldingManager())
        for (const FielderController* fielder : side->GetFielders())
        {
            const int id = fielder->GetFielderStats().ID;
            m_People.push_back(
                { id >= 0 && id == call.fielderId ? "fielder1" : "", &fielder->GetBody().GetOwner(), Sight::Fielders, id });
        }
    std::erase_if(m_People, [](const Person& person) { return !person.model; });
    // The legend only gets a small part if nobody else is left.
    std::ranges::stable_partition(m_People, [](const Person& person) { return person.playerId != Defines::elvaneeID; });
}

// If the captain is bowling or already has a part, the keeper or a fielder replaces him.
CutSceneCast::Person* CutSceneCast::FindCaptain(const MatchInfo& match, const std::vector<std::string>& roles)
{
    const auto isFree = [&](const Person& person) { return std::ranges::count(roles, person.role) == 0; };
    const auto order  = OrderByCaptaincy(match.GetFieldingEleven(match.currentInningsIndex));
    for (Person& person : m_People)
        if (!order.empty() && person.playerId == order.front()->ID && isFree(person))
            return &person;
    Person* keeper = FindFor("wicketkeeper");
    return keeper && isFree(*keeper) ? keeper : FindFor("fielder");
}

CutSceneCast::Person* CutSceneCast::FindFor(const std::string& role)
{
    for (Person& person : m_People)
        if (!person.isCast && person.role == role)
            return &person;
    for (Person& person : m_People)
        if (!person.isCast && person.role.empty() && role.starts_with("fielder"))
            return &person;
    return nullptr;
}

void CutSceneCast::Lend(const std::string& role, Person& person)
{
    person.isCast = true;
    m_Director.Lend(role, *person.model);
    EmptyHands(*person.model, m_Director.GetIsMirrored());
}

void CutSceneCast::AddExtra(const std::string& role, const MatchInfo* match, const CastCall& call)
{
    const ExtraPlayer extra = match ? FindExtraPlayer(role, *match, call) : ExtraPlayer{};
    const auto        model = Resources::Get().Load<Template>(Wardrobe::GetModelPath(role, extra.player != nullptr));
    if (!model)
        return;

    GameObject& object = model->Instantiate(&m_Director.GetGameObject());
    m_Extras.emplace_back(&object);
    m_Director.Bind(role, &object);
    if (!extra.player)
        return;

    const TeamInfo       team = FindTeam(extra.isUsers ? match->userTeam : match->opponentTeam).value_or(TeamInfo{});
    const TeamLook::Role kit  = extra.isUsers == match->GetIsUserBatting() ? TeamLook::Role::Batting : TeamLook::Role::Bowling;
    Dress(object, *extra.player, TeamLook::Make(team, kit, match->laws.GetIsInWhites()));
    PutOn(object, extra.headgear);
}

void CutSceneCast::Hide(const GameObject& model)
{
    for (Drawable* renderer : model.GetAllBelow<Drawable>(true))
        if (renderer->GetIsEnabled())
        {
            renderer->SetEnabled(false);
            m_HiddenRenderers.emplace_back(renderer);
        }
}
