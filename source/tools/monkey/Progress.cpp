/*
 * Takes a snapshot of what a player has gained and compares it with the state at a later time.
 * SeeProgress turns the profile, the modes' records and the score of a resumable match into a
 * Progress. FindLosses collects the same things again, from the running game and from the saved
 * match, and puts the differences into words. Both use WriteJson, TakeRecords and Sum, so that the
 * two sides are built alike and can be compared directly. The tournament's number travels with the
 * snapshot, because it decides which records are taken.
 */
#include "tools/monkey/Progress.h"

#include "core/defines/GameEntryPrefs.h"
#include "data/ranked/RankedDataUpdater.h"
#include "data/saves/GamePrefsManager.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchSave.h"
#include "modes/auction/AuctionLeague.h"
#include "modes/challenges/UserChallengePrefs.h"
#include "modes/legend/LegendProgress.h"
#include "modes/quiz/QuizHandler.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/tours/TourManager.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

REFLECT(MatchKind)
{
    FIELD(gameMode);
    FIELD(matchType);
    FIELD(tournamentType);
    FIELD(legendaryCampaignID);
    FIELD(legendaryMatchID);
    FIELD(currentChallengeNumber);
}

REFLECT(Progress)
{
    FIELD(profile);
    FIELD(records);
    FIELD(tournament);
    FIELD(matchName);
    FIELD(matchKind);
    FIELD(balls);
    FIELD(runs);
    FIELD(wickets);
    FIELD(ballInDoubt);
}

namespace
{
// Fields that change by themselves, at a start or with time.
constexpr std::string_view NotEarned[] = { "timerList", "isAdWatchedOnce", "loginType", "NoAdsPopupSaveData",
                                           "singleplayerBuffFTUEState" };

// The modes' own records besides the profile, as JSON by name. A league's auction belongs to its tournament.
std::map<std::string, std::string> TakeRecords(TournamentType tournament)
{
    // These three are there whatever the tournament is. The others below are added only if they
    // exist at this moment, and FindLosses compares just the names that the earlier snapshot
    // holds.
    std::map<std::string, std::string> records{ { "legend", WriteJson(LoadLegendProgress()) },
                                                { "challenges", WriteJson(LoadChallengePrefs()) },
                                                { "quiz", WriteJson(QuizHandler::Instance().GetCareer()) } };
    if (const RankedUserModel* team = RankedDataUpdater::Instance().GetModel())
        records["ranked team"] = WriteJson(*team);
    if (tournament == TournamentType::NONE)
        return records;
    // Without fixtures the tournament hasn't begun, so nothing must be kept.
    const TournamentProgressionData& record = Tournaments::Instance().Get(tournament);
    if (record.tournamentPrefs && !record.tournamentPrefs->fixtures.empty())
        records["tournament"] = WriteJson(record);
    // The tour is taken only along with a tournament that has begun, so this has to come after the
    // entry above.
    if (tournament == TournamentType::CAMPAIGN_MODE && records.contains("tournament"))
        records["tour"] = WriteJson(TourManager::Instance().GetTour());
    // The retained players may change until the player confirms them.
    const AuctionBook* book = tournament == AuctionLeague::Type ? AuctionLeague::Instance().GetBook() : nullptr;
    if (book && book->GetPrefs().gameState != AuctionManager::Auction_State::Retentions)
        records["auction"] = WriteJson(book->GetPrefs());
    return records;
}

// The first difference.
std::string DescribeDifference(const std::string& before, const std::string& now)
{
    // The excerpts start up to 60 characters before the difference. If the texts part at 100, from
    // is 40 and both show 40 to 159. If they part at 10, min keeps the unsigned subtraction from
    // wrapping, and from is 0. When one text is the beginning of the other, the place is the end
    // of the shorter one.
    constexpr std::size_t Around = 60;
    const std::size_t     place  = static_cast<std::size_t>(std::ranges::mismatch(before, now).in1 - before.begin());
    const std::size_t     from   = place - std::min(place, Around);
    return fmt::format("\"{}\" became \"{}\"", before.substr(from, 2 * Around),
                       now.substr(std::min(from, now.size()), 2 * Around));
}

// The sum of both sides and all innings.
struct Score
{
    int balls   = 0;
    int runs    = 0;
    int wickets = 0;

    bool operator==(const Score&) const = default;
};

// Innings aren't compared one by one: 100 and 50 runs in two innings give the same sum as 150 in
// one.
Score Sum(const InGameDataPrefs& match)
{
    Score score;
    for (const InningsData& innings : match.inningsData)
    {
        score.balls += innings.TeamBallsFaced;
        score.runs += innings.TotalRuns;
        score.wickets += innings.TeamWickets;
    }
    return score;
}
}

// Recognizes a ball by its random value: as long as the recorder's value differs from that of the
// flow's last ball, the flow hasn't taken over the recorded one. Only a dead ball in a running
// match counts, and a replay doesn't.
bool GetIsBallInDoubt()
{
    const GamePlayController* play = GamePlayController::Instance();
    if (!play || !play->GetIsBallDead() || play->GetIsReplay() || !play->GetFlow().GetIsInPlay())
        return false;
    const ReplayData& ball = play->GetRecorder().GetRecord();
    return ball.book && ball.values.ball != play->GetFlow().GetLastBall().values.ball;  // without a book it wasn't bowled
}

// Fills the profile and the records as soon as the game is ready, but the match only if all checks
// for a resumable one pass. Otherwise matchName stays empty, which tells FindLosses that there is
// no score to compare.
std::optional<Progress> SeeProgress()
{
    GameManager* game = GameManager::Instance();
    if (!game || !GameManager::_IsInitialized)
        return std::nullopt;

    // Outside a tournament, NONE makes TakeRecords leave out the records of tournament, tour and
    // auction.
    const TournamentType      tournament = game->isTournament() ? game->GetMatchKind().tournamentType : TournamentType::NONE;
    Progress                  seen{ .profile    = WriteJson(game->GetUserProfile()),
                                    .records    = TakeRecords(tournament),
                                    .tournament = static_cast<int>(tournament) };
    const GamePlayController* play = GamePlayController::Instance();
    if (!play || !play->GetMatchInfo() || !game->GetMatchEntry().isMatchActive || !game->IsSinglePlayer() ||
        play->GetIsReplay())
        return seen;
    const DocumentOptions document = GetMatchDocument();
    // The score counts only once the match has a file, because FindLosses reads it from there.
    if (!document.match || !GamePrefsManager::Instance().isPrefsFileExists<InGameDataPrefs>(document))
        return seen;

    // This is the score in memory, not the one in the file, so a file that lags behind it shows up
    // as a loss.
    const Score score = Sum(*play->GetMatchInfo());
    seen.matchName    = document.customName;
    seen.matchKind    = *document.match;
    seen.balls        = score.balls;
    seen.runs         = score.runs;
    seen.wickets      = score.wickets;
    // FindLosses doesn't read this value, so a ball in doubt doesn't soften its comparison.
    seen.ballInDoubt  = GetIsBallInDoubt() ? play->GetRecorder().GetValues().ball : 0;
    return seen;
}

// Call it only when the game is ready, that is, when SeeProgress would return a value. The profile
// in `seen` has to be valid JSON, as parse throws on an empty text. An empty list means that no
// difference was found.
std::vector<std::string> FindLosses(const Progress& seen)
{
    std::vector<std::string> losses;
    const nlohmann::json     before = nlohmann::json::parse(seen.profile);
    const nlohmann::json     now    = nlohmann::json::parse(WriteJson(GameManager::Instance()->GetUserProfile()));
    // Goes through the old fields, so one that is new in the profile isn't reported. One that has
    // vanished reads as null and differs from its old value. A gain counts as well: a number that
    // went from 100 to 120 is listed.
    for (const auto& [field, value] : before.items())
        if (std::ranges::count(NotEarned, field) == 0 && now.value(field, nlohmann::json()) != value)
            losses.push_back(fmt::format("The profile's {} was {} and is {} after the start.", field, value.dump(),
                                         now.value(field, nlohmann::json()).dump()));
    std::map<std::string, std::string> records = TakeRecords(static_cast<TournamentType>(seen.tournament));
    // Looking up a missing name adds an empty text, so a record that is gone differs from the old
    // one and is reported too.
    for (const auto& [name, record] : seen.records)
        if (records[name] != record)
            losses.push_back(
                fmt::format("The record \"{}\" has changed: {}.", name, DescribeDifference(record, records[name])));
    if (seen.matchName.empty())
        return losses;

    const auto match =
        GamePrefsManager::Instance().Load<InGameDataPrefs>({ .customName = seen.matchName, .match = seen.matchKind });
    // A match that can't be loaded gets a score of zeros. The condition still has to test `match`
    // itself: if it was seen before its first ball, the zeros would be equal and its loss would go
    // unnoticed.
    const Score score = match ? Sum(*match) : Score();
    if (!match || score != Score{ seen.balls, seen.runs, seen.wickets })
        losses.push_back(
            fmt::format("The match {} stood at {} runs, {} wickets and {} balls, and is at {}, {} and {} after the start.",
                        seen.matchName, seen.runs, seen.wickets, seen.balls, score.runs, score.wickets, score.balls));
    return losses;
}
