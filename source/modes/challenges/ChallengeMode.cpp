/*
 * Plays a challenge from a stored position in a match and pays for the stars won. The constructor
 * loads the challenge, its start and the saved progress, and the tracker writes into this same
 * m_Progress, which is saved as the match goes on. PrepareMatch or PrepareRestart sets up the
 * position and begins the count, OnBallScored keeps it up to date, and Judge turns it into a
 * verdict. Settle has to run before SaveProgress, because it sets the m_Stars that SaveProgress
 * stores.
 */
#include "modes/challenges/ChallengeMode.h"

#include "core/defines/AdPlacement.h"
#include "core/defines/Constants.h"
#include "data/tables/GameDataReader.h"
#include "economy/store/PurchaseManager.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/Settlement.h"
#include "modes/challenges/ChallengeStart.h"
#include "modes/challenges/UIBuyEnergyView.h"
#include "modes/challenges/UserChallengePrefs.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "user/manager/GameManager.h"
#include "user/profile/ChallengeEnergy.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

namespace
{
const bool s_IsChallengeRegistered =
    RegisterMatchMode(Defines::GameMode::CHALLENGE_MODE, [] { return std::make_unique<ChallengeMode>(); });

// Empty if new challenges have come while the match was loading, and this one isn't among them.
ChallengeData GetCurrentChallenge()
{
    const int            number = GameManager::Instance()->GetMatchKind().currentChallengeNumber;
    const ChallengeData* chosen = GameDataReader::Instance().GetChallengeDataWithNumber(number);
    if (chosen)
        return *chosen;
    Log::Error(fmt::format("There is no challenge {}, so there is no match.", number));
    return {};
}

// Looks the controller up at the time of the call, because the callback of a video runs later,
// when the match may be gone.
void Restart()
{
    if (GamePlayController* play = GamePlayController::Instance())
        play->RestartMatch();
}

// The coins for a result with so many stars.
int GetCoins(const ChallengeData& challenge, int stars)
{
    // Each entry is the total for that result, not the extra for one star, so GetChallengeRewards
    // has to take differences. Clamping keeps other counts inside the array.
    const int coins[]{ 0, challenge.Star_1_Reward_Coins, challenge.Star_2_Reward_Coins, challenge.Star_3_Reward_Coins };
    return coins[std::clamp(stars, 0, 3)];
}

int GetXP(const ChallengeData& challenge, int stars)
{
    const int xp[]{ 0, challenge.Star_1_Reward_XP, challenge.Star_2_Reward_XP, challenge.Star_3_Reward_XP };
    return xp[std::clamp(stars, 0, 3)];
}

// The profile remembers the keys of what was paid, so they are saved together with the rewards.
std::string GetStarKey(const ChallengeData& challenge, int star)
{
    // The text is what the profile stores, such as "challenge/7/star/2". With another format,
    // stars that were paid before would count as unpaid.
    return fmt::format("challenge/{}/star/{}", challenge.ChallengeNo, star);
}

std::string GetMilestoneKey(const ChallengeData& challenge)
{
    return fmt::format("challenge/{}/milestone", challenge.ChallengeNo);
}

// Adds a key for each star up to the result, so a win with three stars also closes the first two.
// Keys that the profile already has aren't added again.
void MarkAsPaid(const ChallengeData& challenge, int stars)
{
    std::vector<std::string> keys;
    for (int star = 1; star <= stars; ++star)
        keys.push_back(GetStarKey(challenge, star));
    if (challenge.MilestoneRewards > 0)  // an update may bring one later
        keys.push_back(GetMilestoneKey(challenge));
    std::vector<std::string>& given = GameManager::Instance()->GetUserProfile().grantedKeys;
    for (const std::string& key : keys)
        if (std::ranges::count(given, key) == 0)
            given.push_back(key);
}
}

// Adds up the steps between neighbouring totals for the stars without a key. With totals of 100,
// 250 and 500 coins and the first star paid earlier, three stars bring 150 + 250 = 400. The
// tickets of the milestone don't depend on the number of stars.
std::vector<ItemAttributes> GetChallengeRewards(const ChallengeData& challenge, int stars)
{
    const PurchaseManager& store = PurchaseManager::Instance();
    int                    coins = 0, xp = 0;
    for (int star = 1; star <= stars; ++star)
        if (!store.GetWasGiven(GetStarKey(challenge, star)))
        {
            coins += GetCoins(challenge, star) - GetCoins(challenge, star - 1);
            xp += GetXP(challenge, star) - GetXP(challenge, star - 1);
        }
    const int tickets = store.GetWasGiven(GetMilestoneKey(challenge)) ? 0 : challenge.MilestoneRewards;

    std::vector<ItemAttributes> rewards;
    for (const auto& [currency, amount] :
         { std::pair(Wallet::Coins, coins), std::pair(Wallet::XP, xp), std::pair(Wallet::Tickets, tickets) })
        if (amount > 0)
            rewards.push_back(MakeCurrency(currency, amount));
    return rewards;
}

ChallengeMode* FindChallengeMode()
{
    GamePlayController* play = GamePlayController::Instance();
    return play ? dynamic_cast<ChallengeMode*>(&play->GetMode()) : nullptr;
}

// The order of the members matters: the start and the progress are loaded by the number in
// m_Challenge, and the tracker is built from all three. Without a number above 0 the start stays
// empty.
ChallengeMode::ChallengeMode()
    : m_Challenge(GetCurrentChallenge())
    , m_Start(m_Challenge.ChallengeNo > 0 ? LoadChallengeMatch(m_Challenge) : ChallengeMatchData())
    , m_Progress(LoadChallengeProgress(m_Challenge.ChallengeNo))
    , m_Tracker(m_Challenge, m_Start, m_Progress)
{}

// No screens or scenes between the last ball and the result.
ModeFeatures ChallengeMode::GetFeatures() const
{
    // The tracker covers the time from the deciding ball until SaveProgress clears
    // isChallengeInProgress.
    const bool isOver = !m_Progress.isChallengeInProgress || m_Tracker.GetIsDecided();
    return { .hasToss          = false,
             .hasReplays       = !isOver,
             .hasScenes        = !isOver,
             .hasWicketScenes  = false,
             .hasPlayerScenes  = false,
             .hasFillUpScenes  = false,
             .hasTransitions   = false,
             .hasDrinks        = false,
             .hasOverEndGraphs = false,
             .hasScoreCards    = !isOver,
             .hasResultScreen  = false,
             .hasMatchRewards  = false,
             .hasAutoPlay      = false };
}

MatchSetup ChallengeMode::GetSetup(const MatchTerms&) const
{
    const GameDataReader& tables = GameDataReader::Instance();
    return MakeMatchSetup(m_Start, tables.LoadPlayerDetails(m_Start.settings.UserTeam, false),
                          tables.LoadPlayerDetails(m_Start.settings.OpponenetTeam, false));
}

void ChallengeMode::PrepareMatch(MatchInfo& match)
{
    PlaceChallenge(match, m_Start, Random::Play());
    m_Tracker.Begin();
    SaveChallengeProgress(m_Challenge.ChallengeNo, m_Progress);
}

void ChallengeMode::PrepareRestart(MatchInfo& match)
{
    // Saves of older versions may be in the innings that came after the challenge.
    if (match.GetIsUserBatting() != m_Start.settings.isUserBatting)
    {
        // The innings of the start is the last one stored: index 1 in a chase, otherwise 0.
        // PlaceCurrentInnings needs it restarted first.
        match.currentInningsIndex = static_cast<int>(m_Start.innings.size()) - 1;
        RestartInnings(match, Random::Play());
    }
    PlaceCurrentInnings(match, m_Start);
    // Begin overwrites the whole progress except the highest stars, so the new count is taken
    // before it and put back afterwards.
    const int restarts = m_Progress.restarts + 1;
    m_Tracker.Begin();
    m_Progress.restarts = restarts;
    SaveChallengeProgress(m_Challenge.ChallengeNo, m_Progress);
    CountChallengeAttempt(m_Challenge.ChallengeNo);
    UIBuyEnergyView::OnChallengeBegun();
}

// The match only restarts once the player has paid.
bool ChallengeMode::AskForRestart()
{
    if (GetIsRestartForVideo())
        VYIronSourceManager::Instance().ShowRewardedVideo(
            ToText(AdPlacement::QM_Restart), [](const RewardedVideoPlacement&) { Restart(); },
            &VYIronSourceManager::OnDelayedAdAvalabilityStatus);
    else if (ChallengeEnergy::Instance().GetCanSpend(Defines::kEneryFeesForRestart))
    {
        Restart();
        std::ignore = ChallengeEnergy::Instance().Change(-Defines::kEneryFeesForRestart);
    }
    else
        UIBuyEnergyView::Offer(false);
    // True whichever way was taken, even if the player has only been offered energy.
    return true;
}

void ChallengeMode::OnBallScored(MatchInfo& match, const BallOutcome&)
{
    m_Tracker.OnBallScored(match);
    SaveChallengeProgress(m_Challenge.ChallengeNo, m_Progress);
}

FinalResult ChallengeMode::Judge(const MatchInfo& match) const
{
    // Uses the present state of the match, so that simulated balls count too.
    ChallengeProgress         progress = m_Progress;
    // Works on a copy, so judging leaves m_Progress alone. Counting the same ball twice changes
    // nothing: totals are measured from the start, and the partnership adds only what is new.
    ChallengeObjectiveTracker tracker(m_Challenge, m_Start, progress);
    tracker.OnBallScored(match);
    // Comes before GetIsDecided, which is true for a win as well. A ball that completes the
    // objectives wins even if it also ends the innings.
    if (tracker.isCurrentObjectivesAchieved())
        return { Verdict::WonByWickets, match.userTeam, 0 };
    // A match that ends without the objectives is lost, whoever has won it on runs.
    if (tracker.GetIsDecided() || GetFinalResult(match).verdict != Verdict::Undecided)
        return { Verdict::WonByRuns, match.opponentTeam, 0 };
    return {};
}

void ChallengeMode::Settle(const MatchInfo& match, Settlement& settlement)
{
    m_Tracker.OnBallScored(match);
    m_Stars = 0;
    if (settlement.userResult != MatchResult::Won)
        return;
    // A win brings at least one star, even if the points miss the first threshold.
    m_Stars = std::max(m_Tracker.GetStarsScoredInCurrChallenge(GameDataReader::Instance().GetChallengePointsReference()), 1);
    // Worked out before MarkAsPaid, or the new keys would make these stars look paid already.
    settlement.rewards = GetChallengeRewards(m_Challenge, m_Stars);
    MarkAsPaid(m_Challenge, m_Stars);
}

void ChallengeMode::SaveProgress(const MatchInfo&, const Settlement& settlement)
{
    const int  number = m_Challenge.ChallengeNo;
    const bool isWon  = settlement.userResult == MatchResult::Won;
    if (isWon)
    {
        UserChallengePrefs prefs = LoadChallengePrefs();
        prefs.SetStarsAchieved(number, m_Stars);
        prefs.OnChallengeWon(number);
        SaveChallengePrefs(prefs);
    }
    m_Progress.isChallengeCompleted  = isWon;
    m_Progress.isChallengeInProgress = false;
    // After a loss m_Stars is 0, so the best result stays.
    m_Progress.highestStarsScored    = std::max(m_Progress.highestStarsScored, m_Stars);
    SaveChallengeProgress(number, m_Progress);
}
