#pragma once

#include "online/match/turns/Countdown.h"

class GamePlayController;

// The choices that others wait for. Each has a time, and a way to be made without the player.
enum class Turn {
    None,
    TossCall,
    TossChoice,
    Elevens,  // both sides are shown; Next leads on
    Batsman,
    Bowler,
    PitchPoint,
    DeliveryType,
    Movement,
    Speed,
};

// That the player at this device has to make now.
Turn FindOwnTurn(const GamePlayController& play);

Countdown::Limit GetLimit(Turn turn);

// He has made it, or it was made for him: a new player's first match is followed step by step.
void ReportTurn(Turn turn, const GamePlayController& play, const Countdown& time);

// His time is over.
void ChooseForPlayer(Turn turn, GamePlayController& play);
