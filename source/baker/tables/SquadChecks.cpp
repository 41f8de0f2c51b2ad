#include "baker/tables/SourceTable.h"
#include "data/tables/Countries.h"
#include "data/tables/PlayerDetails.h"
#include "data/tables/SquadRules.h"
#include "data/tables/TeamInfo.h"

#include <fmt/format.h>
#include <numeric>
#include <set>

// Checks the rules for teams and squads: some are necessary for a match, others make a squad believable.
namespace
{
using Defines::BowlerType, Defines::TeamType;
using Squad = SourceTable<std::vector<PlayerDetails>>;

constexpr int PlayersInATeam = 11;
constexpr int BowlersInATeam = 5;
constexpr int MostOff        = 3;  // the largest difference between a team's shown rating and that of its eleven

std::string Quote(const std::string& name)
{
    return '"' + name + '"';
}

// The average of the best `count` ratings, or of all if there are fewer.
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
        , m_Countries(baking, "Data/Countries.json")
    {}

    void Run()
    {
        for (std::size_t row = 0; row < m_Teams.content.size(); ++row)
            CheckTeam(m_Teams.content[row], static_cast<int>(row));
        CheckCounts();
        if (m_HasAllSquads)
            CheckRest();
    }

private:
    void CheckRest()
    {
        CheckGuests();
        for (const std::string& file : m_Baking.Find("Data/Squad_new/*.json"))
            if (!m_Used.contains(file))
                m_Baking.Fail(file, 1, "no team has this squad. Name it as FileName in TeamsInfo.json, or delete it.");
    }

    void CheckTeam(const TeamInfo& team, int row)
    {
        if (team.m_TeamID != row)
            Fail(team, fmt::format("Index is {}, but it is the number of the row: {}.", team.m_TeamID, row));
        const bool isClub = team.m_TeamType == TeamType::PremierLeague;
        for (const std::string& name : GetSquadNames(team))
            if (const std::string file = GetSquadFile(name); m_Baking.Find(file).empty())
            {
                m_HasAllSquads = false;
                return Fail(team, fmt::format("there is no {}. Add it, or correct its FileName.", file));
            }
        if (m_Used.contains(GetSquadFile(team.m_SquadFileName)))
            return Fail(team,
                        fmt::format("an earlier team has the FileName {}. Give it a squad of its own.", team.m_SquadFileName));
        const Squad squad = ReadSquad(team.m_SquadFileName);
        const bool  isFit = CheckSquad(squad, SquadRules::Format::Limited, isClub);
        CheckLoyalty(squad, team);
        if (team.m_TeamType == TeamType::International && !squad.content.empty())
            CheckCountry(squad, team);
        if (isFit)
            CheckRatings(team, SquadRules::GetEleven(squad.content, &PlayerDetails::ODIBattingPosition));
        if (team.isTestEligible())
            CheckSquad(ReadSquad(team.m_SquadFileName + "_Test"), SquadRules::Format::Test, isClub);
    }

    // Test matches may have another one.
    static std::vector<std::string> GetSquadNames(const TeamInfo& team)
    {
        std::vector<std::string> names{ team.m_SquadFileName };
        if (team.isTestEligible())
            names.push_back(team.m_SquadFileName + "_Test");
        return names;
    }

    static std::string GetSquadFile(const std::string& name) { return "Data/Squad_new/" + name + ".json"; }

    Squad ReadSquad(const std::string& name)
    {
        std::string file = GetSquadFile(name);
        m_Used.insert(file);
        return { m_Baking, std::move(file) };
    }

    bool CheckSquad(const Squad& squad, SquadRules::Format format, bool isClub)
    {
        const std::vector<SquadRules::Fault> faults = SquadRules::FindFaults(squad.content, format, isClub);
        for (const SquadRules::Fault& fault : faults)
            squad.Fail(m_Baking, fault.player.empty() ? "[" : Quote(fault.player), fault.problem);
        for (const PlayerDetails& player : squad.content)
            CheckIdentity(squad, player);
        return faults.empty();
    }

    // A player can be in the squads of his country and of clubs. His data must then be the same.
    void CheckIdentity(const Squad& squad, const PlayerDetails& player)
    {
        const auto [known, isNew] = m_Players.try_emplace(player.ID, squad.file, player);
        const auto& [file, other] = known->second;
        const auto getIdentity    = [](const PlayerDetails& somebody) {
            return std::tie(somebody.Name, somebody.Nationality, somebody.BattingHand, somebody.BowlingHand,
                               somebody.BowlingType, somebody.FaceMap, somebody.HairType, somebody.BeardType);
        };
        // A letter that tables can't have is reported for the name itself.
        const bool isPlain =
            std::ranges::all_of(player.Name + other.Name, [](char letter) { return static_cast<unsigned char>(letter) < 128; });
        if (!isNew && isPlain && file != squad.file && getIdentity(player) != getIdentity(other))
            squad.Fail(
                m_Baking, Quote(player.Name),
                fmt::format("{} has the UID {} of {} in {}, but another name, country, hand or face. Make them the same, or "
                            "give him a UID of his own.",
                            player.Name, player.ID, other.Name, file));
    }

    // Nobody may play for both sides. GetSquad sees to it where a club meets a country.
    void CheckLoyalty(const Squad& squad, const TeamInfo& team)
    {
        for (const PlayerDetails& player : squad.content)
        {
            const auto [known, isNew] = m_TeamOf.try_emplace({ team.m_TeamType, player.ID }, team.m_DisplayName);
            if (!isNew && known->second != team.m_DisplayName)
                squad.Fail(m_Baking, Quote(player.Name),
                           fmt::format("{} also plays for {}, and could meet himself. Give {} a player of its own.",
                                       player.Name, known->second, team.m_DisplayName));
        }
    }

    // Wherever a player is shown without a club, he has his country's crest.
    void CheckCountry(const Squad& squad, const TeamInfo& team)
    {
        const Defines::Nationality home  = squad.content.front().Nationality;
        const std::string          named = fmt::format("\"{}\"", ToText(home));
        const auto                 found = std::ranges::find(m_Countries.content, home, &Country::nationality);
        if (found == m_Countries.content.end())
            m_Countries.Fail(
                m_Baking, "[",
                fmt::format("{} has no row, and its players no crest. Add one for team {}.", ToText(home), team.m_TeamID));
        else if (found->team != team.m_TeamID)
            m_Countries.Fail(m_Baking, named, fmt::format("the team of {} is {}. Correct it.", ToText(home), team.m_TeamID));
        for (const PlayerDetails& player : squad.content)
            if (player.Nationality != home)
                squad.Fail(m_Baking, Quote(player.Name),
                           fmt::format("{} can't play for {} with the Nationality {}. Correct it.", player.Name,
                                       team.m_DisplayName, ToText(player.Nationality)));
        m_Homes.insert(home);
    }

    // Players of clubs can come from a country that has no team yet.
    void CheckGuests()
    {
        for (const auto& [id, found] : m_Players)
            if (const auto& [file, player] = found; m_Homes.insert(player.Nationality).second)
                m_Countries.Fail(
                    m_Baking, "[",
                    fmt::format("{} of {} has no crest, as {} has no national team. Add one, or correct his Nationality.",
                                player.Name, file, ToText(player.Nationality)));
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
            { "Rating_Bowl", team.m_RatingBowl, GetStrength(bowling, BowlersInATeam) },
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
        m_Teams.FailLast(m_Baking, "\"TeamName\": " + Quote(team.m_DisplayName),
                         fmt::format("{}: {}", team.m_DisplayName, problem));
    }

    Baking&                                              m_Baking;
    SourceTable<std::vector<TeamInfo>>                   m_Teams;
    SourceTable<std::vector<Country>>                    m_Countries;
    std::set<std::string>                                m_Used;     // the files of squads that teams use
    std::map<int, std::pair<std::string, PlayerDetails>> m_Players;  // by id, with the squad in which they were found first
    std::set<Defines::Nationality>                       m_Homes;    // countries with a national team
    bool                                                 m_HasAllSquads = true;
    std::map<std::pair<TeamType, int>, std::string>      m_TeamOf;  // by kind of team and player's id
};

const Recipe s_Squads({ .names = { "squad checks" }, .bake = [](Baking& baking) { SquadChecks(baking).Run(); } });
}
