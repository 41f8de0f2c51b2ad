#include "modes/legend/LegendMode.h"

#include "core/defines/Constants.h"
#include "core/defines/GameEntryPrefs.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GlobalTables.h"
#include "engine/Random.h"
#include "match/gameplay/BallOutcome.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchDifficulty.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/Scoring.h"
#include "match/gameplay/Settlement.h"
#include "match/gameplay/Stages.h"
#include "modes/legend/LegendReports.h"
#include "modes/legend/LegendScenario.h"
#include "presentation/screens/MatchReports.h"
#include "telemetry/AnalyticsEvent.h"
#include "telemetry/ads/AdPolicy.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

namespace
{
const bool s_IsLegendRegistered =
    RegisterMatchMode(Defines::GameMode::LEGEND_MODE, [] { return std::make_unique<LegendMode>(); });

// A new player who loses the very first innings gets a reward for it, once.
constexpr const char* FirstLossKey  = "legend/first-loss";
constexpr int         FirstInnings  = 1;
constexpr int         FirstEraId    = 1;
constexpr int         GentleInnings = 5;  // the first innings of an era, whose difficulty doesn't adapt to the player

const LegendaryCampaignData* FindCurrentEra()
{
    return FindLegendaryCampaign(GameManager::Instance()->GetMatchKind().legendaryCampaignID);
}
}

LegendMode::LegendMode()
    : m_Scenario(GetCurrentScenario())
    , m_Progress(LoadLegendProgress())
{}

ModeFeatures LegendMode::GetFeatures() const
{
    return { .hasToss          = false,
             .hasElevens       = false,
             .hasCaptions      = false,
             .hasFillUpScenes  = false,
             .hasDrinks        = false,
             .hasOverEndGraphs = false,
             .hasScoreCards    = false,
             .hasResultScreen  = false,
             .hasMatchRewards  = false,
             .hasAutoPlay      = false,
             .hasSelections    = false };
}

// In other matches adverts follow the score cards, which this mode doesn't have.
void LegendMode::Join(GamePlayController& play)
{
    play.GetStages().Add(Stage::Show, play, [this, &play](const Resume& resume) {
        const MatchInfo& match     = *play.GetMatchInfo();
        const bool       isOverEnd = !match.isBowlerSelected && !play.GetFlow().GetSettlement();
        if (isOverEnd && !SkipFirstAdvert())
            AdPolicy::ShowInterstitialAds(ADTriggerLocation::OverEnd, resume);
        else
            resume();
    });
}

// There is no advert after the first over if the innings began in the middle of it.
bool LegendMode::SkipFirstAdvert()
{
    LegendaryMatchProgression& progress = GetProgress();
    if (m_Scenario.totalBallsPlayedByTeam % BallsPerOver == 0 || progress.isAdShownAfterOverComplete)
        return false;
    progress.isAdShownAfterOverComplete = true;
    SaveLegendProgress(m_Progress);
    return true;
}

LegendaryMatchProgression& LegendMode::GetProgress()
{
    const MatchKind& kind = GameManager::Instance()->GetMatchKind();
    return m_Progress.legendaryCampaignProgressionData[kind.legendaryCampaignID]
        .legendaryMatchProgressions[kind.legendaryMatchID];
}

MatchSetup LegendMode::GetSetup(const MatchTerms&) const
{
    return MakeScenarioSetup(m_Scenario);
}

void LegendMode::PrepareMatch(MatchInfo& match)
{
    PlaceScenario(match, m_Scenario, Random::Play());
}

// The same as a retry from the result screen, but the player has just read the story and needn't see it again.
void LegendMode::PrepareRestart(MatchInfo& match)
{
    PlaceChase(match, m_Scenario, Random::Play());
    LegendaryMatchProgression& progress = GetProgress();
    ++progress.totalRetrys;
    BeginAttempt(progress);
    SaveLegendProgress(m_Progress);

    GameManager& game = *GameManager::Instance();
    game.SetMatchSettings(MakeScenarioSettings(m_Scenario));
    game.CountMatch();
    game.SaveGameEntryPrefs();
    game.SaveUserProfileData();
    ReportLegendMatchStart(progress);
}

bool LegendMode::GetIsAdaptive() const
{
    const LegendaryCampaignData* era = FindCurrentEra();
    if (!era)
        return false;
    const auto place = std::ranges::find(era->matchIDsList, m_Scenario.matchId) - era->matchIDsList.begin();
    return place >= GentleInnings;
}

// The legend faces every ball, wherever the runs have led.
void LegendMode::ArrangeStrike(MatchInfo& match) const
{
    if (const BatsmanStats* striker = match.GetStriker(); striker && striker->ID != Defines::elvaneeID)
        ChangeStrike(match);
}

void LegendMode::OnBallScored(MatchInfo& match, const BallOutcome& ball)
{
    ArrangeStrike(match);
    GameManager& game = *GameManager::Instance();
    if (!game.GetMatchSettings())
        return;
    if (game.GetMatchKind().legendaryMatchID == FirstInnings)
        ReportBall(match, ball, GetProgress(), DescribeLastShot(*GamePlayController::Instance()));
    if (!GetIsAdaptive())
        return;
    const int     needed     = GetMissingRuns(match, m_Scenario);
    const auto    thresholds = GameDataReader::Instance().GetGlobalData().matchProgressPercentageForDifficultyChange;
    int&          slot       = GetProgress().currentDifficultySlotBaseofProgression;
    const int     before     = slot;
    MatchSettings settings   = *game.GetMatchSettings();
    if (HardenWithProgress(settings, slot, needed, m_Scenario.targetScore(), thresholds))
    {
        game.SetMatchSettings(settings);
        game.SaveGameEntryPrefs();
    }
    if (slot != before)
        SaveLegendProgress(m_Progress);
}

const LegendaryMatchProgression* LegendMode::FindProgress() const
{
    const MatchKind&                        kind     = GameManager::Instance()->GetMatchKind();
    const LegendaryCampaignProgressionData* campaign = m_Progress.Find(kind.legendaryCampaignID);
    return campaign ? campaign->Find(kind.legendaryMatchID) : nullptr;
}

std::optional<ReviveOffer> LegendMode::GetReviveOffer(const MatchTerms&) const
{
    const BallOutcome& ball = GamePlayController::Instance()->GetBallOutcome();
    if (ball.outEvent == BattingStatus::kRunOut && ball.runOutId >= 0 && ball.runOutId != Defines::elvaneeID)
        return {};  // his partner's wicket doesn't end the innings
    if (const MatchInfo* match = GamePlayController::Instance()->GetMatchInfo();
        match && !GetCanBeMade(*match, GetMissingRuns(*match, m_Scenario)))
        return {};  // the player would pay, and lose all the same
    const LegendaryMatchProgression* progress = FindProgress();
    const int                        done     = progress ? std::max(progress->totalRevivesDone, 0) : 0;
    const auto slots = std::min(m_Scenario.reviveAdCountArray.size(), m_Scenario.reviveGemsCountArray.size());
    if (static_cast<std::size_t>(done) >= slots)
        return {};
    return ReviveOffer{ done, static_cast<int>(slots), m_Scenario.reviveGemsCountArray[static_cast<std::size_t>(done)],
                        AdPlacement::Legend_Revive };
}

void LegendMode::OnRevived()
{
    GameManager&               game     = *GameManager::Instance();
    LegendaryMatchProgression& progress = GetProgress();
    ++progress.totalRevivesDone;
    std::optional<MatchSettings> settings = game.GetMatchEntry().matchSettings;
    if (settings && GetIsAdaptive() &&
        EaseAfterRevive(*settings, progress.totalRevivesDone,
                        GameDataReader::Instance().GetGlobalData().noOfReviesToReduceMatchDifficulty))
    {
        game.SetMatchSettings(*settings);
        game.SaveGameEntryPrefs();
    }
    SaveLegendProgress(m_Progress);
}

bool LegendMode::ReportRestart(bool isAgreed) const
{
    ReportLegendRestart(isAgreed);
    return true;
}

bool LegendMode::ReportExit() const
{
    ReportLegendExit(FindProgress());
    return true;
}

bool LegendMode::ReportRevive(const MatchInfo& match, const ReviveReport& report) const
{
    const LegendaryMatchProgression* progress = FindProgress();
    ReportLegendRevive(match, report, progress);
    // Of the first innings every ball is reported, and so is this one as soon as it is scored.
    if (!report.isRevived && progress && GameManager::Instance()->GetMatchKind().legendaryMatchID != FirstInnings)
        ReportBall(match, GamePlayController::Instance()->GetBallOutcome(), *progress, report.lastShot);
    return true;
}

FinalResult LegendMode::Judge(const MatchInfo& match) const
{
    return JudgeScenario(match, m_Scenario);
}

void LegendMode::Settle(const MatchInfo&, Settlement& settlement)
{
    if (settlement.userResult == MatchResult::Won)
        OnWon(settlement);
    else
        OnLost(settlement);
}

// The rewards are paid by now, and their event tells the new balance.
void LegendMode::SaveProgress(const MatchInfo& match, const Settlement& settlement)
{
    const bool isWon = settlement.userResult == MatchResult::Won;
    if (isWon)
        AnalyticsEvent::Instance().LegendaryReward(settlement.rewards);
    ReportLegendMatchEnd(match, GetProgress(), isWon);
    GetProgress().totalRevivesDone = 0;
    SaveLegendProgress(m_Progress);
}

void LegendMode::OnWon(Settlement& settlement)
{
    ReportGuideAfterWin(false);
    const int                  campaign = GameManager::Instance()->GetMatchKind().legendaryCampaignID;
    LegendaryMatchProgression& progress = GetProgress();
    settlement.rewards                  = progress.isReplay ? m_Scenario.replayRewardList : m_Scenario.oneTimeRewardList;
    progress.isCompleted = progress.isReplay = true;

    if (const LegendaryCampaignData* era = FindCurrentEra())
        ReportOpenedMatches(OpenNextMatches(*era, *m_Progress.Find(era->campaignId), m_Scenario.matchId, true), true);
    RememberMatch(campaign, std::max(GameDataReader::Instance().GetNextLegendaryMatchID(campaign, m_Scenario.matchId), 0));
}

void LegendMode::OnLost(Settlement& settlement)
{
    const MatchKind& kind           = GameManager::Instance()->GetMatchKind();
    GetProgress().isEntered         = false;
    std::vector<std::string>& given = GameManager::Instance()->GetUserProfile().grantedKeys;
    if (kind.legendaryCampaignID != FirstEraId || kind.legendaryMatchID != FirstInnings ||
        std::ranges::count(given, FirstLossKey))
        return;
    given.emplace_back(FirstLossKey);
    settlement.rewards = {
        { .type = ItemType::Wallet, .subType = "VQTCoins", .value = Defines::LegendaryFTUELoseRewardValue }
    };
}
