#pragma once

#include "match/gameplay/Commands.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchCast.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/MatchVisibility.h"
#include "match/gameplay/Presenters.h"
#include "match/gameplay/ReplayData.h"

// Members of the controller that are kept out of its header, because every actor includes that.
struct GamePlayController::Parts
{
    // The state of the live ball while a record is played.
    struct LiveBall
    {
        std::unique_ptr<MatchInfo> book;
        ReplayData                 record;
        BallOutcome                outcome;
        Resume                     done;
    };

    explicit Parts(GamePlayController& play)
        : visibility(play)
        , flow(play)
    {}

    CommandQueue               commands;
    BallRecorder               recorder;
    Stages                     stages;
    Presenters                 presenters;
    MatchVisibility            visibility;
    MatchCast                  cast;
    std::unique_ptr<MatchMode> mode = std::make_unique<MatchMode>();
    std::optional<RoleValues>  nextValues;
    std::optional<Random>      luckAtRunUp;  // Random::Play then; nobody may draw from it during the ball
    std::optional<LiveBall>    live;
    MatchFlow                  flow;
};
