/*
 * Counts two ways in which the local player can spoil a match, and raises the forfeit event when
 * either count reaches its limit. Match events tell it of scored balls and whether a ball is live,
 * the application tells it of pauses. Both counts pass through WarnOrForfeit, which warns one step
 * before the limit and at the limit schedules GiveUp. With partners nothing is subscribed, so both
 * counts stay at zero.
 */
#include "online/match/turns/FairPlay.h"

#include "core/events/EventManager.h"
#include "core/events/Toasts.h"
#include "engine/app/Application.h"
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
constexpr int   MostMinimized   = 4;
constexpr float SecondsToReadIt = 2;
}

void FairPlay::OnCreate()
{
    // Not for matches with partners, where one player would be punished for the other.
    if (GameManager::Instance()->GetMatchTerms().GetHasPartners())
        return;
    MatchEvents& events = MatchEvents::Get();
    events.onBallScored.Add(this, &FairPlay::OnBallScored);
    // The run-up of a replay doesn't make the ball live, so a pause during it isn't counted.
    events.onRunUp.Add(*this, [this] { m_IsBallLive = !GamePlayController::Instance()->GetIsReplay(); });
    events.onBallDead.Add(*this, [this](const BallOutcome&) { m_IsBallLive = false; });
    Application::Get().onPauseChanged.Add(this, &FairPlay::OnPauseChanged);
}

void FairPlay::OnDestroy()
{
    Application::Get().onPauseChanged.RemoveAll(this);
}

void FairPlay::OnBallScored(const BallScored& ball)
{
    const bool isExtra       = ball.outcome.isWideBall || ball.outcome.isNoBall;
    const bool isHis         = GamePlayController::Instance()->GetDrivers().bowler == Driver::Local;
    // Wide, no-ball, wide counts 1, 2, 3, but wide, fair ball, wide counts 1, 0, 1. A ball from
    // another bowler also resets the count.
    m_ConsecutiveExtraCounts = isExtra && isHis ? m_ConsecutiveExtraCounts + 1 : 0;
    WarnOrForfeit(m_ConsecutiveExtraCounts, MostExtras,
                  "TWO EXTRAS (WIDES/NO BALLS) BOWLED, NEXT EXTRA WOULD RESULT IN FORCED FORFEITURE",
                  "FORFEITING THE GAME, THREE CONSECUTIVE EXTRAS(WIDES/NO BALLS) BOWLED");
}

// The player reads the message when he returns.
void FairPlay::OnPauseChanged(bool isPaused)
{
    if (isPaused)
        m_IsAwayFromBall = m_IsBallLive;
    else if (std::exchange(m_IsAwayFromBall, false))
        WarnOrForfeit(
            ++m_MinimizedCount, MostMinimized,
            "THE GAME WAS MINIMIZED INAPPROPRIATELY 3 TIMES, THE GAME WILL BE AUTO FORFEITED ON NEXT MINIMIZE AND YOU "
            "WILL LOSE THE REWARDS!",
            "FORFEITING THE GAME, GAME MINIMIZED THREE TIMES DURING THE GAME");
}

void FairPlay::WarnOrForfeit(int count, int last, const char* warning, const char* verdict)
{
    if (count == last - 1)
        Toasts::Raise(warning, true);
    // Equality, not "at least": a count that goes past the limit during the delay below doesn't
    // schedule a second forfeit.
    if (count != last)
        return;
    Toasts::Raise(verdict, true);
    CallLater(&FairPlay::GiveUp, SecondsToReadIt);
}

void FairPlay::GiveUp()
{
    EventManager::TriggerEvent(GameEvents::ON_MATCH_FORFIT);
}
