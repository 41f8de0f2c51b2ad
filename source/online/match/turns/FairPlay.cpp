#include "online/match/turns/FairPlay.h"

#include "core/events/EventManager.h"
#include "core/events/Toasts.h"
#include "engine/reflection/Reflect.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "user/manager/GameManager.h"

REFLECT(FairPlay)
{
    METHOD(GiveUp);
}

namespace
{
constexpr int   MostExtras      = 3;
constexpr float SecondsToReadIt = 2;
}

void FairPlay::OnCreate()
{
    if (Has(GameManager::Instance()->GetMatchType(), Defines::MatchType::COOP))
        return;  // the computer minds nothing
    MatchEvents::Get().onBallScored.Add(this, &FairPlay::OnBallScored);
}

void FairPlay::OnBallScored(const BallScored& ball)
{
    const bool isExtra       = ball.outcome.isWideBall || ball.outcome.isNoBall;
    const bool isHis         = GamePlayController::Instance()->GetDrivers().bowler == Driver::Local;
    m_ConsecutiveExtraCounts = isExtra && isHis ? m_ConsecutiveExtraCounts + 1 : 0;
    if (m_ConsecutiveExtraCounts == MostExtras - 1)
        Toasts::Raise("TWO EXTRAS (WIDES/NO BALLS) BOWLED, NEXT EXTRA WOULD RESULT IN FORCED FORFEITURE", true);
    if (m_ConsecutiveExtraCounts < MostExtras)
        return;
    Toasts::Raise("FORFEITING THE GAME, THREE CONSECUTIVE EXTRAS(WIDES/NO BALLS) BOWLED", true);
    CallLater(&FairPlay::GiveUp, SecondsToReadIt);
}

void FairPlay::GiveUp()
{
    EventManager::TriggerEvent(GameEvents::ON_MATCH_FORFIT);
}
