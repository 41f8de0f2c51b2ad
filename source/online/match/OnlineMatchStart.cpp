/*
 * Turns the teams and terms of an online match into tables for the other devices, checks those
 * that arrive, and sets the game up from them. A SharedTeam is either one of the game's teams,
 * with an id from 0 up, or eleven cards, and the functions that send, check or build a team branch
 * on this. ReadTeam and ReadTerms return nothing for input that fails, and PrepareOnlineMatch
 * doesn't check again. It must run before PayForOnlineMatch, which reads the match settings made
 * there.
 */
#include "online/match/OnlineMatchStart.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchLaws.h"
#include "core/events/EventManager.h"
#include "core/util/Texts.h"
#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "data/tables/PlaceTables.h"
#include "data/tables/TeamInfo.h"
#include "engine/Random.h"
#include "engine/time/Clock.h"
#include "match/gameplay/MatchSetup.h"
#include "online/cloud/CloudSave.h"
#include "online/ranked/RankedCard.h"
#include "online/ranked/RankedEleven.h"
#include "online/results/MultiplayerStatsData.h"
#include "online/session/MLManager.h"
#include "online/session/MLUserData.h"
#include "online/shops/RankedKit.h"
#include "online/tours/EntryFees.h"
#include "online/tours/Stakes.h"
#include "online/tours/ToursData.h"
#include "online/wire/MLEventCodes.h"
#include "setup/options/Grounds.h"
#include "setup/squads/Lineup.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

using namespace MLEventCodes;
using Defines::MatchType;
using Protocol::Table;

namespace
{
constexpr std::size_t LongestName = 14;

// The terms of a match are sent with these numbers as keys.
constexpr std::int32_t StadiumKey = 0, StadiumModeKey = 1, PitchKey = 2, DifficultyKey = 3, OversKey = 4, RainKey = 9;

// If both sides have nearly the same colour, one changes to the free jersey that differs most.
void AvoidClash(TeamInfo& changes, const TeamInfo& stays)
{
    // The distance covers all three channels: (200, 30, 30) and (180, 40, 60) differ by 20, 10 and
    // 30, which makes about 37 and is too close. Exactly 90 is far enough.
    constexpr float LeastDistance = 90;  // of colours from 0 to 255
    constexpr int   FreeSet       = 1;

    const auto getDistance = [&stays](const Vector3& color) { return glm::distance(color, stays.m_JerseyRGB); };
    if (getDistance(changes.m_JerseyRGB) >= LeastDistance)
        return;
    const JerseyItemData* best = nullptr;
    // The first of several equally distant jerseys wins, so devices with the same table make the
    // same choice.
    for (const JerseyItemData& jersey : GameDataReader::Instance().jerseyData)
        if (jersey.Set == FreeSet && (!best || getDistance(jersey.Jersey_RGB) > getDistance(best->Jersey_RGB)))
            best = &jersey;
    if (!best)
        return;
    // Another jersey means a newly made team, so what identifies and rates the old one is copied
    // back. Without the id, the match entry would no longer refer to this team.
    TeamInfo changed        = MakeRankedTeam(changes.m_DisplayName, best->UID);
    changed.m_TeamID        = changes.m_TeamID;
    changed.m_DisplayName   = changes.m_DisplayName;
    changed.m_Abbreviation  = changes.m_Abbreviation;
    changed.m_SquadFileName = changes.m_SquadFileName;
    changed.m_Sign          = changes.m_Sign;
    changed.batMaterial     = changes.batMaterial;
    changed.m_RatingBat     = changes.m_RatingBat;
    changed.m_RatingBowl    = changes.m_RatingBowl;
    changed.m_RatingField   = changes.m_RatingField;
    changes                 = std::move(changed);
}

// Works on copies, so the batting places and the priority set here don't change the shared cards.
// A team without cards gives an empty list and never reaches GetCaptain, which needs at least one.
std::vector<RankedPlayerDatum> GetCards(const SharedTeam& team)
{
    constexpr int                  BeforeAllOthers = 0;  // the first captain of the tables has 1
    std::vector<RankedPlayerDatum> cards;
    for (const RankedPlayerDatum* card : team.eleven)
    {
        // The cards bat in the order of their owner, with the captain whom he has chosen.
        cards.push_back(*card);
        cards.back().ODIBattingPosition = static_cast<int>(cards.size());
        if (card == team.GetCaptain())
            cards.back().CaptainPriority = BeforeAllOthers;
    }
    return cards;
}

std::vector<int> GetPlayingPlaces(const GameManager& game, const SharedTeam& team, int id, bool isUser)
{
    // Places that came with the team win; a default eleven is picked only for a team without any.
    if (!team.places.empty())
        return team.places;
    Lineup lineup{ .team = id, .squad = GetSquad(game.GetMatchTerms(), id, isUser) };
    PickDefaultEleven(lineup, { .isUser = isUser });
    return GetPlayingOrder(lineup);
}

// Whether these are eleven different places in a squad of that size
bool GetIsEleven(std::vector<int> places, std::size_t squad)
{
    // Sorting this copy puts equal places side by side and the extremes at the ends. The size is
    // tested first, because front and back need a list that isn't empty. In a squad of 15, the
    // places 0 to 14 are valid.
    std::ranges::sort(places);
    return places.size() == PlayersInTeam && std::ranges::adjacent_find(places) == places.end() && places.front() >= 0 &&
           static_cast<std::size_t>(places.back()) < squad;
}

// They aren't remembered as the player's usual choice, which is for matches against the computer.
MatchSettings MakeMatchSettings(const OnlineTerms& terms)
{
    MatchSettings settings;
    settings.overs             = terms.overs;
    settings.maxOversPerBowler = GetOversPerBowler(terms.overs);
    settings.location          = "NA";
    settings.stadium           = terms.stadium;
    settings.stadiumMode       = terms.stadiumMode;
    settings.pitchType         = static_cast<PitchType>(terms.pitch);
    settings.weatherCondition  = terms.rain;  // when it rains is drawn from the random values that all devices share
    settings.SetDifficulty(terms.difficulty);
    return settings;
}
}

TeamInfo MakeTeamInfo(const SharedTeam& team)
{
    // Relies on an id that GetCanPlay has found among the teams. The result is a copy, so it can
    // get another id and jersey without changing the game's own team.
    if (team.teamId >= 0)
        return *GameManager::Instance()->GetTeamInfo(team.teamId);
    TeamInfo info    = MakeRankedTeam(team.name, team.jersey);
    info.m_Sign      = GetLogoSign(team.logo);
    info.batMaterial = GetRankedBat(team.batSticker);

    const TeamRatings ratings = GetRatings(team.eleven);
    info.m_RatingBat          = ratings.bat;
    info.m_RatingBowl         = ratings.bowl;
    info.m_RatingField        = ratings.field;
    return info;
}

const RankedPlayerDatum* SharedTeam::GetCaptain() const
{
    // An unknown captain, such as the -1 that GetOwnTeam writes when there is none, falls back to
    // the first card. The eleven must not be empty.
    const auto found = std::ranges::find(eleven, captain, &RankedPlayerDatum::ID);
    return found == eleven.end() ? eleven.front() : *found;
}

// An all-rounder counts for his better skill.
TeamRatings GetRatings(const std::vector<const RankedPlayerDatum*>& eleven)
{
    struct Sum
    {
        int sum = 0, count = 0;

        void Add(int value) { sum += value, ++count; }
        int  GetMean() const
        {
            // Without any cards the mean is 0, which avoids a division by zero. In the default
            // rounding mode a half goes to the even neighbour: 82.5 becomes 82, but 83.5 becomes
            // 84.
            return count == 0 ? 0 : static_cast<int>(std::nearbyint(static_cast<float>(sum) / static_cast<float>(count)));
        }
    };
    Sum bat, bowl, field;
    for (const RankedPlayerDatum* card : eleven)
    {
        const bool isAllRounder = card->PlayerCategory == Defines::PlayerCategory::kAllRounder;
        // Equal skills make an all-rounder a bowler. With 70 for batting and 75 for bowling, he
        // adds 75 to the bowlers' mean and nothing to the batsmen's.
        const bool isBowler     = card->PlayerCategory == Defines::PlayerCategory::kBowler ||
                              (isAllRounder && card->GetBattingScore() <= card->BowlingSkill);
        isBowler ? bowl.Add(card->BowlingSkill) : bat.Add(card->GetBattingScore());
        field.Add(card->FieldingRating);
    }
    return { bat.GetMean(), bowl.GetMean(), field.GetMean() };
}

std::optional<SharedTeam> GetOwnTeam(MatchType match)
{
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    if (!model)
        return {};
    const RankedTeamType     kind    = GetRankedTeamType(match);
    const RankedPlayerDatum* captain = RankedDataUpdater::Instance().GetOrCreateCaptain(kind);
    const UserProfile&       profile = GameManager::Instance()->GetUserProfile();
    SharedTeam               team{ .name       = model->name,
                                   .logo       = model->s_logo_id,
                                   .jersey     = model->s_jer_id,
                                   .batSticker = model->s_bat,
                                   .captain    = captain ? captain->ID : -1,
                                   .trophies   = profile.userWallet.Get(Wallet::Trophies),
                                   .rank       = profile.mPPlayerRank,
                                   .isInLeague = profile.bucketID >= 0,
                                   .eleven     = GetSelectedSquad(kind) };
    // An incomplete squad gives no team, so a returned one has its full eleven.
    return team.eleven.size() == PlayersInTeam ? std::optional(std::move(team)) : std::nullopt;
}

// Sends only the ids of the cards, because each device has their skills.
Table ToTable(const SharedTeam& team)
{
    const Protocol::IntList places(team.places.begin(), team.places.end());
    // The ID is only written for a team of the game, and ReadTeam tells the two forms apart by it.
    if (team.teamId >= 0)
        return { { "ID", team.teamId }, { "XI", places } };
    Protocol::IntList ids;
    for (const RankedPlayerDatum* card : team.eleven)
        ids.push_back(card->ID);
    return { { "TN", team.name },
             { "LG", team.logo },
             { "JR", team.jersey },
             { "BAT", team.batSticker },
             { "CID", team.captain },
             { "TROPH", team.trophies },
             { "MPPlayerRank", static_cast<std::int32_t>(team.rank) },
             { "MPLeaderboardID", team.isInLeague ? 1 : -1 },
             { "RID", std::move(ids) },
             { "XI", places } };
}

std::optional<SharedTeam> ReadTeam(const Table& data)
{
    const auto             xi = data.Get<Protocol::IntList>("XI");
    const std::vector<int> places(xi.begin(), xi.end());
    if (const std::int32_t* id = data.Find<std::int32_t>("ID"))
    {
        // A negative id gets no further: GetCanPlay then expects eleven cards, and this team has
        // none.
        const SharedTeam team{ .teamId = *id, .places = places };
        return GetCanPlay(team) ? std::optional(team) : std::nullopt;
    }
    const auto  get  = [&data](const char* key, std::int32_t otherwise) { return data.Get<std::int32_t>(key, otherwise); };
    std::string name = data.Get<std::string>("TN");
    std::erase_if(name, [](char letter) { return letter == '<' || letter == '>' || letter == '\n'; });  // tags in the score bar
    // Trophies and rank are forced into their range, while a wrong card below refuses the whole
    // team.
    SharedTeam team{ .name       = Extensions::NormalizeLength(name, LongestName),
                     .logo       = get("LG", 0),
                     .jersey     = get("JR", -1),
                     .batSticker = get("BAT", -1),
                     .captain    = get("CID", -1),
                     .trophies   = std::max(get("TROPH", 0), 0),
                     .rank =
                         static_cast<MPPlayerRank>(std::clamp(get("MPPlayerRank", 0), 0, static_cast<int>(MPPlayerRank::Pro1))),
                     .isInLeague = get("MPLeaderboardID", -1) >= 0,
                     .places     = places };
    for (const std::int32_t id : data.Get<Protocol::IntList>("RID"))
    {
        const RankedPlayerDatum* card = RankedDataUpdater::Instance().GetPlayerFromDatabase(id);
        // One unknown or repeated card refuses the team. The order of the ids must be kept as
        // well, because GetCards makes it the batting order.
        if (!card || std::ranges::count(team.eleven, card) > 0)
            return {};
        team.eleven.push_back(card);
    }
    return GetCanPlay(team) ? std::optional(std::move(team)) : std::nullopt;
}

// For a team of cards the count comes first, because GetCaptain needs a card. Its places refer to
// the eleven cards, so they must be 0 to 10 in some order; those of a team of the game refer to
// its whole squad. Having no places is allowed in both cases.
bool GetCanPlay(const SharedTeam& team)
{
    // An opponent's device could also send eleven batsmen.
    if (team.teamId < 0)
        return team.eleven.size() == PlayersInTeam &&
               CheckForRankedSquadCompositionRule(team.eleven, team.GetCaptain()->ID).empty() &&
               (team.places.empty() || GetIsEleven(team.places, PlayersInTeam));
    const auto& teams = GameManager::Instance()->GetTeams();
    const auto  found = std::ranges::find(teams, team.teamId, &TeamInfo::m_TeamID);
    return found != teams.end() &&
           (team.places.empty() ||
            GetIsEleven(team.places, GameDataReader::Instance().LoadPlayerDetails(*found, false).size()));
}

Table ToTable(const OnlineTerms& terms)
{
    return { { StadiumKey, terms.stadium }, { StadiumModeKey, terms.stadiumMode },
             { PitchKey, terms.pitch },     { DifficultyKey, terms.difficulty },
             { OversKey, terms.overs },     { RainKey, terms.rain } };
}

std::optional<OnlineTerms> ReadTerms(const Table& data)
{
    // A missing number becomes -1, which fails the tests of overs, difficulty, stadium mode and
    // pitch below.
    const auto        get = [&](std::int32_t key) { return data.Get<std::int32_t>(key, -1); };
    const OnlineTerms terms{ get(OversKey), get(StadiumKey),    get(StadiumModeKey),
                             get(PitchKey), get(DifficultyKey), data.Get<std::int32_t>(RainKey) };
    constexpr int     Lengths[] = { 2, 5, 10, 20 };
    constexpr int     MostRain  = 4;
    const bool isPossible = std::ranges::count(Lengths, terms.overs) > 0 && terms.difficulty >= 0 && terms.difficulty <= 2 &&
                            terms.rain >= 0 && terms.rain <= MostRain && terms.stadiumMode >= 0 && terms.stadiumMode <= 2 &&
                            terms.pitch >= 0 && terms.pitch <= static_cast<int>(PitchType::Green_Dry_Hard) &&
                            GameManager::Instance()->isStadiumAvailML(static_cast<StadiumTags>(terms.stadium));
    return isPossible ? std::optional(terms) : std::nullopt;
}

OnlineTerms DrawTerms(int overs, const TourData* tour)
{
    OnlineTerms terms{ .overs = overs };
    // A tour has its own ground; otherwise one is drawn. If there is none to draw, the stadium
    // keeps the default of OnlineTerms, as pitch, difficulty and rain do in any case.
    if (tour)
        terms.stadium = tour->stadiumIndex;
    else if (const std::vector<const StadiumData*> grounds = ListOnlineGrounds(); !grounds.empty())
    {
        const int drawn = Random::Other().Int(0, static_cast<int>(grounds.size()));
        terms.stadium   = static_cast<int>(grounds[static_cast<std::size_t>(drawn)]->stadiumName);
    }
    return terms;
}

// Index 0 gives the side's own number, which is how PrepareOnlineMatch names the two teams. Each
// further team adds 2, so index 1 gives User + 2 and index 2 gives User + 4. The numbers depend on
// the device, which calls its own side User.
int GetOnlineTeamId(bool isUser, std::size_t index)
{
    constexpr int Sides = 2;
    return static_cast<int>(isUser ? RankedPlayerType::User : RankedPlayerType::Opponent) + Sides * static_cast<int>(index);
}

void SetOnlineTeams(const std::vector<SharedTeam>& own, const std::vector<SharedTeam>& opponents, bool isMaster)
{
    std::vector<TeamInfo> infos;
    // The own teams come first. With one team on each side, infos[0] is therefore the user's and
    // infos[1] the opponent's, as the change of jerseys below assumes.
    for (const bool isUser : { true, false })
    {
        const std::vector<SharedTeam>& teams = isUser ? own : opponents;
        for (std::size_t i = 0; i < teams.size(); ++i)
        {
            infos.push_back(MakeTeamInfo(teams[i]));
            // Replaces the id from the tables, so that two sides with the same team remain apart.
            // The cards are stored under the same number.
            infos.back().m_TeamID = GetOnlineTeamId(isUser, i);
            RankedDataUpdater::Instance().SetRankedPlayers(static_cast<RankedPlayerType>(infos.back().m_TeamID),
                                                           GetCards(teams[i]));
        }
    }
    // On both devices the master's team keeps its jersey.
    if (own.size() == 1 && opponents.size() == 1)
    {
        const int  first = own.front().teamId, second = opponents.front().teamId;
        // Two different teams of the game keep their kits even if the colours are close. If both
        // sides bring the same one, the distance is 0 and one of them gets a free jersey, if there
        // is any.
        const bool areInUsualKits = first >= 0 && second >= 0 && first != second;
        // The master's device changes infos[1] and the other device infos[0], which is the same
        // team seen from both sides.
        if (!areInUsualKits)
            isMaster ? AvoidClash(infos[1], infos[0]) : AvoidClash(infos[0], infos[1]);
    }
    GameManager::Instance()->SetOnlineTeams(std::move(infos));
}

void PrepareOnlineMatch(MatchType type, const SharedTeam& own, const SharedTeam& opponent, const OnlineTerms& terms,
                        bool isMaster, bool isUnderWay)
{
    constexpr int User = static_cast<int>(RankedPlayerType::User), Opponent = static_cast<int>(RankedPlayerType::Opponent);

    GameManager& game = *GameManager::Instance();
    game.SetMatchKind({ .gameMode = Defines::GameMode::QUICK_MATCH, .matchType = MatchType::MULTIPLAYER | type });
    game.Initialize(false, {}, true);
    SetOnlineTeams({ own }, { opponent }, isMaster);
    // GetPlayingPlaces looks up squads by the match terms and the new ids, so the kind of match
    // and the teams must be set before this entry is made.
    game.SetMatchEntry({ .userTeam              = User,
                         .opponentTeam          = Opponent,
                         .matchSettings         = MakeMatchSettings(terms),
                         .isMatchActive         = true,
                         .userSelectedSquad     = GetPlayingPlaces(game, own, User, true),
                         .opponentSelectedSquad = GetPlayingPlaces(game, opponent, Opponent, false),
                         .isTossScreenShown     = isUnderWay });

    MLManager& session = MLManager::Instance();
    if (session.GetIsSpectating())
        return;
    // Its set-up, or the same match before the game was killed
    const MLUserData saved  = LoadSession().value_or(MLUserData());
    // Only a record of this room counts; in a new room, buffs, restarts and lost lines begin with
    // their defaults.
    const MLUserData before = saved.roomID == session.GetCurrentRoomName() ? saved : MLUserData();
    // The record is written as a whole, so what must outlast a restart is carried over from the
    // earlier one. Otherwise paid buffs and the restarts and lost lines so far would be missing
    // from it.
    SaveSession({ .roomID            = session.GetCurrentRoomName(),
                  .matchType         = session.GetMatchType(),
                  .createdAt         = Clock::Get().GetUtcTicks(),
                  .match             = session.GetClient().GetRoom().properties.Get<std::string>(Protocol::Property::MatchId),
                  .userDataModel     = MLUserData::Write(ToTable(own)),
                  .opponentDataModel = MLUserData::Write(ToTable(opponent)),
                  .matchSettings     = MLUserData::Write(ToTable(terms)),
                  .isMaster          = isMaster,
                  .buffs             = before.buffs,
                  .hasPaidBuffs      = before.hasPaidBuffs,
                  .restarts          = before.restarts,
                  .lostLines         = before.lostLines });
}

void PayForOnlineMatch(int tour, bool isFriendly)
{
    GameManager&           game  = *GameManager::Instance();
    const Protocol::Table& room  = MLManager::Instance().GetClient().GetRoom().properties;
    const MatchSettings&   match = *game.GetMatchSettings();
    Stakes::Pay(room.Get<std::string>(Protocol::Property::MatchId), tour, isFriendly, match.overs);
    MatchCharger::Instance();  // created here so that it listens
    EventManager::TriggerEvent(GameEvents::CHARGE_FOR_MATCH);
    UserProfile& profile = game.GetUserProfile();
    profile.userStatsManager.UpdateStats(UserStatType::TotalMatchesPlayed, 1);
    // Copied after the match has been counted as played but before it has a result, so the later
    // result can be told from what was there before.
    profile.onlineStake.careerBefore = profile.userStatsManager.GetMultiPlayerStats();
    // Comes after the stake, the count and the copy, so that the saved profile has all three.
    game.SaveUserProfileData();
    MultiplayerStatsData::CountStart(game.GetMatchType(), match.overs, match.pitchType);
    CloudSave::Instance().UploadNow([](CloudSave::Outcome) {});  // another device would still have the stake
}
