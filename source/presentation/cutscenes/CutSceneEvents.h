#pragma once

#include "engine/Listeners.h"
#include "presentation/cutscenes/CutSceneID.h"

#include <string_view>

// The caption that is shown over a scene.
enum class CutScenePanel {
    None,
    DismissedBatsman,
    BattingTeamWin,
    BowlingTeamWin,
    BatsmanScore,
    Openers,
    Partnership,
    BatsmanIntro,
    BowlerIntro,
    ManOfTheMatch,
    Commentators,
    InningsSummary,
    RainInterruption,
    TournamentWinner,
    MatchInfo
};

struct CutSceneStart
{
    CutSceneID    id       = CutSceneID::kNone;
    CutScenePanel panel    = CutScenePanel::None;
    int           playerId = -1;  // in the caption: the new bowler or batsman, who is out, the player of the match
    int           team     = -1;  // the team that has won the trophy

    bool isAnnounced = false;  // fireworks after the trophy's ceremony, which has already named the winners
};

// Events of cut scenes, for the commentary, captions and screens that belong to them. Scenes that show nothing raise no events.
struct CutSceneEvents
{
    static CutSceneEvents& Get();

    Listeners<const CutSceneStart&>         onBegan;
    // A signal in a scene's timeline: "ShowTossCall", "EnableOpnerStat", "PauseDRS"; content/CutScenes/Match.staging lists
    // them. To wait for the player's answer, a listener calls CutScenesController::pauseCutScene here, and resumeCutScene
    // later.
    Listeners<CutSceneID, std::string_view> onSignal;
    Listeners<CutSceneID>                   onSkipped;  // by the player
    Listeners<CutSceneID>                   onEnded;    // or was skipped; called before the next scene begins
};
