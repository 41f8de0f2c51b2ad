/*
 * Turns the state of the match into one number, m_Joy, which OnFrame passes to the crowd's
 * material as "_Joy". Two sources compete for it: the outcome of the present ball, read anew in
 * each frame, and m_LeastJoy, a floor that events and PlayAnimation set. The higher one is the
 * target, and m_Joy moves towards it at a limited speed. When the actors are placed for a ball,
 * the floor and any pending call are cleared, so nothing carries over.
 */
#include "presentation/stadium/CrowdMood.h"

#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/ball/Ball.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "presentation/cutscenes/CutSceneCatalogue.h"
#include "presentation/cutscenes/CutSceneEvents.h"

#include <algorithm>

REFLECT_ENUM(CrowdReactionType, Default, Four, Six, HalfCentury, Century, Wicket, MatchWon, MatchLost)

REFLECT(CrowdMood)
{
    Base<Component>();
}

namespace
{
constexpr float QuietJoy = 0.12f, JoyForRuns = 0.35f, JoyForFour = 0.8f;

float GetWantedJoy(const BallOutcome& ball, float secondsOut)
{
    // Everybody sees the stumps fly. For any other wicket the crowd waits a moment.
    constexpr float SecondsToBelieve = 0.5f;
    const bool      isCheered        = ball.outEvent == BattingStatus::kBowled || secondsOut >= SecondsToBelieve;
    if ((ball.outEvent != BattingStatus::kNone && isCheered) || ball.GetIsSix())
        return 1;
    return ball.isBoundary ? JoyForFour : ball.runs > 0 ? JoyForRuns : QuietJoy;
}
}

void CrowdMood::OnCreate()
{
    MatchEvents& events = MatchEvents::Get();
    events.onActorsPlaced.Add(this, &CrowdMood::OnActorsPlaced);
    events.onChasePlanned.Add(this, &CrowdMood::OnChasePlanned);
    events.onMatchEnded.Add(*this, [this](const Settlement&) { m_LeastJoy = 1; });
    CutSceneEvents::Get().onBegan.Add(this, &CrowdMood::OnSceneBegan);
}

void CrowdMood::PlayAnimation(CrowdReactionType reaction)
{
    using enum CrowdReactionType;
    const bool isQuiet = reaction == Default || reaction == MatchLost;
    // A floor of 0 doesn't seat the crowd at once, because the outcome of the ball still counts
    // and asks for at least QuietJoy.
    m_LeastJoy         = isQuiet ? 0 : reaction == Four ? JoyForFour : 1;
}

void CrowdMood::OnActorsPlaced()
{
    // A call planned during the last ball could otherwise come due in this one and make the crowd
    // stand for nothing.
    CancelCalls(&CrowdMood::StandForBoundary);
    m_LeastJoy = 0;
    m_Joy      = QuietJoy;  // the camera has changed
}

void CrowdMood::OnChasePlanned(const ChasePlanned& chase)
{
    constexpr float SecondsToSeeIt = 2.2f;

    const GamePlayController* play = GamePlayController::Instance();
    const Ball*               ball = play ? play->GetBallController() : nullptr;
    // The planned path already holds the crossing, so the crowd can rise before the outcome
    // reports a boundary.
    if (chase.fielderId == 0 && ball && ball->GetPath().GetBoundaryCrossing())
        CallLater(&CrowdMood::StandForBoundary, SecondsToSeeIt);
}

void CrowdMood::StandForBoundary()
{
    m_LeastJoy = JoyForFour;
}

void CrowdMood::OnSceneBegan(const CutSceneStart& scene)
{
    if (GetIsBatsmanMilestone(scene.id) || GetIsPartnership(scene.id))
        m_LeastJoy = 1;
}

void CrowdMood::OnFrame()
{
    constexpr float SecondsToLeap = 0.4f, SecondsToSitDown = 6;

    GamePlayController* play  = GamePlayController::Instance();
    Drawable*           crowd = GetComponent<Drawable>();
    if (!play || !crowd)
        return;
    const bool isOut   = play->GetBallOutcome().outEvent != BattingStatus::kNone;
    // Starts again from 0 as soon as the outcome has no wicket, so each wicket gets its own moment
    // of disbelief.
    m_SecondsOut       = isOut ? m_SecondsOut + Clock::Get().GetFrameSeconds() : 0;
    const float wanted = std::max(GetWantedJoy(play->GetBallOutcome(), m_SecondsOut), m_LeastJoy);
    // The times are for the whole way from 0 to 1. Rising from 0.12 to 0.8 takes 0.68 * 0.4 = 0.27
    // s, sinking from 1 to 0.35 takes 0.65 * 6 = 3.9 s.
    const float step   = Clock::Get().GetFrameSeconds() / (wanted > m_Joy ? SecondsToLeap : SecondsToSitDown);
    // Clamping the target to one step around the present value can't overshoot it.
    m_Joy              = std::clamp(wanted, m_Joy - step, m_Joy + step);
    if (Material* look = crowd->GetMaterial())
        look->SetNumber("_Joy", m_Joy);
}
