#include "server/rooms/Room.h"

#include "server/accounts/Secrets.h"
#include "server/services/Call.h"

#include <algorithm>

using Protocol::Table;
namespace Property = Protocol::Property;

namespace
{
constexpr int MostPlayers = 4;
constexpr int UnderWay    = 9;  // the game's state from which leaving loses the match
}

bool GetIsRoomName(const std::string& name)
{
    constexpr std::size_t Longest = 64;
    return name.size() <= Longest && GetIsPlainWord(name);
}

bool GetIsListable(const RoomState& state)
{
    constexpr std::size_t LargestListing = 1024;
    return Protocol::Encode(state.GetListedProperties()).size() <= LargestListing;
}

std::optional<RoomState> RoomState::FromOptions(std::string name, const Table& options)
{
    RoomState  state{ .name       = std::move(name),
                      .lobby      = options.Get<std::string>("lobby"),
                      .maxPlayers = options.Get<std::int32_t>("maxPlayers"),
                      .isOpen     = options.Get("open", true),
                      .isVisible  = options.Get("visible", true),
                      .properties = options.Get<Table>("properties"),
                      .listed     = options.Get<Table>("listed"),
                      .expected   = options.Get<Table>("expected") };
    const bool isSound = GetIsRoomName(state.name) && GetIsRoomName(state.lobby) && state.maxPlayers >= 2 &&
                         state.maxPlayers <= MostPlayers && std::ssize(state.expected.GetEntries()) <= state.maxPlayers;
    return isSound ? std::optional(std::move(state)) : std::nullopt;
}

Table RoomState::GetOptions() const
{
    return { { "lobby", lobby },           { "maxPlayers", maxPlayers }, { "open", isOpen },      { "visible", isVisible },
             { "properties", properties }, { "listed", listed },         { "expected", expected } };
}

Table RoomState::GetListedProperties() const
{
    Table shown;
    for (const Protocol::Entry& entry : properties.GetEntries())
        if (listed.Find(entry.key))
            shown.Set(entry.key, entry.value);
    return shown;
}

int Room::CountSeated() const
{
    return static_cast<int>(std::distance(players.begin(), players.lower_bound(FirstSpectator)));
}

bool Room::GetIsAnyonePresent() const
{
    return std::any_of(players.begin(), players.lower_bound(FirstSpectator),
                       [](const auto& seat) { return seat.second.line != 0; });
}

int Room::GetSide(int number) const
{
    constexpr int LastSeatOfFirstSide = 2;
    if (state.maxPlayers > 2)
        return players.at(number).properties.Get<std::int32_t>(Property::Seat) <= LastSeatOfFirstSide ? 0 : 1;
    const bool isCoop = state.properties.Get<std::int32_t>(Property::MatchType) == MatchTypeFlag::Coop;
    return isCoop || number == players.begin()->first ? 0 : 1;
}

Table Room::Describe(int number) const
{
    const Player& player = players.at(number);
    return { { "user", player.account },
             { "name", player.name },
             { "absent", player.line == 0 },
             { "spectates", GetIsSpectator(number) },
             { "properties", player.properties } };
}

Table Room::DescribeFor(int number) const
{
    Table described;
    for (const auto& [other, player] : players)
        described.Set(other, Describe(other));
    return { { "room", state.name },
             { "number", number },
             { "master", state.master },
             { "open", state.isOpen },
             { "properties", state.properties },
             { "players", described } };
}

bool Room::AdvanceMatch()
{
    using enum RoomMatch::Stage;
    const RoomMatch::Stage before = match.stage;
    if (match.stage == None && CountSeated() == state.maxPlayers)
    {
        match = { .stage = Gathering,
                  .id    = Secrets::MakeId(),
                  .type  = state.properties.Get<std::int32_t>(Property::MatchType) };
        ListEntrants();
    }
    const auto isUnderWay = [](const auto& seat) {
        return seat.second.properties.template Get<std::int32_t>(Property::GameState) >= UnderWay;
    };
    if (match.stage == Gathering && std::all_of(players.begin(), players.lower_bound(FirstSpectator), isUnderWay))
    {
        match.stage = Counting;
        ListEntrants();  // only now are the sides of four players settled
    }
    if (match.stage == Counting)
    {
        ReadClaims();
        if (Referee::JudgeClaims(match.entrants))
            match.stage = Judged;
    }
    return match.stage != before;
}

bool Room::EndMatchWithout(const std::string& account)
{
    using enum RoomMatch::Stage;
    const auto hasClaimed = [](const Entrant& entrant) { return entrant.verdict != Protocol::Verdict::Pending; };
    const auto departed   = std::ranges::find(match.entrants, account, &Entrant::account);
    if (match.stage == Gathering)
        Referee::GiveToAll(match.entrants, Protocol::Verdict::Void);
    else if (match.stage != Counting || (departed != match.entrants.end() && hasClaimed(*departed)))
        return false;
    else if (GetIsAnyonePresent() || std::ranges::any_of(match.entrants, hasClaimed))
        Referee::JudgeDeparture(match.entrants, account);
    else
        Referee::GiveToAll(match.entrants, Protocol::Verdict::NoResult);
    match.stage = Judged;
    return true;
}

void Room::ListEntrants()
{
    // As it was when the last player came: he had looked for that tier. It holds for whoever leaves without a claim.
    const int tier = match.entrants.empty()
                         ? std::clamp(state.properties.Get<std::int32_t>(Property::Tier), 0, MatchBook::HighestTier)
                         : match.entrants.front().tier;
    match.entrants.clear();
    for (const auto& [number, player] : players)
        if (!GetIsSpectator(number))
            match.entrants.push_back({ .account = player.account, .side = GetSide(number), .tier = tier });
}

// A player's first claim stands.
void Room::ReadClaims()
{
    for (const auto& [number, player] : players)
    {
        const auto         entrant = std::ranges::find(match.entrants, player.account, &Entrant::account);
        const std::string* text    = player.properties.Find<std::string>(Property::MatchResult);
        if (GetIsSpectator(number) || !text || entrant == match.entrants.end() ||
            entrant->verdict != Protocol::Verdict::Pending)
            continue;

        const Json claim = ParseJson(*text).value_or(Json());
        const auto read  = [&](const char* field, int highest, int otherwise) {
            const auto found = claim.find(field);
            return found != claim.end() && found->is_number_integer() && *found >= 0 && *found <= highest ? found->get<int>()
                                                                                                           : otherwise;
        };
        constexpr int NoResult = static_cast<int>(Protocol::Verdict::NoResult);
        entrant->verdict       = static_cast<Protocol::Verdict>(read("matchResult", NoResult, NoResult));
        entrant->tier          = read("roomType2P", MatchBook::HighestTier, entrant->tier);
    }
}
