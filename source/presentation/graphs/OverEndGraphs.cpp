#include "presentation/graphs/OverEndGraphs.h"

#include "engine/reflection/Reflect.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/MatchProgress.h"
#include "match/statistics/StatsManager.h"
#include "presentation/graphs/UIHawkeye.h"
#include "presentation/graphs/UIManhattan.h"
#include "presentation/graphs/UIPartnership.h"
#include "presentation/screens/GamePlayUIController.h"

REFLECT(OverEndGraphs)
{}

namespace
{
bool GetIsRainDue(const MatchInfo& match)
{
    const int balls =
        match.laws.isTest ? match.getTotalBallsBowled() - match.ballsAtSessionChanged : match.GetInnings().TeamBallsFaced;
    return match.currentInningsIndex == 0 && match.rain.triggerRainEffectAtOver != 0 &&
           balls == match.rain.triggerRainEffectAtOver * BallsPerOver;
}

GraphScreen* OpenGraphOfOver(GamePlayUIController& screens, const StatsManager& statistics, const MatchInfo& match)
{
    if (statistics.canShowPartnership(match))
        return screens.SwitchScreen<UIPartnership>();
    if (statistics.canShowManhattan(match))
        return screens.SwitchScreen<UIManhattan>();
    if (statistics.canShowHawkEye() && !GetIsRainDue(match))
        return screens.SwitchScreen<UIHawkeye>();
    return nullptr;
}
}

void OverEndGraphs::OnStart()
{
    if (GamePlayController* play = GamePlayController::Instance())
        play->GetStages().Add(Stage::Statistics, *this, [this](Resume done) { ShowGraph(done); });
}

void OverEndGraphs::ShowGraph(Resume done)
{
    const GamePlayController& play       = *GamePlayController::Instance();
    GamePlayUIController*     screens    = GamePlayUIController::Instance();
    const StatsManager*       statistics = StatsManager::Instance();
    const Stoppage            stoppage   = play.GetFlow().GetStoppage();
    const bool                isDue      = screens && statistics && play.GetMode().GetFeatures().hasOverEndGraphs &&
                       play.GetFlow().GetScoreCardEvent() == ScoreCardEvent::kOverComplete && stoppage != Stoppage::Drinks &&
                       stoppage != Stoppage::StrategicTimeOut;
    if (GraphScreen* graph = isDue ? OpenGraphOfOver(*screens, *statistics, *play.GetMatchInfo()) : nullptr)
        graph->ShowAtOverEnd(done);
    else
        done();
}
