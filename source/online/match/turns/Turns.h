#pragma once

#include "online/match/turns/Countdown.h"

class GamePlayController;
class MatchInfo;

// The choices for which other players wait. Each has a time limit, and a way to choose automatically.
enum class Turn {
    None,
    TossCall,
    TossChoice,
    Elevens,  // both elevens are shown; the Next button continues
    Batsman,
    Bowler,
    PitchPoint,
    DeliveryType,
    Movement,
    Speed,
};

// The choice that the player of this device has to make now.
Turn FindOwnTurn(const GamePlayController& play);

// From here on the bowler waits for the run-up, which the deciding device begins.
bool GetHasChosenBall(const GamePlayController& play);

// What the others read while a player chooses a batsman or a bowler. Null if both are chosen.
const char* DescribeSelection(const MatchInfo& match);

Countdown::Limit GetLimit(Turn turn);

// The choice was made, by the player or automatically. For the analytics of a new player's first match.
void ReportTurn(Turn turn, const GamePlayController& play, const Countdown& time);

// The time is over, so this chooses automatically.
void ChooseForPlayer(Turn turn, GamePlayController& play);
