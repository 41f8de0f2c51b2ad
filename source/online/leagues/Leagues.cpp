#include "online/leagues/Leagues.h"

#include "core/defines/Constants.h"
#include "core/defines/ManagerTypes.h"
#include "core/logging/LoggerUtil.h"
#include "core/timers/GlobalTimer.h"
#include "core/util/Dates.h"
#include "data/ranked/RankedDataUpdater.h"
#include "data/saves/CachedData.h"
#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/WhileAlive.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/text/Utf8.h"
#include "online/backend/Backend.h"
#include "online/cloud/CloudSave.h"
#include "online/cloud/InboxSync.h"
#include "telemetry/AnalyticsEvent.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/UserProfile.h"
#include "user/remote/RemoteTable.h"

namespace
{
constexpr std::int64_t ClosingSeconds = std::chrono::seconds(GameDataReader::bufferTimeSpan).count();
constexpr int          NotFound       = 404;
constexpr const char*  TakenStatusKey = "TakenLeagueStatus";
constexpr const char*  AccountKey     = "LeagueAccount";  // whose rank, bucket and points the profile has
constexpr const char*  NoAccount      = "-";              // they were reset, and the server hasn't answered yet

void ForgetScore(UserProfile& profile)
{
    profile.cuurentLeagueScore = profile.sentLeagueScore = 0;
    profile.unansweredLeagueScores.clear();
}

// How much of the server's score this progress has sent: any sum may have got lost on its way, or only the answer to it.
int FindOwnScore(const UserProfile& profile, int score)
{
    std::vector<int> sums = profile.unansweredLeagueScores;
    sums.push_back(profile.sentLeagueScore);
    std::erase_if(sums, [score](int sum) { return sum > score; });
    return sums.empty() ? score : std::ranges::max(sums);
}

struct BoardRequest
{
    int maxEntries = Defines::Max_Multiplayer_Leaderboard_Fetch_count;
    int board      = static_cast<int>(Leagues::Board::AllTime);
};

struct TrophyUpdate
{
    int         maxEntries = Defines::Max_Multiplayer_Leaderboard_entry_count;
    std::string displayName;
    int         Trophies = 0;
};

// The server knows the player's account, rank and group.
struct MPMatchResultPlayerData
{
    std::string Name;
    int         Score = 0;
};

struct ScoreSubmission
{
    std::string User;  // the record above, as JSON
};

struct SubmitScoreResult
{
    bool        success = false;
    std::string error;
    int         bucketID = -1;
};

struct LeagueBucket
{
    std::vector<PlayerLBLeague> playerData;
};

struct LiveEvents
{
    std::vector<LiveEventData> events;
};

// The name on leaderboards: the ranked team's, or the account's if there is no team.
std::string GetDisplayName()
{
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    if (team && !team->name.empty() && CloudSave::Instance().GetIsOwnProgress())
        return Utf8::ToUpper(team->name);
    const Account* user = Accounts::Instance().GetUser();
    return user ? user->name : "";
}

// Another player may sign in before the owner of a result has seen it.
std::string GetStatusToShowKey()
{
    const Account* user = Accounts::Instance().GetUser();
    return "LeagueStatusToShow_" + (user ? user->id : "");
}

// The server opens and closes the leagues, so its clock counts: the device's may be wrong by hours.
std::int64_t GetNow()
{
    return TimeWork::GlobalTimer::Instance().GetTimestamp();
}

void Answer(const Leagues::Handler& onDone, bool isDone)
{
    if (onDone)
        onDone(isDone);
}
}

REFLECT(BoardRequest)
{
    FIELD(maxEntries);
    FIELD(board);
}
REFLECT(TrophyUpdate)
{
    FIELD(maxEntries);
    FIELD(displayName);
    FIELD(Trophies);
}
REFLECT(MPMatchResultPlayerData)
{
    FIELD(Name);
    FIELD(Score);
}
REFLECT(ScoreSubmission)
{
    FIELD(User);
}
REFLECT(SubmitScoreResult)
{
    FIELD(success);
    FIELD(error);
    FIELD(bucketID);
}
REFLECT(LeagueBucket)
{
    FIELD(playerData);
}
REFLECT(LiveEvents)
{
    FIELD(events);
}
REFLECT(Leagues)
{}

void Leagues::OnCreate()
{
    LoadTables();
    RemoteConfigHandler::OnDataDownloadedFromServer.Add(*this, [this](RemotConfigDataDownloadStatus) { LoadTables(); });
}

void Leagues::LoadTables()
{
    m_Leagues.clear();
    const std::string leagues = RemoteConfigHandler::Instance().GetStringValue("MPRankLeagueData");
    if (const TextProblems problems = leagues.empty() ? TextProblems() : ReadJson(leagues, m_Leagues); !problems.empty())
        Log::Warning("The server's leagues can't be read in full: " + ToText(problems, "MPRankLeagueData"));
    [[maybe_unused]] const bool isLoaded =
        LoadRemoteTable("MPLegueScoreData", "Data/MPLegueScoreData", m_Points);  // a failure is logged
    m_leagueLBData.isDataFetch = false;  // it may be the table of a league that has ended
}

const MPRankLeagueData* Leagues::GetRunningLeague() const
{
    const std::int64_t now   = GetNow();
    const auto         found = std::ranges::find_if(m_Leagues, [now](const MPRankLeagueData& league) {
        return Utility::IsDateTimeInRange(now, league.leagueStartTimeStamp, league.leagueEndTimeStamp);
    });
    return found == m_Leagues.end() ? nullptr : &*found;
}

Leagues::Phase Leagues::GetPhase() const
{
    if (GetRunningLeague())
        return GetOpenSeconds() > 0 ? Phase::Open : Phase::Closing;
    const std::int64_t now = GetNow();
    return std::ranges::any_of(m_Leagues, [now](const MPRankLeagueData& league) { return league.leagueEndTimeStamp < now; })
               ? Phase::Ended
               : Phase::None;
}

std::int64_t Leagues::GetOpenSeconds() const
{
    const MPRankLeagueData* league = GetRunningLeague();
    return league ? std::max<std::int64_t>(league->leagueEndTimeStamp - ClosingSeconds - GetNow(), 0) : 0;
}

bool Leagues::GetTakesPoints() const
{
    return !RemoteConfigHandler::Instance().disableMPRankLeaderBoard && GetPhase() == Phase::Open;
}

void Leagues::FindRunning()
{
    FetchMPLeagueResult();
    if (!GetRunningLeague())
        RemoteConfigHandler::Instance().FetchData();
}

int Leagues::GetLeagueScore(int tourIndex, int overs) const
{
    const std::vector<int>& scores = overs == 2 ? m_Points.BaseScore_2overs : m_Points.BaseScore_5overs;
    if ((overs != 2 && overs != 5) || scores.empty())
        return 0;
    return scores[std::min(static_cast<std::size_t>(std::max(tourIndex, 0)), scores.size() - 1)];
}

int Leagues::GetMPRankLBScore(MatchResult result, int tourIndex, int overs) const
{
    const int  base = GetLeagueScore(tourIndex, overs);
    const auto row = std::ranges::find(m_Points.rankBaseLeagueScoreList, GameManager::Instance()->GetUserProfile().mPPlayerRank,
                                       &MPLegueScoreData::playerRank);
    if (row == m_Points.rankBaseLeagueScoreList.end())
        return base;
    return base + (result == MatchResult::Won    ? row->matchWinScore
                   : result == MatchResult::Lose ? row->matchLoseScore
                                                 : row->matchDrawScore);
}

// Calls the handler anyway, because a screen may be waiting for it.
bool Leagues::Refuse(const Handler& onDone) const
{
    if (!RemoteConfigHandler::Instance().disableMPRankLeaderBoard)
        return false;
    Answer(onDone, false);
    return true;
}

// The progress on this device may come from another account, but places in leagues don't move with it.
void Leagues::MeetAccount()
{
    const Account* user = Accounts::Instance().GetUser();
    if (!user || user->token.empty() || Preferences::Get().GetText(AccountKey) == user->id)
        return;
    // Earlier versions didn't note the account, so what they have left here stays unless the server knows better.
    if (!Preferences::Get().GetText(AccountKey).empty())
    {
        UserProfile& profile = GameManager::Instance()->GetUserProfile();
        profile.mPPlayerRank = MPPlayerRank::Gully;
        profile.bucketID     = -1;
        profile.scoredLeague = 0;
        ForgetScore(profile);
        m_leagueLBData = {};
        GameManager::Instance()->SaveUserProfileData();
        Preferences::Get().SetText(AccountKey, NoAccount);
    }
}

// The progress on this device may also be older than what another device of the player has sent. Without that one's points the
// next match would lower his score.
void Leagues::FetchStanding()
{
    const Account* user = Accounts::Instance().GetUser();
    if (!user || m_IsSubmitting)
        return;
    Backend::Instance().Get("/league/standing", WhileAlive(*this, [this, asked = user->id](const BackendAnswer& answer) {
                                const Account* now = Accounts::Instance().GetUser();
                                // While points are on their way, nobody knows whether the answer contains them.
                                if (now && now->id == asked && GameManager::Instance() && !m_IsSubmitting)
                                    TakeStanding(answer);
                            }));
}

void Leagues::TakeStanding(const BackendAnswer& answer)
{
    const auto standing = answer.Read<LeagueStanding>();
    if (!standing && answer.status != NotFound)
        return;  // the next match or start asks again
    m_StandingOf = Accounts::Instance().GetUser()->id;
    Preferences::Get().SetText(AccountKey, m_StandingOf);
    DropOldScore();
    UserProfile& profile = GameManager::Instance()->GetUserProfile();
    if (standing)
    {
        profile.mPPlayerRank        = standing->Rank;
        profile.mPHighestPlayerRank = std::max(profile.mPHighestPlayerRank, standing->Rank);
        profile.bucketID            = standing->bucketID;
        profile.cuurentLeagueScore += standing->Score - FindOwnScore(profile, standing->Score);
    }
    // An older server can't tell, and gets the whole sum again.
    profile.sentLeagueScore = standing ? standing->Score : 0;
    profile.unansweredLeagueScores.clear();
    GameManager::Instance()->SaveUserProfileData();
    SendMissingScore();
}

// If the player never had enough points to enter a league, the server doesn't report its end. The points are dropped here.
void Leagues::DropOldScore()
{
    const MPRankLeagueData* league  = GetRunningLeague();
    UserProfile&            profile = GameManager::Instance()->GetUserProfile();
    if (!league || profile.scoredLeague == league->leagueStartTimeStamp)
        return;
    // Saves of earlier versions don't say to which league the points belong, so they are kept.
    if (std::exchange(profile.scoredLeague, league->leagueStartTimeStamp) != 0)
        ForgetScore(profile);
    GameManager::Instance()->SaveUserProfileData();
}

void Leagues::SubmitScore(int matchScore, bool isRetry, Handler onDone)
{
    const MPRankLeagueData* league = GetRunningLeague();
    if (!league || !GetTakesPoints())
        return Answer(onDone, false);

    DropOldScore();
    UserProfile& profile = GameManager::Instance()->GetUserProfile();
    if (!isRetry)
    {
        profile.cuurentLeagueScore += matchScore;
        GameManager::Instance()->SaveUserProfileData();
    }
    // These points are sent with the answer, as part of the right sum.
    if (const Account* user = Accounts::Instance().GetUser(); user && !user->token.empty() && user->id != m_StandingOf)
    {
        FetchStanding();
        return Answer(onDone, false);
    }
    if (profile.bucketID < 1 && profile.mPPlayerRank == MPPlayerRank::Gully &&
        profile.cuurentLeagueScore < league->minimumScoreToEnterGullyLeague)
        return Answer(onDone, false);

    // Noted before it is sent. The answer may get lost, and then the server's standing would seem to be another device's points. If
    // the sum itself gets lost, the standing shows that it is missing.
    profile.unansweredLeagueScores.push_back(profile.sentLeagueScore);
    const int score = profile.sentLeagueScore = profile.cuurentLeagueScore;
    GameManager::Instance()->SaveUserProfileData();
    m_IsSubmitting = true;
    AnalyticsEvent::Instance().OnSubmitScore(ToText(profile.mPPlayerRank), score);
    Backend::Instance().Post("/league/score", ScoreSubmission{ WriteJson(MPMatchResultPlayerData{ GetDisplayName(), score }) },
                             WhileAlive(*this, [this, score, onDone = std::move(onDone)](const BackendAnswer& answer) {
                                 m_IsSubmitting    = false;
                                 const auto result = answer.Read<SubmitScoreResult>();
                                 LoggerUtil::Log("SubmitScore : " + (answer.GetIsDone() ? answer.body : answer.problem));
                                 if (result && result->success && GameManager::Instance())
                                 {
                                     GameManager::Instance()->GetUserProfile().bucketID = result->bucketID;
                                     GameManager::Instance()->GetUserProfile().unansweredLeagueScores.clear();
                                     GameManager::Instance()->SaveUserProfileData();
                                     m_leagueLBData.isDataFetch = false;
                                     LoggerUtil::Log("SubmitScore success : bucket " + std::to_string(result->bucketID) +
                                                     ", score " + std::to_string(score));
                                 }
                                 Answer(onDone, result && result->success);
                             }));
}

// Sends points that the server didn't get when a match ended. This only works while the same league is running, because each
// starts with no points.
void Leagues::SendMissingScore()
{
    DropOldScore();
    const UserProfile& profile = GameManager::Instance()->GetUserProfile();
    if (profile.sentLeagueScore != profile.cuurentLeagueScore)
        SubmitScore(0, true);
}

void Leagues::GetMPLeagueLB(Handler onDone)
{
    if (Refuse(onDone))
        return;
    if (const UserProfile& profile = GameManager::Instance()->GetUserProfile(); profile.bucketID < 1)
    {
        // The player has no place yet, and no reward: the first points of a new league assign a group.
        const Account* user             = Accounts::Instance().GetUser();
        m_leagueLBData.playerLeagueList = { { user ? user->id : "", GetDisplayName(), 0, profile.cuurentLeagueScore } };
        return Answer(onDone, true);
    }
    Backend::Instance().Get("/league/bucket",
                            WhileAlive(*this, [this, onDone = std::move(onDone)](const BackendAnswer& answer) {
                                if (answer.status == NotFound && GameManager::Instance())
                                {
                                    GameManager::Instance()->GetUserProfile().bucketID = -1;
                                    return GetMPLeagueLB(onDone);
                                }
                                std::optional<LeagueBucket> bucket  = answer.Read<LeagueBucket>();
                                m_leagueLBData.isFetchRequestSucess = bucket.has_value();
                                if (bucket)
                                {
                                    std::ranges::stable_sort(bucket->playerData, std::greater(), &PlayerLBLeague::Score);
                                    for (std::size_t i = 0; i < bucket->playerData.size(); ++i)
                                        bucket->playerData[i].Rank = static_cast<int>(i) + 1;
                                    m_leagueLBData.playerLeagueList = std::move(bucket->playerData);
                                    m_leagueLBData.isDataFetch      = true;
                                }
                                else
                                    LoggerUtil::LogError("Document fetch IsFaulted. " + answer.problem);
                                Answer(onDone, bucket.has_value());
                            }));
}

void Leagues::FetchMPLeagueResult(Handler onDone)
{
    if (Refuse(onDone))
        return;
    MeetAccount();
    Backend::Instance().Get(
        "/league/status", WhileAlive(*this, [this, onDone = std::move(onDone)](const BackendAnswer& answer) {
            const auto status = answer.Read<MPLeagueStatus>();
            if (!GameManager::Instance())
                return Answer(onDone, false);
            // The server deletes what is taken, so a promotion waits until the player's own progress can have it.
            if (!status || !CloudSave::Instance().GetIsOwnProgress())
            {
                const bool isAnswered = status || answer.status == NotFound;
                if (isAnswered)
                    FetchStanding();
                return Answer(onDone, isAnswered);
            }
            // If the server didn't get the deletion, it sends the same result again. Applying it twice would delete the points
            // of the current league.
            if (CachedData::Get<std::string>(TakenStatusKey) != answer.body)
                TakeStatus(*status);
            FetchStanding();
            CachedData::Set(TakenStatusKey, answer.body);
            // Deleted only now, so that the next start gets the result again if the game is closed before.
            Backend::Instance().Post("/league/status/delete", "{}", [onDone](const BackendAnswer& deletion) {
                if (deletion.GetIsDone())
                    CachedData::DeleteKey(TakenStatusKey);
                Answer(onDone, true);
            });
        }));
}

void Leagues::TakeStatus(const MPLeagueStatus& status)
{
    LoggerUtil::Log(status.Rank > status.OldRank   ? "MPLeagueStatus Congrates you are promoted to the new Rank"
                    : status.Rank < status.OldRank ? "MPLeagueStatus you are demoted to the previous Rank"
                                                   : "MPLeagueStatus you Rank is same as old one");
    UserProfile& profile = GameManager::Instance()->GetUserProfile();
    if (status.Rank > profile.mPHighestPlayerRank)
        AnalyticsEvent::Instance().OnProLeaguePromote(status.Rank, status.OldRank, status.Score);
    else if (status.Rank < status.OldRank)
        AnalyticsEvent::Instance().OnProLeagueDemote(status.Rank, status.OldRank, status.Score);
    profile.mPPlayerRank        = status.Rank;
    profile.mPHighestPlayerRank = std::max(profile.mPHighestPlayerRank, status.Rank);
    profile.bucketID            = -1;  // the new league will assign one
    ForgetScore(profile);
    profile.scoredLeague = 0;
    GameManager::Instance()->SaveUserProfileData();
    m_leagueLBData = {};
    if (status.Rank != status.OldRank && status.bucketID >= 1)
        CachedData::Set(GetStatusToShowKey(), WriteJson(status));
    InboxSync::Instance().GetAllPersonalMessages();  // the rewards of the league are sent as messages
}

std::optional<MPLeagueStatus> Leagues::GetLeagueStatusToShow() const
{
    const std::string text = CachedData::Get<std::string>(GetStatusToShowKey());
    MPLeagueStatus    status;
    return !text.empty() && ReadJson(text, status).empty() ? std::optional(status) : std::nullopt;
}

void Leagues::ForgetLeagueStatus()
{
    CachedData::DeleteKey(GetStatusToShowKey());
}

void Leagues::TakeTrophyBoard(const BackendAnswer& answer)
{
    LoggerUtil::Log("Leaderboard: " + (answer.GetIsDone() ? answer.body : answer.problem));
    m_MultiplayerLeaderBoardData = answer.Read<LeaderBoardData>().value_or(LeaderBoardData{ .errorMessage = answer.problem });
    if (!m_MultiplayerLeaderBoardData.success)
        return;
    const PlayerData&        player = m_MultiplayerLeaderBoardData.data.player;
    const std::optional<int> place  = player.Id.empty() ? 0 : player.Rank;
    if (std::exchange(m_Place, place) != place)
        onPlaceChanged.Call();
}

void Leagues::GetMultiplayerLeaderBoardData(Handler onDone)
{
    if (Refuse(onDone))
        return;
    Backend::Instance().Post("/trophies/read", BoardRequest(),
                             WhileAlive(*this, [this, onDone = std::move(onDone)](const BackendAnswer& answer) {
                                 TakeTrophyBoard(answer);
                                 Answer(onDone, m_MultiplayerLeaderBoardData.success);
                             }));
}

void Leagues::GetBoard(Board board, std::function<void(const LeaderBoardData& data)> onDone)
{
    if (RemoteConfigHandler::Instance().disableMPRankLeaderBoard)
        return onDone({});
    if (board == Board::AllTime)
        return GetMultiplayerLeaderBoardData(
            [this, onDone = std::move(onDone)](bool) { onDone(m_MultiplayerLeaderBoardData); });
    Backend::Instance().Post(
        "/trophies/read", BoardRequest{ .board = static_cast<int>(board) },
        [onDone = std::move(onDone)](const BackendAnswer& answer) {
            onDone(answer.Read<LeaderBoardData>().value_or(LeaderBoardData{ .errorMessage = answer.problem }));
        });
}

void Leagues::UpdateMultiplayerLeaderBoardData(Handler onDone)
{
    if (Refuse(onDone))
        return;
    // Another player's trophies could lower his, and rise again only with as many wins. Perhaps the cloud was away at the start,
    // so it is asked once more.
    if (CloudSave& cloud = CloudSave::Instance(); !cloud.GetIsOwnProgress())
        return cloud.UploadNow(WhileAlive(*this, [this, onDone = std::move(onDone)](CloudSave::Outcome) {
            CloudSave::Instance().GetIsOwnProgress() ? UpdateMultiplayerLeaderBoardData(onDone) : Answer(onDone, false);
        }));
    const int trophies = GameManager::Instance()->GetUserWallet().Get(Wallet::Trophies);
    Backend::Instance().Post("/trophies/update", TrophyUpdate{ .displayName = GetDisplayName(), .Trophies = trophies },
                             WhileAlive(*this, [this, trophies, onDone = std::move(onDone)](const BackendAnswer& answer) {
                                 TakeTrophyBoard(answer);
                                 if (m_MultiplayerLeaderBoardData.success && GameManager::Instance())
                                 {
                                     GameManager::Instance()->GetUserProfile().lastUpdatedTrophies = trophies;
                                     GameManager::Instance()->SaveUserProfileData();
                                 }
                                 Answer(onDone, m_MultiplayerLeaderBoardData.success);
                             }));
}

void Leagues::GetAllLiveEventData(std::function<void(const std::vector<LiveEventData>& events)> onDone)
{
    Backend::Instance().Get("/live-events", [onDone = std::move(onDone)](const BackendAnswer& answer) {
        onDone(answer.Read<LiveEvents>().value_or(LiveEvents()).events);
    });
}
