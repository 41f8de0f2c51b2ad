#include "baker/tables/SourceTable.h"
#include "data/tables/PlayerDetails.h"
#include "data/tables/TeamInfo.h"

#include <fmt/format.h>
#include <numeric>
#include <set>

// What the match relies on in teams and squads, and what makes a squad believable.
namespace
{
using Defines::BowlerType, Defines::BowlingAnimType, Defines::TeamType;
using Squad = SourceTable<std::vector<PlayerDetails>>;

constexpr int PlayersInATeam = 11;
constexpr int FewestPlayers = 15, MostPlayers = 20;
constexpr int FewestBowlers = 5;
constexpr int MostGuests    = 4;  // from other countries, in a club's eleven
constexpr int MostRating    = 95;
constexpr int MostOff       = 3;  // that a team's shown rating may differ from its eleven's

constexpr std::array OffSpinActions{ BowlingAnimType::OffSpin_Lisken,  BowlingAnimType::OffSpin_Mardell,
                                     BowlingAnimType::OffSpin_Penrow,  BowlingAnimType::OffSpin_Kasdel,
                                     BowlingAnimType::OffSpin_Tilvane, BowlingAnimType::OffSpin_Fennick };
constexpr std::array LegSpinActions{ BowlingAnimType::LegSpin_Oskarel, BowlingAnimType::LegSpin_Velmont,
                                     BowlingAnimType::LegSpin_Torvin, BowlingAnimType::LegSpin_Yarrick,
                                     BowlingAnimType::LegSpin_Olbright };

struct Order
{
    const char* name;
    int PlayerDetails::*position;
};
constexpr Order OneDayOrder{ "ODI", &PlayerDetails::ODIBattingPosition };
constexpr Order Twenty20Order{ "T20", &PlayerDetails::T20BattingPosition };
constexpr Order TestOrder{ "Test", &PlayerDetails::TestBattingPosition };

struct Range
{
    const char* name;
    int PlayerDetails::*value;
    int                 least, most;
};
constexpr Range Ranges[]{
    { "BattingTechnique", &PlayerDetails::BattingTechnique, 1, MostRating },
    { "BattingTiming", &PlayerDetails::BattingTiming, 1, MostRating },
    { "BattingAggression", &PlayerDetails::BattingAggression, 1, MostRating },
    { "BowlingSkill", &PlayerDetails::BowlingSkill, 0, MostRating },
    { "BowlingMovement", &PlayerDetails::BowlingMovement, 0, MostRating },
    { "FieldingRating", &PlayerDetails::FieldingRating, 1, MostRating },
    { "KeepingSkill", &PlayerDetails::KeepingSkill, 0, MostRating },
    { "JerseyNo", &PlayerDetails::JerseyNo, 1, 100 },
    { "Captain", &PlayerDetails::CaptainPriority, 1, 99 },
    { "FaceTexture", &PlayerDetails::FaceMap, 1, 23 },
    { "FaceBlendIndex", &PlayerDetails::FaceBlendIndex, 1, 11 },
    { "HairType", &PlayerDetails::HairType, 0, 22 },
    { "BeardType", &PlayerDetails::BeardType, 0, 23 },
    { "Sleeves", &PlayerDetails::ArmSleeveID, 0, 2 },
};

std::string Quote(const std::string& name)
{
    return '"' + name + '"';
}

bool GetSuits(BowlingAnimType action, BowlerType type)
{
    const bool isOff = std::ranges::find(OffSpinActions, action) != OffSpinActions.end();
    const bool isLeg = std::ranges::find(LegSpinActions, action) != LegSpinActions.end();
    if (type == BowlerType::kOffSpin || type == BowlerType::kLegSpin)
        return type == BowlerType::kOffSpin ? isOff : isLeg;
    return !isOff && !isLeg && action > BowlingAnimType::None && action <= BowlingAnimType::Fast_Wexley;
}

void CheckPlayer(Baking& baking, const Squad& squad, const PlayerDetails& player)
{
    const auto fail = [&](std::string_view problem) {
        squad.Fail(baking, Quote(player.Name), fmt::format("{}: {}", player.Name, problem));
    };
    for (const Range& range : Ranges)
        if (player.*range.value < range.least || player.*range.value > range.most)
            fail(fmt::format("{} is {}. Choose from {} to {}.", range.name, player.*range.value, range.least, range.most));

    if (player.BattingHand == Defines::BatsmanHand::kNone)
        fail("everybody bats. Give him a BattingHand.");

    const bool isBowler = player.BowlingType != BowlerType::kNone;
    const int  has      = isBowler + (player.BowlingHand != Defines::BowlerArm::kNone) + (player.BowlingSkill > 0) +
                    (player.BowlingAIType != Defines::BowlingAIType::kNone) + (player.BowlingActions != BowlingAnimType::None);
    if (has != 0 && has != 5)
        fail("BowlingHand, BowlingType, BowlingAI, BowlingActions and BowlingSkill belong together: give him all or none.");
    else if (isBowler && !GetSuits(player.BowlingActions, player.BowlingType))
        fail(fmt::format("nobody bowls {} with the action {}. Choose another.", ToText(player.BowlingType),
                         ToText(player.BowlingActions)));

    if ((player.KeepingSkill > 0) != (player.WicketkeeperPriority > 0))
        fail("KeepingSkill and Wicketkeeper belong together: give him both or none.");
    if (player.KeepingSkill > 0 && isBowler)
        fail("he can't bowl to himself. Let him keep or bowl.");
}

std::vector<PlayerDetails> GetEleven(std::vector<PlayerDetails> players, const Order& order)
{
    std::ranges::stable_sort(players, {}, order.position);
    players.resize(std::min<std::size_t>(players.size(), PlayersInATeam));
    return players;
}

void CheckEleven(Baking& baking, const Squad& squad, const Order& order, bool isClub)
{
    const auto fail = [&](std::string_view problem) {
        squad.Fail(baking, "[", fmt::format("the first eleven by {}_BattingPosition {}", order.name, problem));
    };
    const std::vector<PlayerDetails> eleven = GetEleven(squad.content, order);

    std::set<int> positions;
    for (const PlayerDetails& player : squad.content)
        positions.insert(player.*order.position);
    if (positions.size() != squad.content.size() || *positions.begin() != 1)
        fail("isn't clear. Number the whole squad from 1, nobody twice.");

    if (std::ranges::count_if(eleven, [](const auto& player) { return player.BowlingType != BowlerType::kNone; }) <
        FewestBowlers)
        fail(fmt::format("needs {} bowlers. Move one up.", FewestBowlers));
    if (std::ranges::none_of(eleven, [](const auto& player) { return player.WicketkeeperPriority > 0; }))
        fail("has no wicket-keeper. Move one up.");
    const int first = std::ranges::min(eleven, {}, &PlayerDetails::CaptainPriority).CaptainPriority;
    if (std::ranges::count(eleven, first, &PlayerDetails::CaptainPriority) != 1)
        fail("doesn't know its captain. Give one of them the lowest Captain.");
    const auto isGuest = [](const auto& player) { return player.Nationality != Defines::Nationality::India; };
    if (isClub && std::ranges::count_if(eleven, isGuest) > MostGuests)
        fail(fmt::format("has more than {} guests from other countries. Clubs may not.", MostGuests));
}

// The mean of the best of a team, or of all when it has fewer.
int GetStrength(std::vector<int> ratings, std::size_t count)
{
    std::ranges::sort(ratings, std::greater());
    ratings.resize(std::min(ratings.size(), count));
    return ratings.empty() ? 0 : std::accumulate(ratings.begin(), ratings.end(), 0) / static_cast<int>(ratings.size());
}

class SquadChecks
{
public:
    explicit SquadChecks(Baking& baking)
        : m_Baking(baking)
        , m_Teams(baking, "Data/TeamsInfo.json")
    {}

    void Run()
    {
        for (std::size_t row = 0; row < m_Teams.content.size(); ++row)
            CheckTeam(m_Teams.content[row], static_cast<int>(row));
        CheckCounts();
        for (const std::string& file : m_Baking.Find("Data/Squad_new/*.json"))
            if (!m_Used.contains(file))
                m_Baking.Fail(file, 1, "no team has this squad. Name it as FileName in TeamsInfo.json, or delete it.");
    }

private:
    void CheckTeam(const TeamInfo& team, int row)
    {
        if (team.m_TeamID != row)
            Fail(team, fmt::format("Index is {}, but it is the number of the row: {}.", team.m_TeamID, row));
        const bool  isClub = team.m_TeamType == TeamType::PremierLeague;
        const Squad squad  = ReadSquad(team.m_SquadFileName);
        CheckSquad(squad, { OneDayOrder, Twenty20Order }, isClub);
        CheckRatings(team, GetEleven(squad.content, OneDayOrder));
        if (team.isTestEligible())
            CheckSquad(ReadSquad(team.m_SquadFileName + "_Test"), { TestOrder }, isClub);
    }

    Squad ReadSquad(const std::string& name)
    {
        std::string file = "Data/Squad_new/" + name + ".json";
        m_Used.insert(file);
        return { m_Baking, std::move(file) };
    }

    void CheckSquad(const Squad& squad, std::initializer_list<Order> orders, bool isClub)
    {
        const auto count = std::ssize(squad.content);
        if (count < FewestPlayers || count > MostPlayers)
            return squad.Fail(m_Baking, "[",
                              fmt::format("{} players. A squad has {} to {}.", count, FewestPlayers, MostPlayers));

        std::set<int>         ids, numbers;
        std::set<std::string> names;
        for (const PlayerDetails& player : squad.content)
        {
            CheckPlayer(m_Baking, squad, player);
            if (!ids.insert(player.ID).second || !numbers.insert(player.JerseyNo).second || !names.insert(player.Name).second)
                squad.Fail(m_Baking, Quote(player.Name), player.Name + ": somebody else here has his UID, JerseyNo or Name.");
            CheckIdentity(squad, player);
        }
        for (const Order& order : orders)
            CheckEleven(m_Baking, squad, order, isClub);
    }

    // A player may be in the squads of his country and of clubs. He stays himself.
    void CheckIdentity(const Squad& squad, const PlayerDetails& player)
    {
        const auto [known, isNew] = m_Players.try_emplace(player.ID, squad.file, player);
        const auto& [file, other] = known->second;
        const auto getIdentity    = [](const PlayerDetails& somebody) {
            return std::tie(somebody.Name, somebody.Nationality, somebody.BattingHand, somebody.BowlingHand,
                               somebody.BowlingType, somebody.FaceMap, somebody.HairType, somebody.BeardType);
        };
        if (!isNew && getIdentity(player) != getIdentity(other))
            squad.Fail(
                m_Baking, Quote(player.Name),
                fmt::format("{} has the UID {} of {} in {}, but another name, country, hand or face. Make them the same, or "
                            "give him a UID of his own.",
                            player.Name, player.ID, other.Name, file));
    }

    void CheckRatings(const TeamInfo& team, const std::vector<PlayerDetails>& eleven)
    {
        std::vector<int> batting, bowling, fielding;
        for (const PlayerDetails& player : eleven)
        {
            batting.push_back((player.BattingTechnique + player.BattingTiming) / 2);
            fielding.push_back(player.FieldingRating);
            if (player.BowlingType != BowlerType::kNone)
                bowling.push_back((player.BowlingSkill + player.BowlingMovement) / 2);
        }
        const std::tuple<const char*, int, int> ratings[]{
            { "Rating_Bat", team.m_RatingBat, GetStrength(batting, 7) },
            { "Rating_Bowl", team.m_RatingBowl, GetStrength(bowling, FewestBowlers) },
            { "Rating_Field", team.m_RatingField, GetStrength(fielding, PlayersInATeam) },
        };
        for (const auto& [name, shown, real] : ratings)
            if (std::abs(shown - real) > MostOff)
                Fail(team, fmt::format("{} says {}, but its eleven is worth {}. Write that, or change the players.", name,
                                       shown, real));
    }

    void CheckCounts()
    {
        struct Wanted
        {
            const char* what;
            TeamType    type;
            bool        playsTests;
            int         least;
        };
        constexpr Wanted All[]{ { "countries that also play Tests", TeamType::International, true, 9 },
                                { "clubs, for two leagues of eight", TeamType::PremierLeague, false, 16 },
                                { "legendary teams", TeamType::Legendary, false, 8 } };
        for (const Wanted& wanted : All)
        {
            const auto count = std::ranges::count_if(m_Teams.content, [&](const TeamInfo& team) {
                return team.m_TeamType == wanted.type && (team.isTestEligible() || !wanted.playsTests);
            });
            if (count < wanted.least)
                m_Teams.Fail(m_Baking, "[", fmt::format("{} {}. The menus need {}.", count, wanted.what, wanted.least));
        }
    }

    void Fail(const TeamInfo& team, std::string_view problem)
    {
        m_Teams.Fail(m_Baking, Quote(team.m_DisplayName), fmt::format("{}: {}", team.m_DisplayName, problem));
    }

    Baking&                                              m_Baking;
    SourceTable<std::vector<TeamInfo>>                   m_Teams;
    std::set<std::string>                                m_Used;     // files of squads
    std::map<int, std::pair<std::string, PlayerDetails>> m_Players;  // by id, where they were met first
};

const Recipe s_Squads({ .names = { "squad checks" }, .bake = [](Baking& baking) { SquadChecks(baking).Run(); } });
}
