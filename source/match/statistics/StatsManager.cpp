/*
 * Gathers the graph data of a match from its events into one document. While a ball is live, its
 * release, the stroke and the first touch by a fielder fill two pending records,
 * HawkEyeCellInfoLocal and m_Shot. Scoring the ball takes both out, adds the result and files
 * them. Handlers only mark the document as changed, and the late frame writes it. When a match or
 * an innings begins or restarts, the data is fitted to the score again.
 */
#include "match/statistics/StatsManager.h"

#include "data/saves/GamePrefsManager.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "match/ball/Ball.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchSave.h"
#include "match/statistics/BallTracks.h"

REFLECT(StatsManager)
{}

namespace
{
constexpr int OversBetweenPartnershipGraphs = 5;
constexpr int OversBetweenManhattans        = 3;

// Null in a replay, which must not change the statistics.
const Ball* FindLiveBall()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play && !play->GetIsReplay() ? play->GetBallController() : nullptr;
}
}

void StatsManager::OnCreate()
{
    s_Instance          = this;
    MatchEvents& events = MatchEvents::Get();
    events.onMatchBegun.Add(this, &StatsManager::InitializeStats);
    events.onInningsBegun.Add(this, &StatsManager::FitToBook);
    events.onInningsRestart.Add(this, &StatsManager::ResetStatForRestart);
    events.onActorsPlaced.Add(*this, [this] { m_IsBallInPlay = false; });
    events.onRunUp.Add(*this, [this] { m_IsBallInPlay = true; });
    events.onBallReleased.Add(this, &StatsManager::OnBallReleased);
    events.onBallPlayed.Add(this, &StatsManager::OnBallPlayed);
    events.onBallTaken.Add(this, &StatsManager::OnBallTaken);
    events.onBallScored.Add(this, &StatsManager::OnBallScored);
    events.onMatchEnded.Add(*this, [this](const Settlement&) { ResetStat(); });
}

void StatsManager::InitializeStats(const MatchInfo& match)
{
    // Nothing of an earlier match may remain if no save is loaded below.
    m_Document = {};
    m_IsTest   = match.laws.isTest;
    m_IsSaved  = GamePlayController::Instance()->GetFlow().GetIsSaved();

    GamePrefsManager& saves = GamePrefsManager::Instance();
    // Without a ball or a run the match has only just begun, and any older document stays unread.
    if (m_IsSaved && (match.getTotalBallsBowled() > 0 || match.GetInnings().TotalRuns > 0))
    {
        // A save that can't be loaded becomes an empty document, which FitToBook then fills to
        // match the score.
        if (m_IsTest)
            m_Document = saves.Load<_Stats_Pref_Test_>(GetMatchDocument()).value_or(_Stats_Pref_Test_{});
        else
            static_cast<StatisticsPrefs&>(m_Document) =
                saves.Load<StatisticsPrefs>(GetMatchDocument()).value_or(StatisticsPrefs{});
    }
    FitToBook(match);
}

void StatsManager::FitToBook(const MatchInfo& match)
{
    for (int innings = 0; innings < static_cast<int>(match.inningsData.size()); ++innings)
        GetInnings(innings).FitToBook(match, innings, Random::Other());
    // With no legal ball in this innings yet, an over left from the previous innings mustn't show
    // up in it.
    if (match.GetInnings().TeamBallsFaced == 0)
        m_Document.HawkEyeDataOver = {};
    m_HasChanged = true;
}

void StatsManager::ResetStatForRestart(const MatchInfo& match)
{
    // Only the current innings is emptied; the earlier ones keep their data.
    GetInnings(match.currentInningsIndex).Clear();
    m_Document.HawkEyeDataOver = {};
    FitToBook(match);  // a challenge begins during an innings
}

// The graphs of a finished match can still be opened, but its saved statistics aren't needed any more.
void StatsManager::ResetStat()
{
    // Clearing m_IsSaved also stops SaveStatsPrefs, so a change still pending in this frame can't
    // write the document again after it was deleted.
    if (!std::exchange(m_IsSaved, false))
        return;
    if (m_IsTest)
        GamePrefsManager::Instance().Delete<_Stats_Pref_Test_>(GetMatchDocument());
    else
        GamePrefsManager::Instance().Delete<StatisticsPrefs>(GetMatchDocument());
}

// Saves once a frame at most, because auto-play scores hundreds of balls in one.
void StatsManager::SaveStatsPrefs()
{
    if (!std::exchange(m_HasChanged, false) || !m_IsSaved)
        return;
    // In limited overs only the base part is written. The third and fourth innings of a super over
    // aren't in the save, and FitToBook makes them up after loading.
    if (m_IsTest)
        GamePrefsManager::Instance().Save<_Stats_Pref_Test_>(m_Document, GetMatchDocument());
    else
        GamePrefsManager::Instance().Save<StatisticsPrefs>(m_Document, GetMatchDocument());
}

void StatsManager::OnBallReleased()
{
    const Ball* ball = FindLiveBall();
    if (!ball)
        return;
    HawkEyeCellInfoLocal = MakeHawkEyeData(ball->GetDelivery());
    // A ball that wasn't booked leaves its shot behind, and that mustn't be credited to this
    // delivery.
    m_Shot.reset();
}

void StatsManager::OnBallPlayed(const BallPlayed& played)
{
    const Ball* ball = FindLiveBall();
    // Only the first contact with the bat starts a shot. Once m_Shot is set, later contacts are
    // ignored, and an empty path has no first point to read.
    if (!ball || m_Shot || played.isOffBody || ball->GetPath().GetIsEmpty())
        return;
    const SimulatedBallData& start = ball->GetPath().GetPoints().front();
    m_Shot = WagonWheelData{ .ballInitialPosition = Vector3(start.pos), .ballInitialVelocity = Vector3(start.vel) };
}

void StatsManager::OnBallTaken(const BallFielded& taken)
{
    // Zero means that no fielder has met the ball yet, so a later touch doesn't move the point.
    if (FindLiveBall() && m_Shot && m_Shot->ballFilderInteractionPoint == Zero)
        m_Shot->ballFilderInteractionPoint = taken.place;
}

void StatsManager::OnBallScored(const BallScored& ball)
{
    const GamePlayController* play = GamePlayController::Instance();
    // The match is compared by address: a ball of another MatchInfo object leaves these statistics
    // alone.
    if (!play || play->GetMatchInfo() != &ball.match || !ball.outcome.GetIsBooked())
        return;
    // The struct is a local, but it holds references, so these calls write straight into
    // m_Document.
    InningsStatistics innings = GetInnings(ball.match.currentInningsIndex);
    innings.setPartnerShipData(ball);
    innings.setManhattanData(ball);
    setWagonWheelDataScore(ball);
    setHawkEyeDataScore(ball);
    m_HasChanged = true;
}

void StatsManager::setWagonWheelDataScore(const BallScored& ball)
{
    // Taken out before the early return, so that a shot without runs is dropped too and can't
    // reach the next ball.
    const std::optional<WagonWheelData> played = std::exchange(m_Shot, std::nullopt);
    if (ball.runsOffBat == 0)
        return;
    // A simulated ball has no path, and a played one may have no recorded contact. Both get an
    // invented shot that suits the runs.
    WagonWheelData shot  = played && !ball.isSimulated ? *played : MakeUpShot(ball.runsOffBat, Random::Other());
    // The innings already includes this ball, so the first legal one is number 1. A no-ball hit
    // right after it gets 1 as well, because extras don't raise the count.
    shot.ballNumber      = ball.match.GetInnings().TeamBallsFaced;
    shot.runsScored      = ball.runsOffBat;
    shot.isBoundary      = ball.outcome.isBoundary;
    shot.battingPlayerID = ball.strikerId;
    for (const BatsmanStats& batsman : ball.match.GetBatsmen(ball.match.currentInningsIndex))
        if (batsman.ID == ball.strikerId)
            shot.battingPosition = batsman.battingOrder;
    GetInnings(ball.match.currentInningsIndex).wagonWheel.push_back(shot);
}

void StatsManager::setHawkEyeDataScore(const BallScored& ball)
{
    HawkEyeOver& over     = m_Document.HawkEyeDataOver;
    const bool   isExtra  = ball.outcome.isWideBall || ball.outcome.isNoBall;
    // The legal balls of this over before this one. A legal ball is already in the count: at 13,
    // (13 - 1) % 6 = 0, the first ball of the third over. A wide at 13 isn't, so 13 % 6 = 1: one
    // ball came before it.
    const int    before   = (ball.match.GetInnings().TeamBallsFaced - (isExtra ? 0 : 1)) % BallsPerOver;
    HawkEyeData  delivery = std::exchange(HawkEyeCellInfoLocal, {});
    if (before == 0 || ball.isSimulated)  // after auto-play, the deliveries of an earlier over mustn't be shown for this one
        over = {};
    if (ball.isSimulated)
        return;

    delivery.runsScored     = ball.outcome.runs;
    delivery.isWicketFallen = ball.dismissedId >= 0;
    // Legal balls fill slots 0 to 5: with before = 3 the ball goes into slot 3 as number 4. An
    // extra that cost runs takes the first of slots 6 and 7 whose bowlerType is still 0, and a
    // third one is dropped.
    if (!isExtra)
    {
        delivery.ballNumber                    = before + 1;
        over[static_cast<std::size_t>(before)] = delivery;
    }
    else if (const auto free = std::ranges::find(over.begin() + BallsPerOver, over.end(), 0, &HawkEyeData::bowlerType);
             free != over.end() && delivery.runsScored > 0)
        *free = delivery;
}

int StatsManager::getRunsPerOver(int CurrentOver, int Innings)
{
    int runs = 0;
    // CurrentOver itself is included: overs of 4, 10 and 6 runs give 14 for over 2.
    for (const ManhattanData& over : GetManhattan(Innings))
        runs += over.overNumber <= CurrentOver ? over.runsScored : 0;
    return runs;
}

bool StatsManager::canShowPartnership(const MatchInfo& match) const
{
    // Only whole overs count: 30 balls make 5, and 5 % 5 = 0. The same holds for 31 to 35 balls,
    // so the answer is only meaningful when an over has just ended.
    return match.GetInnings().TeamBallsFaced / BallsPerOver % OversBetweenPartnershipGraphs == 0;
}

bool StatsManager::canShowManhattan(const MatchInfo& match) const
{
    return !match.laws.isTest && match.GetInnings().TeamBallsFaced / BallsPerOver % OversBetweenManhattans == 0;
}

bool StatsManager::canShowHawkEye() const
{
    // Each of the six regular slots needs a tracked delivery. Auto-play empties the over, so one
    // that was partly simulated fails here. The two slots for extras may stay empty.
    return std::ranges::all_of(std::span(GetHawkEyeOver()).first(BallsPerOver),
                               [](const HawkEyeData& ball) { return ball.ballNumber > 0 && ball.bowlerType != 0; });
}

partnerShipData GetCurrentStand(const MatchInfo& match)
{
    StatsManager* statistics = StatsManager::Instance();
    if (!statistics)
        return {};
    const Partnerships& stands = statistics->GetPartnerships(match.currentInningsIndex);
    // The wickets that have fallen are the index of the stand: after 3 wickets it is slot 3. With
    // 10 down the index would pass the end, so the last stand, slot 9, is returned.
    return stands[std::min(static_cast<std::size_t>(match.GetInnings().TeamWickets), stands.size() - 1)];
}
