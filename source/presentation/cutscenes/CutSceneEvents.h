#pragma once

#include "engine/Listeners.h"
#include "presentation/cutscenes/CutSceneID.h"

#include <string_view>

// The caption that belongs over a scene.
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
    int           playerId = -1;  // the player it is about: the new bowler or batsman, who is out, the player of the match
    int           team     = -1;  // that has won the trophy
};

// What cut scenes tell commentary, captions and the screens that play along with them. Scenes that show nothing raise nothing.
struct CutSceneEvents
{
    static CutSceneEvents& Get();

    Listeners<const CutSceneStart&>         onBegan;
    // "ShowTossCall", "EnableOpnerStat", "PauseDRS": content/CutScenes/Match.staging lists them. A listener that needs an answer
    // from the player calls CutScenesController::pauseCutScene here, and resumeCutScene when it has one.
    Listeners<CutSceneID, std::string_view> onSignal;
    Listeners<CutSceneID>                   onSkipped;  // by the player
    Listeners<CutSceneID>                   onEnded;    // or skipped; before whatever follows it
};
