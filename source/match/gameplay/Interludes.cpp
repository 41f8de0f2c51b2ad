#include "match/gameplay/Interludes.h"

#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"

namespace
{
constexpr int MostBoundariesUnremarked = 2;
constexpr int MostBallsWithoutScene    = 2;
}

void NoteBall(InterludeState& state, const BallScored& ball)
{
    const bool isExtra = ball.outcome.isWideBall || ball.outcome.isNoBall;
    state.ballsSinceScene += isExtra ? 0 : 1;
    state.extrasInARow     = isExtra ? state.extrasInARow + 1 : 0;
    state.isBowlerPunished = !ball.isOverComplete && ball.match.GetCurrentBowler()->boundariesInARow > MostBoundariesUnremarked;
}

std::optional<SceneCue> TakeInterlude(MatchInfo& match, const ModeFeatures& features, InterludeState& state)
{
    if (!features.hasPlayerScenes)
        return {};
    BatsmanStats& striker = *match.GetStriker();
    if (striker.ballFaced == 0 && !std::exchange(striker.gaurdTakingCutScenePlayed, true))
        return SceneCue::TakingGuard;
    if (std::exchange(state.isBowlerPunished, false))
    {
        match.GetCurrentBowler()->boundariesInARow = 0;  // three more boundaries are needed for the next scene
        return SceneCue::BoundariesInARow;
    }
    if (std::exchange(state.hasFieldChanged, false))
        return SceneCue::FieldChange;

    const bool isMidOver   = match.GetCurrentBowler()->ballsBowled % BallsPerOver != 0;
    const bool isSuperOver = match.GetIsSuperOver();
    if (!features.hasFillUpScenes || state.ballsSinceScene <= MostBallsWithoutScene || !isMidOver || match.isFreehit ||
        isSuperOver)
        return {};
    state.ballsSinceScene = 0;
    return SceneCue::FillUp;
}
