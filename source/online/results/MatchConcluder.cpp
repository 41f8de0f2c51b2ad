#include "online/results/MatchConcluder.h"

#include "core/events/EventManager.h"
#include "core/events/Toasts.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Ui.h"
#include "match/ball/Ball.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/Settlement.h"
#include "online/backend/Backend.h"
#include "online/cloud/CloudSave.h"
#include "online/leagues/Leagues.h"
#include "online/results/MultiplayerMatchResult.h"
#include "online/results/MultiplayerStatsData.h"
#include "online/session/MLManager.h"
#include "online/session/MLUserData.h"
#include "online/session/OnlineScreens.h"
#include "online/tours/EntryFees.h"
#include "online/tours/ToursData.h"
#include "presentation/adverts/MatchAdverts.h"
#include "presentation/screens/MatchReports.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/CommonUIHandler.h"
#include "ui/notices/ServerNotificationView.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

using Orvel::UI::ServerNotificationView;

namespace
{
constexpr float SecondsForVerdict  = 10;
constexpr float SecondsBetweenAsks = 2;
constexpr float LongestFrame       = 1;  // online, the time counts for which the game was stopped, but then it hasn't asked yet

// POST /matches/verdict
struct VerdictRequest
{
    std::string match;
};

struct VerdictAnswer
{
    int  verdict    = static_cast<int>(Protocol::Verdict::Pending);
    bool isCounted  = true;
    int  mpRewarded = 0, mcRewarded = 0;
    int  mchPlayed2P = 0;
};

void AskServer(const std::string& match, std::function<void(const std::optional<OnlineOutcome>&)> onVerdict)
{
    Backend::Instance().Post(
        "/matches/verdict", VerdictRequest{ match }, [onVerdict = std::move(onVerdict)](const BackendAnswer& answer) {
            const auto verdict = answer.Read<VerdictAnswer>();
            if (!GameManager::Instance())
                return;
            auto outcome =
                verdict ? GetOutcome(static_cast<Protocol::Verdict>(verdict->verdict), verdict->mpRewarded, verdict->mcRewarded)
                        : std::nullopt;
            if (outcome)
            {
                outcome->roomMatches = verdict->mchPlayed2P;
                outcome->isCounted   = verdict->isCounted;
            }
            onVerdict(outcome);
        });
}
}

REFLECT(VerdictRequest)
{
    FIELD(match);
}
REFLECT(VerdictAnswer)
{
    FIELD(verdict);
    FIELD(isCounted);
    FIELD(mpRewarded);
    FIELD(mcRewarded);
    FIELD(mchPlayed2P);
}
REFLECT(MatchConcluder)
{}

namespace
{
void ReportEnd(const MatchInfo& match, MatchResult result)
{
    ReportMatchEnd(match, GetFinalResult(match),
                   result == MatchResult::Won    ? "You Won"
                   : result == MatchResult::Lose ? "You Lose"
                                                 : "Match Draw");
}

void ReportReward(const OnlineSummary& summary)
{
    const OnlineStake&           stake = summary.stake;
    const TourData*              tour  = ToursData::Instance().Find(stake.tour, stake.isFriendly);
    AnalyticsEvent::OnlineStakes stakes{ .tour = stake.tour + 1, .wager = stake.coins };
    if (tour)
    {
        stakes.rewardMultiplier = stake.overs == 2 ? tour->rewardMultiplier : tour->fiveOverRewardMultiplier;
        stakes.winTrophies      = tour->winReward;
        stakes.lossTrophies     = tour->lossReward;
    }
    AnalyticsEvent::Instance().MultiplayerReward(summary.outcome.result, stakes);
}

void ReportResult(MatchResult result)
{
    using enum AnalyticsEvent::OnlineStep;
    AnalyticsEvent::Instance().ReportOnlineStep(Result, result == MatchResult::Won    ? "win"
                                                        : result == MatchResult::Lose ? "loss"
                                                                                      : "draw");
    AnalyticsEvent::Instance().ReportOnlineStep(End, "");
}

void TellBoards(OnlineSummary& summary)
{
    const OnlineOutcome& outcome = summary.outcome;
    const UserProfile&   profile = GameManager::Instance()->GetUserProfile();
    Leagues&             leagues = Leagues::Instance();
    if (profile.userWallet.Get(Wallet::Trophies) != profile.lastUpdatedTrophies)
        leagues.UpdateMultiplayerLeaderBoardData();
    // A player who gives up gets no points.
    if (!outcome.isCounted || outcome.result == MatchResult::None || outcome.leaver == OnlineOutcome::Leaver::Player)
        return;
    summary.isLeagueClosed = !leagues.GetTakesPoints();
    if (summary.isLeagueClosed)
        return;
    summary.leagueScore = leagues.GetMPRankLBScore(outcome.result, summary.stake.tour, summary.stake.overs);
    leagues.SubmitScore(summary.leagueScore, false);
}
}

std::optional<OnlineSummary> SettleOnlineMatch(const OnlineStake& stake, const OnlineOutcome& outcome)
{
    const auto reward = Stakes::Settle(stake.match, outcome);
    if (!reward)
        return std::nullopt;
    OnlineSummary summary{ outcome, *reward, stake };
    MultiplayerStatsData::CountEnd(stake, outcome.result);
    ReportReward(summary);
    // Leagues are for one against one, and friends could arrange their results.
    if (!stake.isFriendly && !stake.hasPartners)
        TellBoards(summary);
    CloudSave::Instance().UploadNow([](CloudSave::Outcome) {});  // another device would settle the match again
    return summary;
}

namespace
{
// What the match has brought to the player's wallets: "1,200 COINS, 250 MC"
std::string ListMoney(const OnlineReward& reward)
{
    std::string list;
    for (const auto& [amount, unit] : { std::pair(reward.coins, "COINS"), { reward.mp, "MP" }, { reward.mc, "MC" } })
        if (amount > 0)
            list += fmt::format("{}+{} {}", list.empty() ? "" : ", ", FormatAmount(amount), unit);
    return list;
}

void SettleLeftMatch(const OnlineStake& stake, const OnlineOutcome& outcome)
{
    const auto summary = SettleOnlineMatch(stake, outcome);
    if (!summary)
        return;
    const std::string_view result = outcome.result == MatchResult::Won    ? "YOU WON THE MATCH YOU LEFT"
                                    : outcome.result == MatchResult::Lose ? "YOU LOST THE MATCH YOU LEFT"
                                    : outcome.result == MatchResult::Draw ? "THE MATCH YOU LEFT WAS DRAWN"
                                                                          : "THE MATCH YOU LEFT HAS NO RESULT";
    const std::string      money  = ListMoney(summary->reward);
    Toasts::Raise(money.empty() ? std::string(result) : fmt::format("{}: {}", result, money));
}
}

void SettleLeftMatches(const std::function<void()>& onWaitingMatchEnded)
{
    if (GamePlayController::Instance())
        return;
    // Others wait for the player to sign in again. Otherwise he could sign out to get back what he has lost.
    const Account*           user = Accounts::Instance().GetUser();
    std::vector<OnlineStake> own  = Stakes::ListOpen();
    std::erase_if(own,
                  [user](const OnlineStake& stake) { return !stake.account.empty() && (!user || stake.account != user->id); });
    // The player's other device may already have settled the match that waits here.
    const std::string waiting = LoadSession().value_or(MLUserData()).match;
    if (!waiting.empty() && std::ranges::find(own, waiting, &OnlineStake::match) == own.end())
        own.push_back({ .match = waiting });
    for (const OnlineStake& stake : own)
        AskServer(stake.match, [=](const std::optional<OnlineOutcome>& outcome) {
            if (!outcome)
                return;
            SettleLeftMatch(stake, *outcome);
            if (stake.match != waiting)
                return;
            DeleteSession();
            if (onWaitingMatchEnded)
                onWaitingMatchEnded();
        });
}

void MatchConcluder::Join(GamePlayController& play)
{
    m_Play             = &play;
    m_HasBegunInLeague = Leagues::Instance().GetTakesPoints();
    m_LongestSix = GameManager::Instance()->GetUserProfile().onlineStake.figures.longestSix;  // before the game was closed
    MLManager::Instance().GetEvents().onEvent.Add(this, &MatchConcluder::OnEvent);
    EventManager::StartListening(GameEvents::SHOW_MULTIPLAYER_GRATIFICATION, this, &MatchConcluder::ShowGratification);
    EventManager::StartListening(GameEvents::ON_MATCH_FORFIT, this, &MatchConcluder::FofeitGame);
    EventManager::StartListening(GameEvents::ON_EVERY_THIRD_BALL_ENDED, this, &MatchConcluder::ReportScore);
    // Earlier than the others, which may leave the room
    MatchEvents::Get().onMatchEnded.Add(*this, [this](const Settlement& settlement) { OnMatchEnded(settlement); });
    MatchEvents::Get().onBoundary.Add(this, &MatchConcluder::OnBoundary);
    // From the first ball on, a match also counts for a player who closes the game and doesn't come back.
    MatchEvents::Get().onBallArmed.Add(*this, [this] {
        if (GameManager::Instance()->GetUserProfile().onlineStake.figures.match == Defines::MatchType::NORMAL)
            KeepFigures();
    });
    play.GetStages().Add(Stage::MatchEnd, *this, [this](Resume resume) {
        ShowGratification();
        resume();
    });
}

void MatchConcluder::OnDestroy()
{
    if (MLManager::IsIntanceCreated())
        MLManager::Instance().GetEvents().onEvent.RemoveAll(this);
}

void MatchConcluder::OnEvent(const RoomEvent& event)
{
    // Only accepted from the server, because players could send anything.
    if (event.sender == 0 && event.code == MLEventCodes::kUpdatedMLDataRecieved && !m_Verdict)
        if (const auto verdict = ReadVerdict(event.payload, MLManager::Instance().GetClient().GetUser()))
        {
            m_Verdict = verdict;
            Toasts::Raise("Match Ended", true);
        }
}

void MatchConcluder::OnMatchEnded(const Settlement& settlement)
{
    const int room = GameManager::Instance()->GetUserProfile().onlineStake.roomType;
    m_Local        = { .result = settlement.userResult };
    m_Claim        = GetClaim(settlement.result, m_Play.Get()->GetMatchInfo()->userTeam, room);
    MLManager::Instance().GetClient().SetPlayerProperties({ { Protocol::Property::MatchResult, m_Claim } });
    KeepFigures();
}

// With the stake, because the game may be closed before the verdict arrives.
void MatchConcluder::KeepFigures()
{
    GameManager&     game  = *GameManager::Instance();
    const MatchInfo* match = m_Play.Get()->GetMatchInfo();
    if (!match || !Stakes::GetIsOpen())
        return;
    game.GetUserProfile().onlineStake.figures = MultiplayerStatsData::ReadFigures(game.GetMatchType(), *match, m_LongestSix);
    game.SaveUserProfileData();
}

// If the line is lost, the claim and perhaps the last ball don't reach the others, who would then win because this player seems
// absent. They can get that ball only from devices that are still connected. So this device stays until all have seen the end,
// and a while longer for the verdict.
bool MatchConcluder::GetIsAnybodyAway(float seconds)
{
    MLManager&        session = MLManager::Instance();
    const RoomClient& client  = session.GetClient();
    if (m_Claim.empty() || session.GetIsConcluded())
        return false;
    if (client.GetState() != RoomClient::State::InRoom ||
        std::ranges::any_of(session.GetRemotePlayers(), [&client](const auto& remote) {
            return remote.second.state != MLState::kGameEnd && client.GetRoom().FindUser(remote.first);
        }))
        return (m_AwaySeconds += seconds) < session.GetPatience().GetLastBall();
    if (std::exchange(m_AwaySeconds, 0.0f) > 0)
    {
        session.GetClient().SetPlayerProperties({ { Protocol::Property::MatchResult, m_Claim } });
        m_SecondsLeft = SecondsForVerdict;
    }
    return false;
}

void MatchConcluder::OnBoundary(int runs)
{
    const GamePlayController& play  = *m_Play.Get();
    const MatchInfo*          match = play.GetMatchInfo();
    if (runs != 6 || play.GetIsReplay() || !match || !match->GetIsUserBatting())
        return;
    if (const SimulatedBallData* bounce = play.GetBallController()->GetPath().GetFirstBounce())
        m_LongestSix = std::max(m_LongestSix, static_cast<float>(std::hypot(bounce->pos.x, bounce->pos.z)));
    KeepFigures();
}

void MatchConcluder::ReportScore()
{
    if (const MatchInfo* match = m_Play ? m_Play.Get()->GetMatchInfo() : nullptr; match && !m_Play.Get()->GetIsReplay())
        MLManager::Instance().GetClient().SetPlayerProperties(
            { { "MatchStatistics",
                WriteJson(MatchStatisticsData{
                    {}, match->getTeamRuns(match->userTeam), match->GetTeamWicketsTaken(match->userTeam) }) } });
}

void MatchConcluder::FofeitGame()
{
    m_IsForfeitUnheard = MLManager::Instance().GetClient().GetState() != RoomClient::State::InRoom;
    MLManager::Instance().Forfeit(false);
}

void MatchConcluder::ShowGratification()
{
    if (m_Step != Step::Play)
        return;
    const GameManager& game = *GameManager::Instance();
    if (game.isGameForfeited)
    {
        m_Local = { game.UserMatchResult, game.UserMatchResult == MatchResult::Won ? OnlineOutcome::Leaver::Opponent
                                                                                   : OnlineOutcome::Leaver::Player };
        KeepFigures();
        MatchAdverts::OnMatchEnd([] {});
    }
    m_Step         = Step::Wait;
    m_SecondsLeft  = SecondsForVerdict;
    m_SecondsToAsk = SecondsBetweenAsks;
    if (!m_Verdict)
        ShowProgress();
}

// First what has ended the match, if a side has given up.
void MatchConcluder::ShowProgress()
{
    constexpr float SecondsOfOwnForfeit = 2, SecondsOfOpponents = 5;

    const float      seconds = SecondsForVerdict - m_SecondsLeft;
    std::string_view words   = ServerNotificationView::CONCLUDING_MATCH;
    if (m_Local.leaver == OnlineOutcome::Leaver::Opponent && seconds < SecondsOfOpponents)
        words = ServerNotificationView::OPPONENT_FOFEITED;
    else if (m_Local.leaver == OnlineOutcome::Leaver::Player && seconds < SecondsOfOwnForfeit)
        words = m_IsForfeitUnheard ? ServerNotificationView::UNABLE_TO_FORFIET : ServerNotificationView::FORFEITING_MATCH;
    if (std::exchange(m_Progress, words) != words)
        CommonUIHandler::Instance().SetMLInfoActive(true, std::string(words), true);
}

void MatchConcluder::OnFrame()
{
    const float seconds = MLManager::Instance().GetRealSeconds();
    const bool  isAway  = GetIsAnybodyAway(seconds);
    // A player who has left the result screen sees the verdict in the multiplayer home.
    const bool  isAwaited =
        m_Step == Step::Wait || (m_Step == Step::Shown && ResuableUIContainer::GetIsShown<MultiplayerMatchResult>());
    if (!isAwaited)
        return;
    m_SecondsLeft -= isAway ? 0 : std::min(seconds, LongestFrame);
    if (m_Verdict || (m_Step == Step::Wait && m_SecondsLeft < 0))
        return Conclude();
    if (m_Step == Step::Wait)
        ShowProgress();
    m_SecondsToAsk -= seconds;
    if (m_SecondsToAsk < 0)
        AskForVerdict();
}

// Used if the line is lost, because the server's event can't arrive then.
void MatchConcluder::AskForVerdict()
{
    m_SecondsToAsk = SecondsBetweenAsks;
    if (Stakes::GetIsOpen())
        AskServer(GameManager::Instance()->GetUserProfile().onlineStake.match,
                  [concluder = Handle<MatchConcluder>(this)](const std::optional<OnlineOutcome>& outcome) {
                      if (outcome && concluder)
                          concluder.Get()->m_Verdict = outcome;
                  });
}

void MatchConcluder::Conclude()
{
    GameManager&        game    = *GameManager::Instance();
    const OnlineOutcome outcome = m_Verdict.value_or(m_Local);
    const OnlineStake   stake   = game.GetUserProfile().onlineStake;
    game.UserMatchResult        = outcome.result;
    OnlineSummary summary{ .outcome = outcome, .stake = stake, .isJudged = m_Verdict.has_value() };
    if (m_Verdict)
        summary = SettleOnlineMatch(stake, outcome).value_or(summary);
    summary.isLeagueClosed &= m_HasBegunInLeague;

    ResuableUIContainer::Hide<Orvel::UI::InGameMessageView>();  // it would cover the line that says who won
    const Step before = std::exchange(m_Step, m_Verdict ? Step::Settled : Step::Shown);
    if (before == Step::Shown)
        return ResuableUIContainer::Get<MultiplayerMatchResult>()->UpdateView(summary);
    if (const MatchInfo* match = m_Play.Get()->GetMatchInfo())
        ReportEnd(*match, outcome.result);
    ReportResult(outcome.result);
    MLManager::Instance().ConcludeGame();
    CommonUIHandler::Instance().SetMLInfoActive(false);
    Ui::Get().focus.SetTakesKeys(true);  // the match may have ended before its first ball, when play keeps them
    if (game.GetMatchTerms().GetHasPartners())
        OnlineScreens::ShowResultWithPartners(m_Verdict ? &summary : nullptr);
    else
        ResuableUIContainer::Show<MultiplayerMatchResult>()->UpdateView(summary);
}
