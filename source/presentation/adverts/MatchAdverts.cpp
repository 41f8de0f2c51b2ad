#include "presentation/adverts/MatchAdverts.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/defines/MatchSettings.h"
#include "engine/reflection/Reflect.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/Presenters.h"
#include "match/gameplay/Stages.h"
#include "telemetry/ads/AdPolicy.h"
#include "user/manager/GameManager.h"

REFLECT(MatchAdverts)
{}

namespace
{
std::optional<ADTriggerLocation> FindAdLocation(ScoreCardEvent card, const MatchInfo& match)
{
    const bool isOverComplete = !match.isBowlerSelected;
    if (card == ScoreCardEvent::kOverComplete || (card == ScoreCardEvent::kWicketFallen && isOverComplete))
        return ADTriggerLocation::OverEnd;
    // Rain may end an innings or a session, too.
    const bool isBreak = card == ScoreCardEvent::kInningComplete || card == ScoreCardEvent::kRainInterruption;
    if (isBreak && isInningsCompleted(match))
        return ADTriggerLocation::InningsEnd;
    if (isBreak && match.laws.isTest && match.GetIsSessionOver())
        return ADTriggerLocation::SessionEnd;
    return std::nullopt;
}
}

void MatchAdverts::OnStart()
{
    Stages& stages = GamePlayController::Instance()->GetStages();
    stages.Add(Stage::Interval, *this, &MatchAdverts::OnInterval);
    stages.Add(Stage::MatchEnd, *this, &MatchAdverts::OnMatchEnd);  // just before the result, so as not to cover it
}

void MatchAdverts::OnInterval(Resume resume)
{
    const GamePlayController&              play     = *GamePlayController::Instance();
    const std::optional<ADTriggerLocation> location = FindAdLocation(play.GetFlow().GetScoreCardEvent(), *play.GetMatchInfo());
    // A time-out has just shown its own advert, and the last score card is followed by that of the match's end.
    const bool hasAnother = play.GetFlow().GetStoppage() == Stoppage::StrategicTimeOut || play.GetFlow().GetSettlement();
    if (location && !hasAnother)
        AdPolicy::ShowInterstitialAds(*location, resume);
    else
        resume();
}

void MatchAdverts::OnMatchEnd(std::function<void()> resume)
{
    AdPolicy::UpdateGameplaySessionFromNoAdsPOpup();

    // When a player pays for a ground without adverts, that holds for one match.
    GameManager& game = *GameManager::Instance();
    if (std::optional<MatchSettings> match = game.GetMatchEntry().matchSettings; match && match->hideAdsForCurrentStadium)
    {
        match->hideAdsForCurrentStadium = false;
        game.SetMatchSettings(*match);
        return resume();
    }
    AdPolicy::ShowInterstitialAds(ADTriggerLocation::MatchEnd, std::move(resume));
}
